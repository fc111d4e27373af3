// What the player is shown when he comes back.

#include "backend/publisher/HalvestaManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/idle/views/WelcomeBackDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

bool IdleManager::TryDisplayWelcomeBackDialog(const ResourceAmounts& gains, int period) {
    auto options = std::make_shared<WelcomeBackDialogOptions>();
    options->offlineTime = period;
    options->resourcesEarned = gains;
    options->closeButtonCallback = [this] { OnProcessOfflineComplete(); };
    return DialogHelper::DisplayWelcomeBackDialog(std::move(options), false) != nullptr;
}

// Stand-in: the dialogs that may follow, of gifts, daily rewards and offers, come with their features.
void IdleManager::OnProcessOfflineComplete() {
    HalvestaManager::instance().AddAnalyticsEvent("analytics.welcome_dialog_closed", {});
}

}  // namespace wendlow
