#include "messaging/dailyrewards/views/DailyRewardDialogs.h"

#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"
#include "messaging/dailyrewards/views/DailyRewardDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

// Whether the offer is taken or not, the course ends with it, and the next one is shown.
static void DisplayLastChance() {
    auto options = DailyRewardBoostInterstitialDialog::CreateOptions("RewardInterstitialAdConfirmTitle_LastChance");
    options->disableBackgroundClick = true;
    options->acceptButtonCallback = [] {
        DailyRewardManager::instance().PurchaseLastChanceRewardBoost("DailyRewardBoostPurchase_LastChance");
    };
    options->closeButtonCallback = [] { DailyRewardManager::instance().OnLastChanceInterstitialClosed(); };
    DisplayDailyRewardBoostInterstitialDialog(std::move(options));
}

DailyRewardDialog* DisplayDailyRewardDialog() {
    DailyRewardManager& manager = DailyRewardManager::instance();
    manager.VerifyIfHasEnteredNextDay();
    const CourseModel* course = manager.GetCurrentCourseModel();
    if (!manager.IsPremium() && manager.shouldShowLastChanceInterstitial && course && course->startTime != 0 &&
        course->IsAfterLastDay()) {
        DisplayLastChance();
        return nullptr;
    }
    return ViewManager::instance().OpenDialog<DailyRewardDialog>(false);
}

DailyRewardBoostInterstitialDialog* DisplayDailyRewardBoostInterstitialDialog(ConfirmOptions options) {
    return ViewManager::instance().OpenDialog<DailyRewardBoostInterstitialDialog>(true, std::move(options));
}

DailyRewardPremiumExplanationDialog* DisplayDailyRewardPremiumExplanationDialog(
    std::function<void(const std::shared_ptr<IShopItemConfig>&, const std::optional<Rewards>&)> buyCallback) {
    return ViewManager::instance().OpenDialog<DailyRewardPremiumExplanationDialog>(true, std::move(buyCallback));
}

}  // namespace wendlow::DialogHelper
