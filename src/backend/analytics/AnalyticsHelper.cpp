#include "backend/analytics/AnalyticsHelper.h"

#include "backend/publisher/HalvestaManager.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "social/guilds/GuildManager.h"

namespace wendlow {

namespace {

constexpr std::pair<std::string_view, std::string_view> RESOURCE_STEMS[] = {
    {"Workers", "soft_currency"},        {"Premium", "hard_currency"},      {"Event", "event_currency"},
    {"LootBoxToken", "loot_box_token"},  {"UpgradeToken", "upgrade_token"}, {"LeaderboardToken", "leaderboard_token"},
    {"CraftingToken", "crafting_token"},
};

AnalyticsValue TextOrNull(std::string_view text) {
    return text.empty() ? AnalyticsValue() : AnalyticsValue(std::string(text));
}

}  // namespace

void AnalyticsHelper::TrackEvent(AnalyticsEvent& analyticsEvent) {
    analyticsEvent.PackData();
    const GuildManager& guilds = GuildManager::instance();
    analyticsEvent.AddData(GUILD_ID, TextOrNull(guilds.GetGuildEntityId()));
    analyticsEvent.AddData(NUM_GUILD_MEMBERS,
                           int64_t{guilds.BelongsToGuild() ? guilds.GetGuildServerModel()->GetNumMembers() : 0});

    HalvestaManager& publisher = HalvestaManager::instance();
    if (!publisher.IsReady()) {
        if (m_queuedEvents.size() == QUEUE_LIMIT)
            m_queuedEvents.pop_front();
        m_queuedEvents.emplace_back(analyticsEvent.tableName, analyticsEvent.data);
        return;
    }
    for (; !m_queuedEvents.empty(); m_queuedEvents.pop_front())
        publisher.AddAnalyticsEvent(m_queuedEvents.front().tableName, m_queuedEvents.front().data);
    publisher.AddAnalyticsEvent(analyticsEvent.tableName, analyticsEvent.data);
}

void AnalyticsHelper::TrackEvent(std::string_view tableName, const AnalyticsData& data) {
    TrackEvent(AnalyticsEvent(tableName, data));
}

void AnalyticsHelper::TrackNavActionEvent(std::string_view origin, std::string_view navElementName,
                                          std::string_view subNavElementName, std::string_view result,
                                          std::string_view content) {
    TrackEvent("nav_actions", {{"origin", TextOrNull(origin)},
                               {"nav_element_name", TextOrNull(navElementName)},
                               {"sub_nav_element_name", TextOrNull(subNavElementName)},
                               {"result", TextOrNull(result)},
                               {"nav_element_content", TextOrNull(content)}});
}

void AnalyticsHelper::TrackTutorialEvent(std::string_view type, std::string_view description, int step, bool isFinal) {
    TrackEvent("tutorial_step_ends", {{"tutorial_type", TextOrNull(type)},
                                      {"description", TextOrNull(description)},
                                      {"step_number", int64_t{step}},
                                      {"is_final", isFinal}});
}

void AnalyticsHelper::TrackSocialActionEvent(std::string_view socialNetwork, std::string_view actionType,
                                             std::string_view actionDetail) {
    TrackEvent("social_actions", {{"social_network", TextOrNull(socialNetwork)},
                                  {"action_type", TextOrNull(actionType)},
                                  {"action_detail", TextOrNull(actionDetail)}});
}

void AnalyticsHelper::TrackQuestEvent(std::string_view type, const BaseQuestTrophyConfig* questConfig) {
    std::string id;
    std::string description;
    if (questConfig)
        questConfig->GetIdAndDescription(id, description);
    TrackEvent(
        "task_completes",
        {{"task_type", TextOrNull(type)}, {"task_id", TextOrNull(id)}, {"task_description", TextOrNull(description)}});
}

void AnalyticsHelper::TrackFPSEvent(std::string_view eventType, std::string_view minFPS, std::string_view avgFPS) {
    TrackEvent("fps",
               {{"metric", TextOrNull(eventType)}, {"avg_fps", TextOrNull(avgFPS)}, {"min_fps", TextOrNull(minFPS)}});
}

void AnalyticsHelper::TrackErrorEvent(std::string_view category, std::string_view message) {
    TrackEvent("error", {{"category", TextOrNull(category)}, {"message", TextOrNull(message)}});
}

void AnalyticsHelper::TrackCPEEvent(std::string_view eventName) {
    HalvestaManager& publisher = HalvestaManager::instance();
    const std::string name = publisher.GetCPETokenForEvent(eventName);
    if (!name.empty())
        publisher.AddAnalyticsEvent(name, {});
}

void AnalyticsHelper::TrackAppInitialized() {
    HalvestaManager::instance().SubmitStat("loaded", 1);
}

std::string AnalyticsHelper::GetStatKeyForResourceName(std::string_view resourceName) {
    for (const auto& [resource, stem] : RESOURCE_STEMS) {
        if (resource == resourceName)
            return std::string(stem);
    }
    return {};
}

}  // namespace wendlow
