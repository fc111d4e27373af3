#pragma once

#include <optional>
#include <string>

#include "backend/analytics/AnalyticsEvent.h"

namespace wendlow {

class MicroeventAnalytics : public AnalyticsEvent {
public:
    static constexpr std::string_view NAME_KEY = "microevent_name";
    static constexpr std::string_view MILESTONE_KEY = "microevent_milestone";
    static constexpr std::string_view SCORE_KEY = "microevent_score";
    static constexpr std::string_view FINISHED_KEY = "microevent_isFinished";

    MicroeventAnalytics(std::string name, int milestonesReached, int score, bool finished);
    void PackData() override;

private:
    std::string m_microeventName;
    int m_milestonesReached;
    int m_score;
    bool m_finishedMicroevent;
};

class PlayerLevelUpEvent : public AnalyticsEvent {
public:
    explicit PlayerLevelUpEvent(int level) : AnalyticsEvent("player_level_ups"), newLevel(level) {}
    int newLevel;
    void PackData() override { data["new_level"] = int64_t{newLevel}; }
};

class DailyRewardsAnalyticsEvent : public AnalyticsEvent {
public:
    static constexpr std::string_view ACTION_CLAIM_FREE_REWARD = "DailyRewardClaimed:Free";
    static constexpr std::string_view ACTION_CLAIM_PREMIUM_REWARD = "DailyRewardClaimed:Premium";
    static constexpr std::string_view ACTION_CLAIM_BOTH_REWARDS = "DailyRewardClaimed:Both";
    static constexpr std::string_view ACTION_UNLOCK_FREE_REWARD = "DailyRewardUnlocked:Free";
    static constexpr std::string_view ACTION_UNLOCK_PREMIUM_REWARD = "DailyRewardUnlocked:Premium";

    DailyRewardsAnalyticsEvent() : AnalyticsEvent("course_actions") {}
    std::optional<std::string> claimedReward;
    std::optional<std::string> unlockedReward;
    std::optional<std::string> courseAction;
    std::string dayName;
    bool boostActive = false;
    int courseRestartedCount = 0;
    void PackData() override;
};

struct SocialActionNetworkTypeNames {
    static constexpr std::string_view TRADE = "Trade";
    static constexpr std::string_view GUILD = "Guild";
    static constexpr std::string_view GUILD_CHAT = "GuildChat";
    static constexpr std::string_view COSMETIC = "Cosmetic";
};

class SocialActionAnalyticsEvent : public AnalyticsEvent {
public:
    SocialActionAnalyticsEvent() : AnalyticsEvent("social_actions") {}
    std::string socialNetwork;
    std::string action_type;
    std::string action_detail;
    void PackData() override;
};

class TradeAnalyticsEvent : public SocialActionAnalyticsEvent {
public:
    static constexpr std::string_view ACTION_REQUEST_CREATED = "RequestCreated";
    static constexpr std::string_view ACTION_DONATION_ACCEPTED = "DonationAccepted";
    static constexpr std::string_view ACTION_REQUEST_SATISFIED = "RequestSatisfied";

    std::string requesterId;
    std::string requestId;
    std::string tradableRewardSummary;
    std::string tradableRewardType;
    std::string tradableRewardRarity;  // its name; empty for none
    std::string originEventScheduleName;
    std::string donorRewardSummary;
    std::string donorRewardType;
    int donatedQuantity = 0;
    void PackData() override;
};

}  // namespace wendlow
