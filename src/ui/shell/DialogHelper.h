#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/TextInputDialog.h"

namespace wendlow {

class GetMoreCoinsDialog;
class InvestmentConfig;
class InvestmentInfoDialog;
class InvestmentUnlockDialog;
class LanguageSelectDialog;
class LoadingDialog;
class PrivacyDialog;
class WelcomeBackDialog;
class WorkerConfig;
class WorkerInfoDialog;
struct LanguageSelectDialogOptions;
struct WelcomeBackDialogOptions;

// Opens dialogs: the only way in which features do. An opener answers null when the dialog can't open now, and then
// nothing else needs to be done. Whoever adds a dialog adds its opener:
//
//     ShopOfferDialog* DialogHelper::DisplayShopOfferDialog(const Offer* offer, bool hideCurrentDialog) {
//         if (IsMissing(offer, "shop offer dialog", "offer is"))
//             return nullptr;
//         return Open<ShopOfferDialog>(hideCurrentDialog, [&](ShopOfferDialog& dialog) { dialog.Populate(*offer); });
//     }
class DialogHelper {
public:
    using Callback = std::function<void()>;
    using ConfirmOptions = std::shared_ptr<ConfirmDialog::Options>;

    // A message with one button.
    static ConfirmDialog* DisplayAlertDialog(const std::string& title, const std::string& message,
                                             Callback onAccept = {}, bool hideCurrentDialog = false,
                                             bool disableBackgroundClick = false);
    // The texts "AlertTitle_" and "AlertMessage_" + key; the background doesn't close it.
    static ConfirmDialog* DisplayAlertDialog(std::string_view key,
                                             const OrderedMap<std::string, std::string>& replacements = {},
                                             Callback onAccept = {});
    // A message with an accept and a close button.
    static ConfirmDialog* DisplayAcceptDialog(ConfirmOptions options, bool hideCurrentDialog);
    // As the options say; always hides the current dialog.
    static ConfirmDialog* DisplayConfirmDialog(ConfirmOptions options, bool hideCurrentDialog);
    static TextInputDialog* DisplayTextInputDialog(std::shared_ptr<TextInputDialog::Options> options,
                                                   bool hideCurrentDialog);
    static PrivacyDialog* DisplayPrivacyDialog(const std::string& title, const std::string& message,
                                               const std::string& acceptButtonText, Callback onAccept,
                                               bool hideCurrentDialog, bool forceClose);
    static LanguageSelectDialog* DisplayLanguageSelectDialog(const LanguageSelectDialogOptions& options,
                                                             bool hideCurrentDialog);
    static void DisplayNoAdsDialog(const Callback& closeCallback);
    static LoadingDialog* DisplayLoadingDialog(bool hideCurrentDialog);

    static InvestmentUnlockDialog* DisplayInvestmentUnlockDialog(const InvestmentConfig* investmentConfig,
                                                                 bool hideCurrentDialog);
    // In place of that of another investment.
    static InvestmentInfoDialog* DisplayInvestmentInfoDialog(InvestmentConfig* investmentConfig,
                                                             bool hideCurrentDialog);
    static GetMoreCoinsDialog* DisplayGetMoreCoinsDialog(double requiredCoins);
    // Only over the bare board, once the introduction is over. One that is open shows the new options.
    static WelcomeBackDialog* DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                       bool hideCurrentDialog);

    static WorkerInfoDialog* DisplayWorkerInfoDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
    static void DisplayGetMoreCardsDialog();
    // Whether the dialog has opened.
    static bool DisplayWorkerUnlockDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
    static bool DisplayWorkerUpgradeDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);

    // Stand-ins: these dialogs come with their features.
    // A message from one of the narrators, in a mood.
    static void DisplayNarratorAlertDialog(const std::string&, std::string_view, std::string_view,
                                           const Sprite* = nullptr, bool = false) {}
    static void DisplayRewardConfirmDialog(const Rewards&, bool) {}
    // What an indeterminate reward gave, after a purchase.
    static void DisplayRewardsNarratorDialog(const Rewards&, bool) {}

private:
    // Stacks a dialog and fills it.
    template <class T, class Fill>
    static T* Open(bool hideCurrentDialog, const Fill& fill);
    // Warns that there is nothing to fill a dialog with.
    static bool IsMissing(const void* argument, std::string_view what, std::string_view argumentName);
};

}  // namespace wendlow
