#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"

namespace wendlow {

class InvestmentConfig;
class WorkerConfig;

// Stand-in: no dialogs yet.
class DialogHelper {
public:
    static void DisplayAlertDialog(const std::string&, const std::string&, std::function<void()> = {}, bool = false,
                                   bool = false) {}
    // The texts "AlertTitle_" and "AlertMessage_" + key; the background doesn't close it.
    static void DisplayAlertDialog(std::string_view, const OrderedMap<std::string, std::string>&,
                                   std::function<void()> = {}) {}
    // A message from one of the narrators, in a mood.
    static void DisplayNarratorAlertDialog(const std::string&, std::string_view, std::string_view,
                                           const Sprite* = nullptr, bool = false) {}
    static void DisplayRewardConfirmDialog(const Rewards&, bool) {}
    // What an indeterminate reward gave, after a purchase.
    static void DisplayRewardsNarratorDialog(const Rewards&, bool) {}
    static void DisplayInvestmentUnlockDialog(const InvestmentConfig*, bool) {}
    // Whether the dialog has opened.
    static bool DisplayWorkerUnlockDialog(const WorkerConfig&, bool) { return false; }
    static bool DisplayWorkerUpgradeDialog(const WorkerConfig&, bool) { return false; }
};

}  // namespace wendlow
