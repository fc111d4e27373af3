/*
 * Opens the calendar, the boost offer and the premium explanation through ViewManager's
 * OpenDialog, handing over the options or callback each one needs.
 */
#include "messaging/dailyrewards/views/DailyRewardDialogs.h"

#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"
#include "messaging/dailyrewards/views/DailyRewardDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

DailyRewardDialog* DisplayDailyRewardDialog() {
    // Comes first, so that the dialog is filled from the model as this check leaves it.
    DailyRewardManager::instance().VerifyIfHasEnteredNextDay();
    return ViewManager::instance().OpenDialog<DailyRewardDialog>(false);
}

DailyRewardBoostInterstitialDialog* DisplayDailyRewardBoostInterstitialDialog(ConfirmOptions options) {
    // Options are moved on, so the parameter is spent after this line.
    return ViewManager::instance().OpenDialog<DailyRewardBoostInterstitialDialog>(true, std::move(options));
}

DailyRewardPremiumExplanationDialog* DisplayDailyRewardPremiumExplanationDialog(
    std::function<void(const std::shared_ptr<IShopItemConfig>&, const std::optional<Rewards>&)> buyCallback) {
    return ViewManager::instance().OpenDialog<DailyRewardPremiumExplanationDialog>(true, std::move(buyCallback));
}

}  // namespace wendlow::DialogHelper
