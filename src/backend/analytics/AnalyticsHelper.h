#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "backend/analytics/AnalyticsEvent.h"

namespace wendlow {

class BaseQuestTrophyConfig;

// The one road of all analytics records. None of this ever fails towards its caller: records wait while the publisher's
// library is not ready.
class AnalyticsHelper {
public:
    static constexpr std::string_view NAV_ACTION_CLICKED = "clicked";
    static constexpr std::string_view NAV_ACTION_DISMISSED = "dismissed";
    static constexpr std::string_view NAV_ACTION_IMPRESSION = "impression";
    static constexpr std::string_view GUILD_ID = "guild_id";
    static constexpr std::string_view NUM_GUILD_MEMBERS = "num_guild_members";

    static void TrackEvent(AnalyticsEvent& analyticsEvent);
    static void TrackEvent(AnalyticsEvent&& analyticsEvent) { TrackEvent(analyticsEvent); }
    static void TrackEvent(std::string_view tableName, const AnalyticsData& data);

    // Empty texts are reported as null.
    static void TrackNavActionEvent(std::string_view origin, std::string_view navElementName,
                                    std::string_view subNavElementName, std::string_view result,
                                    std::string_view content = {});
    static void TrackTutorialEvent(std::string_view type, std::string_view description, int step, bool isFinal);
    static void TrackSocialActionEvent(std::string_view socialNetwork, std::string_view actionType,
                                       std::string_view actionDetail);
    // About the player's guild, which every record names.
    static void TrackGuildSocialActionEvent(std::string_view socialNetwork, std::string_view actionType,
                                            std::string_view actionDetail) {
        TrackSocialActionEvent(socialNetwork, actionType, actionDetail);
    }
    // `type` is what happened to the quest: it appeared, was achieved or collected.
    static void TrackQuestEvent(std::string_view type, const BaseQuestTrophyConfig* questConfig);
    static void TrackFPSEvent(std::string_view eventType, std::string_view minFPS, std::string_view avgFPS);
    static void TrackErrorEvent(std::string_view category, std::string_view message);
    // An attribution event, if one is configured for the name.
    static void TrackCPEEvent(std::string_view eventName);
    static void TrackAppInitialized();

    // Empty for a resource that isn't reported.
    static std::string GetStatKeyForResourceName(std::string_view resourceName);

private:
    // The oldest records go when nobody takes any for this long.
    static constexpr size_t QUEUE_LIMIT = 1000;
    static inline std::deque<AnalyticsEvent> m_queuedEvents;
};

}  // namespace wendlow
