// What the player is shown when he comes back.

#include <cmath>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/publisher/HalvestaManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/idle/views/WelcomeBackDialog.h"
#include "economy/resources/ResourceCost.h"
#include "engine/base/Log.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

bool IdleManager::TryDisplayWelcomeBackDialog(const ResourceAmounts& gains, int period) {
    auto options = std::make_shared<WelcomeBackDialogOptions>();
    options->offlineTime = period;
    options->resourcesEarned = gains;
    options->multiplyCallback = [this, gains, period](int multiplier, ICost* cost) {
        return TryMultiplyWelcomeBackDialogResources(gains, multiplier, cost, period);
    };
    options->closeButtonCallback = [this] { OnProcessOfflineComplete(); };
    return DialogHelper::DisplayWelcomeBackDialog(std::move(options), false) != nullptr;
}

bool IdleManager::TryMultiplyWelcomeBackDialogResources(const ResourceAmounts& resources, int multiplier, ICost* cost,
                                                        int timePeriod) {
    if (resources.empty() || multiplier <= 1) {
        Log::Warning("Failed to multiply resources; there is nothing to add");
        return false;
    }
    if (cost && !cost->TryDeduct(1)) {
        Log::Info("Not enough resources");
        return false;
    }
    EconomyAnalyticsEvent analyticsEvent;
    analyticsEvent.context = "WelcomeBackUpsell";
    analyticsEvent.summary = std::to_string(timePeriod);
    for (const auto& [resource, amount] : resources)
        ResourceManager::instance().ModifyResourceAmount(resource, std::floor(amount * (multiplier - 1)));
    if (const auto* price = dynamic_cast<const ResourceCost*>(cost)) {
        analyticsEvent.type = price->resourceName == "Premium" ? "PurchaseHC" : "PurchaseSC";
        AnalyticsHelper::TrackEvent(analyticsEvent);
    }
    return true;
}

// Stand-in: the dialogs that may follow, of gifts, daily rewards and offers, come with their features.
void IdleManager::OnProcessOfflineComplete() {
    HalvestaManager::instance().AddAnalyticsEvent("analytics.welcome_dialog_closed", {});
}

}  // namespace wendlow
