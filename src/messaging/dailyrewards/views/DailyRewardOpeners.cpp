// The openers of the calendar's dialogs.

#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"
#include "messaging/dailyrewards/views/DailyRewardDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

// Whatever becomes of the offer, the course ends with it, and a new one is shown.
static void DisplayLastChance() {
    auto options = DailyRewardBoostInterstitialDialog::CreateOptions("RewardInterstitialAdConfirmTitle_LastChance");
    // Leaves the accept and close buttons, each with a callback that tells the manager how the
    // offer ended.
    options->disableBackgroundClick = true;
    // Captures nothing and fetches the manager when clicked, so it does not depend on anything
    // local to this function.
    options->acceptButtonCallback = [] {
        DailyRewardManager::instance().PurchaseLastChanceRewardBoost("DailyRewardBoostPurchase_LastChance");
    };
    options->closeButtonCallback = [] { DailyRewardManager::instance().OnLastChanceInterstitialClosed(); };
    DialogHelper::DisplayDailyRewardBoostInterstitialDialog(std::move(options));
}

DailyRewardDialog* DialogHelper::DisplayDailyRewardDialog() {
    DailyRewardManager& manager = DailyRewardManager::instance();
    // Must run before the course is fetched, as it may change which course is current or how far
    // it has got.
    manager.VerifyIfHasEnteredNextDay();
    const CourseModel* course = manager.GetCurrentCourseModel();
    // The last chance is for players without premium whose started course is past its last day,
    // and while the manager's flag asks for it.
    if (!manager.IsPremium() && manager.shouldShowLastChanceInterstitial && course && course->startTime != 0 &&
        course->IsAfterLastDay()) {
        DisplayLastChance();
        // The offer took the calendar's place, so callers must be ready for null.
        return nullptr;
    }
    // The dialog may be null, so it is filled just when there is one.
    auto* dialog = ViewManager::instance().StackDialog<DailyRewardDialog>(false);
    if (dialog)
        dialog->Populate();
    return dialog;
}

DailyRewardBoostInterstitialDialog* DialogHelper::DisplayDailyRewardBoostInterstitialDialog(ConfirmOptions options) {
    auto* dialog = ViewManager::instance().StackDialog<DailyRewardBoostInterstitialDialog>(true);
    if (dialog)
        dialog->Populate(std::move(options));
    return dialog;
}

DailyRewardPremiumExplanationDialog* DialogHelper::DisplayDailyRewardPremiumExplanationDialog(
    std::function<void(const std::shared_ptr<IShopItemConfig>&, const std::optional<Rewards>&)> buyCallback) {
    auto* dialog = ViewManager::instance().StackDialog<DailyRewardPremiumExplanationDialog>(true);
    if (dialog)
        dialog->Populate(std::move(buyCallback));
    return dialog;
}

}  // namespace wendlow
