/*
 * Declares the functions that open the daily reward dialogs; the dialog classes are just forward
 * declared, so a caller that does more than hold or compare the returned pointer must include that
 * dialog's own header.
 */
#pragma once

#include <optional>

#include "ui/shell/DialogHelper.h"

namespace wendlow {

class DailyRewardBoostInterstitialDialog;
class DailyRewardDialog;
class DailyRewardPremiumExplanationDialog;
class IShopItemConfig;

namespace DialogHelper {

// The calendar; a finished course is closed first.
DailyRewardDialog* DisplayDailyRewardDialog();
DailyRewardBoostInterstitialDialog* DisplayDailyRewardBoostInterstitialDialog(ConfirmOptions options);
DailyRewardPremiumExplanationDialog* DisplayDailyRewardPremiumExplanationDialog(
    std::function<void(const std::shared_ptr<IShopItemConfig>&, const std::optional<Rewards>&)> buyCallback);

}  // namespace DialogHelper

}  // namespace wendlow
