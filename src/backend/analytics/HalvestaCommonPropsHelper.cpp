#include "backend/analytics/HalvestaCommonPropsHelper.h"

#include <fmt/format.h>

#include "backend/CloudScriptParserHelper.h"
#include "backend/PlayFabManager.h"
#include "backend/publisher/HalvestaAnalytics.h"
#include "backend/publisher/HalvestaManager.h"
#include "core/device/PlatformBindings.h"
#include "core/device/QualitySettingsHelper.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "events/ExperimentManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "progression/statistics/StatisticManager.h"
#include "shop/store/SubscriptionHelper.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

namespace {

constexpr std::string_view COMMON_PROPS_KEY = "CommonProps";

void AddCurrency(AnalyticsData& properties, const std::string& stem, std::string_view resource) {
    const ResourceManager& resources = ResourceManager::instance();
    properties[stem + "_balance"] = fmt::format("{}", resources.GetResourceAmount(resource));
    properties[stem + "_earned"] = fmt::format("{}", resources.GetResourceCareerEarned(resource));
    properties[stem + "_bought"] = fmt::format("{}", resources.GetResourceCareerBought(resource));
    properties[stem + "_spent"] = fmt::format("{}", resources.GetResourceCareerSpent(resource));
}

const LeaderboardModel* GetLeaderboard(const UserEventScheduleConfig* event) {
    return event ? LeaderboardManager::instance().GetLeaderboardModel(event->GetProgressionLeaderboardName(true), false)
                 : nullptr;
}

AnalyticsValue ReadValue(const JsonText& json) {
    if (json.text.starts_with('"'))
        return CloudScriptParserHelper::ReadString(&json);
    if (json.text == "true" || json.text == "false")
        return json.text == "true";
    if (json.text == "null" || json.text.empty())
        return {};
    if (json.text.find_first_of(".eE") == std::string::npos)
        return static_cast<int64_t>(std::strtoll(json.text.c_str(), nullptr, 10));
    return std::strtod(json.text.c_str(), nullptr);
}

}  // namespace

AnalyticsData HalvestaCommonPropsHelper::GetCommonProps() {
    AnalyticsData properties;
    if (GameManager::IsReady()) {
        properties = DescribePlayer();
        SetCommonPropsInPlayerPrefs(properties);
    } else {
        properties = GetCommonPropsFromPlayerPrefs();
    }
    properties.try_emplace("game_mode", std::string("Default"));
    properties["device_quality"] = static_cast<int64_t>(QualitySettingsHelper::GetCurrentDeviceQuality());
    return properties;
}

AnalyticsData HalvestaCommonPropsHelper::DescribePlayer() {
    AnalyticsData properties;
    properties["playfab_id"] = PlayFabManager::instance().playFabId;
    properties["game_username"] = HalvestaManager::instance().username;
    properties["platform"] = std::string(EnumName(PlatformUtil::GetBuildPlatform()));
    properties["num_tasks_completed"] = StatisticManager::instance().GetStatisticCareerValue("TotalQuestsCompleted");
    properties["player_level"] = int64_t{PrestigeManager::instance().GetTotalPrestigeLevel()};
    AddCurrency(properties, "soft_currency", "Workers");
    AddCurrency(properties, "hard_currency", "Premium");
    properties["ab_test_active"] = ExperimentManager::instance().GetActiveExperimentsTag();
    properties["ab_test"] = {};
    properties["tutorial_completed"] = TutorialManager::instance().IsFTUEFinished();
    const DailyRewardManager& dailyRewards = DailyRewardManager::instance();
    const CourseModel* course = dailyRewards.GetCurrentCourseModel();
    properties["course_type"] = std::string(dailyRewards.IsPremium() ? "Premium" : "Normal");
    properties["course_name"] = fmt::format("Course {}", dailyRewards.GetCurrentCourseIndex());
    properties["course_days_since_start"] =
        course ? AnalyticsValue(int64_t{course->GetNumDaysSinceStart()}) : AnalyticsValue();
    properties["game_mode"] = GameManager::instance().gameMode == GameMode::UserEvent
                                  ? UserEventManager::instance().GetActivatedScheduleName()
                                  : std::string("Default");
    const LeaderboardModel* leagues =
        GetLeaderboard(ProgressionLeaderboardManager::instance().GetScheduleOfPlayersLeague());
    properties["leaderboard_tier"] =
        leagues ? AnalyticsValue(std::to_string(leagues->GetPlayerLeaderboardTier())) : AnalyticsValue();
    const LeaderboardModel* leaderboard = GetLeaderboard(UserEventManager::instance().GetActivatedSchedule());
    properties["leaderboard_rank"] = std::to_string(leaderboard ? leaderboard->GetPlayerLeaderboardRank() : -1);
    properties["leaderboard_token_balance"] = ResourceManager::instance().GetResourceAmount("LeaderboardToken");
    properties["subscription_tier"] = SubscriptionHelper::GetActiveSubscriptions();
    const std::optional<std::string> cancelDate = SubscriptionHelper::GetSkipAdsSubscriptionCancelDate();
    properties["subscription_cancel_date"] = cancelDate ? AnalyticsValue(*cancelDate) : AnalyticsValue();
    properties["server_first_play_time"] = int64_t{TimeManager::instance().GetGlobalCreatedAtTime()};
    properties["deployment"] = std::string("live");
    return properties;
}

void HalvestaCommonPropsHelper::SetCommonPropsInPlayerPrefs(const AnalyticsData& properties) {
    if (!GameManager::quitting)
        PlayerPrefsManager::instance().SetCommonPropsOnMainThread(std::string(COMMON_PROPS_KEY),
                                                                  HalvestaAnalytics::WriteEventJson(properties));
}

AnalyticsData HalvestaCommonPropsHelper::GetCommonPropsFromPlayerPrefs() {
    const JsonText stored{PlayerPrefsHelper::GetString(COMMON_PROPS_KEY, "")};
    AnalyticsData properties;
    for (const auto& [key, value] : CloudScriptParserHelper::ReadMembers(&stored))
        properties[key] = ReadValue(value);
    return properties;
}

void HalvestaCommonPropsHelper::RefreshCommonPropsInPlayerPrefs() {
    SetCommonPropsInPlayerPrefs(GetCommonProps());
}

}  // namespace wendlow
