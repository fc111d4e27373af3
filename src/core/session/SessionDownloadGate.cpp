/*
 * Notes the first time a player has the whole download at hand and reports the state of the
 * download gate to the remote log. RecordFirstSessionWithFullDLC weighs the bundles and the
 * counter held by the asset bundle manager, then passes a state text to LogDLCGateMessage, which
 * drops it unless the configuration asks for such logs. Both lean on GetDLCGatePrerequisites,
 * where null stands for a missing configuration.
 */
#include <algorithm>

#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/logging/LogManager.h"
#include "core/session/SessionConfig.h"
#include "core/session/SessionManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "progression/prerequisites/IPrerequisite.h"

// When a player has come far enough for the full download, and when they first play with all of it.

namespace wendlow {

// The list still belongs to the configuration. Null means no configuration, while an empty list is
// a gate without conditions.
const std::vector<std::shared_ptr<IPrerequisite>>* SessionManager::GetDLCGatePrerequisites() const {
    if (!config)
        Log::Warning("Cannot get firstSessionEndPlayerLevel; SessionManager config is not set");
    return config ? &config->fullDLCGatePrereqs : nullptr;
}

bool SessionManager::ShouldSendDLCGateLogs() const {
    // The prerequisites are null exactly when config is, so the left side keeps config from being
    // read through a null pointer.
    return GetDLCGatePrerequisites() && config->sendDLCGateLogs;
}

void SessionManager::RecordFirstSessionWithFullDLC(std::string_view origin) {
    AssetBundleManager& bundles = AssetBundleManager::instance();
    std::string state = "Full DLC Download same session";
    // A counter of 0 or 1 lets the event out. It is set to 2 afterwards, so the event isn't sent
    // again while the counter stays there.
    if (bundles.AreAllBundlesLoaded() && bundles.GetDLCGateCounter() <= 1) {
        AnalyticsHelper::TrackTutorialEvent(AssetBundleManager::DLC_GATE,
                                            std::string(origin.empty() ? "Unknown Origin" : origin) +
                                                "; Player full DLC download on Session Id : " + sessionId(),
                                            2, true);
        bundles.SetDLCGateCounter(2);
    } else {
        const auto* prereqs = GetDLCGatePrerequisites();
        // An empty list counts as met, because all_of is true for it; a missing configuration
        // counts as not met.
        const bool isOpen = prereqs && std::ranges::all_of(*prereqs, [](const auto& each) { return each->Check(); });
        state = std::string("Failed to start session with all asset bundles; ") +
                (isOpen ? "DLC gate prereqs are met" : "prereqs not met");
    }
    LogDLCGateMessage(state);
}

void SessionManager::LogDLCGateMessage(const std::string& state) const {
    if (!ShouldSendDLCGateLogs())
        return;
    const AssetBundleManager& bundles = AssetBundleManager::instance();
    LogManager::instance().SendLog("DLCGateLog", LogManager::GetCallStack(), LogKind::Log,
                                   {{"DLC_Counter", std::to_string(bundles.GetDLCGateCounter())},
                                    {"SessionID", sessionId()},
                                    {"PlayfabID", PlayFabManager::instance().playFabId},
                                    {"AllBundlesLoaded", bundles.AreAllBundlesLoaded() ? "True" : "False"},
                                    {"DLCGatePrereqs", JsonUtil::SerializeObject(*GetDLCGatePrerequisites(), true)},
                                    {"State", state}});
}

}  // namespace wendlow
