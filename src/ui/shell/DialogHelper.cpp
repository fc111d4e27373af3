/*
 * Fills in options for the common dialogs and hands them to `ViewManager::OpenDialog`, whose
 * result goes back to the caller. Openers that take a shared pointer to options or rewards refuse
 * null through `IsMissing` before they touch it. Several then overwrite the button flags in the
 * caller's own options object, so an object used for two openers keeps the flags of the last one.
 * The shorter overloads build fresh options and often pass them on to a fuller one. The no-ads
 * dialog goes further: it also follows the session and delays its callback until the game is
 * ready.
 */
#include "ui/shell/DialogHelper.h"

#include "content/localization/LocalizationManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/views/PackRewardsPreviewDialog.h"
#include "rewards/views/RewardsConfirmDialog.h"
#include "rewards/views/RewardsNarratorDialog.h"
#include "shop/BaseShopItemConfig.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "tutorial/NarratorDialog.h"
#include "ui/shell/LoadingDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

// True means that the caller must give up. The verb is part of `argumentName`, so "accept dialog"
// with "options is" logs "Unable to display accept dialog; options is null."
bool IsMissing(const void* argument, std::string_view what, std::string_view argumentName) {
    if (!argument)
        Log::Warning("Unable to display " + std::string(what) + "; " + std::string(argumentName) + " null.");
    return !argument;
}

// Fresh options show the accept button and neither of the others, so the single button comes from
// the defaults of `Options`, not from a flag set here.
ConfirmDialog* DisplayAlertDialog(const std::string& title, const std::string& message, Callback onAccept,
                                  bool hideCurrentDialog, bool disableBackgroundClick) {
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = title;
    options->messageText = message;
    options->acceptButtonCallback = std::move(onAccept);
    options->disableBackgroundClick = disableBackgroundClick;
    return ViewManager::instance().OpenDialog<ConfirmDialog>(hideCurrentDialog, std::move(options));
}

ConfirmDialog* DisplayAlertDialog(std::string_view key, const OrderedMap<std::string, std::string>& replacements,
                                  Callback onAccept) {
    // The key "DamagedView" reads "AlertTitle_DamagedView" and "AlertMessage_DamagedView", both
    // with the same replacements. The current dialog isn't hidden.
    const LocalizationManager& texts = LocalizationManager::instance();
    return DisplayAlertDialog(texts.GetPrefixedText("AlertTitle_", key, replacements),
                              texts.GetPrefixedText("AlertMessage_", key, replacements), std::move(onAccept), false,
                              true);
}

ConfirmDialog* DisplayAcceptDialog(ConfirmOptions options, bool hideCurrentDialog) {
    if (IsMissing(options.get(), "accept dialog", "options is"))
        return nullptr;
    // Both flags are set whatever the caller chose, but `acceptButtonVisible` is left as it came.
    options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    return ViewManager::instance().OpenDialog<ConfirmDialog>(hideCurrentDialog, std::move(options));
}

ConfirmDialog* DisplayConfirmDialog(ConfirmOptions options) {
    if (IsMissing(options.get(), "confirm dialog", "options is"))
        return nullptr;
    // No flag is changed here: a cancel button appears only if the caller asked for it, since it
    // is off by default.
    return ViewManager::instance().OpenDialog<ConfirmDialog>(true, std::move(options));
}

TextInputDialog* DisplayTextInputDialog(std::shared_ptr<TextInputDialog::Options> options) {
    if (IsMissing(options.get(), "text input dialog", "options are"))
        return nullptr;
    return ViewManager::instance().OpenDialog<TextInputDialog>(true, std::move(options));
}

// A restart of the session closes dialogs, and replaces the player's state after that.
static Routine CallWhenReady(Callback callback) {
    // The callback is a parameter by value, so the coroutine keeps its own copy while it waits. A
    // reference could dangle once the function that started the routine has returned.
    co_await WaitUntil([] { return GameManager::IsReady(); });
    callback();
}

// Whoever leaves the game here was told that it is theirs: the dialog closes before the player is saved.
void DisplayNoAdsDialog(const Callback& closeCallback) {
    // `closeCallback` must hold a function, for `CallWhenReady` calls it without a test.
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetText("NoAdsDialog_Title");
    options->messageText = texts.GetText("NoAdsDialog_Message");
    options->acceptButtonText = texts.GetText("NoAdsDialog_AcceptButton");
    // The connection starts empty because of a circle: the subscription needs the dialog, the
    // dialog needs its options, and the options need `closedCallback`. The shared pointer lets
    // that callback hold the connection before it is filled in below.
    const auto leaving = std::make_shared<Connection>();
    options->closedCallback = [closeCallback, leaving] {
        // The routine is started on the view manager, not on the dialog, whose object is destroyed
        // soon after it closes. The wait may well last longer than that.
        ViewManager::instance().StartRoutine(CallWhenReady(closeCallback));
    };
    // Null means that no dialog opened, and then there is nothing to close when the session is
    // left.
    if (const Ref<ConfirmDialog> dialog = DisplayAcceptDialog(std::move(options), true))
        *leaving = SessionManager::leavingEvent.Subscribe([dialog] {
            // The reference is tested when the event comes, as the dialog may be long gone by
            // then.
            if (dialog)
                dialog->Close(true);
        });
}

LoadingDialog* DisplayLoadingDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<LoadingDialog>(hideCurrentDialog);
}

NarratorConfirmDialog* DisplayNarratorAlertDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                  bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator alert dialog", "options is"))
        return nullptr;
    // The three narrator openers differ in these two flags alone: an alert has neither button, an
    // accept dialog has the close button, a confirm dialog has both.
    options->closeButtonVisible = false;
    options->cancelButtonVisible = false;
    return ViewManager::instance().OpenDialog<NarratorConfirmDialog>(hideCurrentDialog, std::move(options));
}

NarratorConfirmDialog* DisplayNarratorAcceptDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                   bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator accept dialog", "options is"))
        return nullptr;
    options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    return ViewManager::instance().OpenDialog<NarratorConfirmDialog>(hideCurrentDialog, std::move(options));
}

NarratorConfirmDialog* DisplayNarratorConfirmDialog(std::shared_ptr<NarratorConfirmDialogOptions> options,
                                                    bool hideCurrentDialog) {
    if (IsMissing(options.get(), "narrator confirm dialog", "options is"))
        return nullptr;
    // A caller can't leave out one of the two buttons here, as `DisplayConfirmDialog` would allow;
    // both are forced on.
    options->closeButtonVisible = true;
    options->cancelButtonVisible = true;
    return ViewManager::instance().OpenDialog<NarratorConfirmDialog>(hideCurrentDialog, std::move(options));
}

NarratorConfirmDialog* DisplayNarratorAlertDialog(const std::string& message, const NarratorOptions* narratorOptions,
                                                  Callback onAccept, bool hideCurrentDialog) {
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = message;
    // The pointer is read during this call and not kept. Null is a valid choice and picks
    // `DEFAULT_NEUTRAL`.
    options->narratorOptions = narratorOptions ? *narratorOptions : CommonNarrator::DEFAULT_NEUTRAL;
    options->acceptButtonCallback = std::move(onAccept);
    // The shared pointer selects the other overload, which hides the close and cancel buttons, so
    // this is no recursion.
    return DisplayNarratorAlertDialog(std::move(options), hideCurrentDialog);
}

NarratorDialog* DisplayNarratorDialog(const NarratorDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<NarratorDialog>(hideCurrentDialog, options);
}

RewardsConfirmDialog* DisplayRewardConfirmDialog(std::shared_ptr<RewardsConfirmDialogOptions> options,
                                                 bool hideCurrentDialog) {
    if (IsMissing(options.get(), "confirm dialog", "options is"))
        return nullptr;
    // With the background click disabled, a stray tap beside the dialog doesn't dismiss the
    // rewards before they are seen.
    options->disableBackgroundClick = options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    return ViewManager::instance().OpenDialog<RewardsConfirmDialog>(hideCurrentDialog, std::move(options));
}

RewardsConfirmDialog* DisplayRewardConfirmDialog(const Rewards& rewards, bool hideCurrentDialog) {
    auto options = std::make_shared<RewardsConfirmDialogOptions>();
    options->rewards = rewards;
    // The fuller overload sets the flags, so both ways in give the same buttons.
    return DisplayRewardConfirmDialog(std::move(options), hideCurrentDialog);
}

RewardsNarratorDialog* DisplayRewardsNarratorDialog(const Rewards& rewards, bool hideCurrentDialog,
                                                    std::shared_ptr<PurchasableShopItemConfig> rebuyShopItem) {
    // These options skip `DisplayNarratorAlertDialog`, so their flags stay at the defaults. The
    // rewards and the shop item travel beside the options as arguments of their own, and a null
    // `rebuyShopItem` is passed on as it is.
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = LocalizationManager::instance().GetPrefixedText("AlertMessage_", "PurchaseComplete");
    options->narratorOptions = CommonNarrator::GURNIE_NEUTRAL;
    return ViewManager::instance().OpenDialog<RewardsNarratorDialog>(hideCurrentDialog, std::move(options), rewards,
                                                                     std::move(rebuyShopItem));
}

PackRewardsPreviewDialog* DisplayPackRewardsPreviewDialog(std::shared_ptr<PackRewards> packRewards,
                                                          bool hideCurrentDialog) {
    // The check is on the rewards, not on the options, because the options are made here and can't
    // be null.
    if (IsMissing(packRewards.get(), "pack rewards preview dialog", "packRewards is"))
        return nullptr;
    auto options = std::make_shared<PackRewardsPreviewDialogOptions>();
    options->packRewards = std::move(packRewards);
    return ViewManager::instance().OpenDialog<PackRewardsPreviewDialog>(hideCurrentDialog, std::move(options));
}

}  // namespace wendlow::DialogHelper
