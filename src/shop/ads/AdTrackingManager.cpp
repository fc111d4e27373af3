#include "shop/ads/AdTrackingManager.h"

#include "backend/analytics/AnalyticsHelper.h"

namespace wendlow {

Routine AdTrackingManager::PreInitialize() {
    BeginInitialize();
    return {};
}

void AdTrackingManager::ReportAppTrackingResult(std::string_view result) {
    AnalyticsHelper::TrackEvent("nav_actions", {{"origin", "AppTrackingTransparency"},
                                                {"result", std::string(result)},
                                                {"nav_element_name", "Personalized Ads Opt-In"}});
}

}  // namespace wendlow
