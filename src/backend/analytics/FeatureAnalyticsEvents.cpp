#include "backend/analytics/FeatureAnalyticsEvents.h"

namespace wendlow {

MicroeventAnalytics::MicroeventAnalytics(std::string name, int milestonesReached, int score, bool finished)
    : AnalyticsEvent("microevent"),
      m_microeventName(std::move(name)),
      m_milestonesReached(milestonesReached),
      m_score(score),
      m_finishedMicroevent(finished) {}

void MicroeventAnalytics::PackData() {
    AddData(NAME_KEY, m_microeventName);
    AddData(MILESTONE_KEY, int64_t{m_milestonesReached});
    AddData(SCORE_KEY, int64_t{m_score});
    AddData(FINISHED_KEY, m_finishedMicroevent);
}

void DailyRewardsAnalyticsEvent::PackData() {
    if (claimedReward)
        data["claimed_reward"] = *claimedReward;
    if (unlockedReward)
        data["unlocked_reward"] = *unlockedReward;
    if (courseAction)
        data["course_action"] = *courseAction;
    data["course_restarted_count"] = int64_t{courseRestartedCount};
    data["boost_active"] = boostActive;
    data["day_name"] = dayName;
}

void SocialActionAnalyticsEvent::PackData() {
    data["social_network"] = socialNetwork;
    data["action_type"] = action_type;
    if (!action_detail.empty())
        data["action_detail"] = action_detail;
}

void TradeAnalyticsEvent::PackData() {
    socialNetwork = SocialActionNetworkTypeNames::TRADE;
    SocialActionAnalyticsEvent::PackData();
    const std::pair<const char*, const std::string&> columns[] = {
        {"requester_id", requesterId},
        {"request_id", requestId},
        {"tradable_reward_summary", tradableRewardSummary},
        {"tradable_reward_type", tradableRewardType},
        {"tradable_reward_rarity", tradableRewardRarity},
        {"origin_event_schedule_name", originEventScheduleName},
        {"donor_reward_summary", donorRewardSummary},
        {"donor_reward_type", donorRewardType},
    };
    for (const auto& [key, value] : columns) {
        if (!value.empty())
            data[key] = value;
    }
    if (donatedQuantity >= 1)
        data["donated_quantity"] = int64_t{donatedQuantity};
}

}  // namespace wendlow
