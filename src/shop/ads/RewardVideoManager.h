#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"

namespace wendlow {

class RewardVideoConfig : public Object {
public:
    std::string name;
    Prerequisites prereqs;  // among them how often it may be watched
    Rewards rewards;        // for each time that it is watched to the end

    WENDLOW_DESCRIBE(RewardVideoConfig, (), (name, prereqs, rewards))
};

class RewardVideosConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<RewardVideoConfig> rewardVideos;

    WENDLOW_DESCRIBE(RewardVideosConfig, (), (prereqs, rewardVideos))
};

// The videos that pay: when each may be offered, and what it grants. Features play them by name and learn how it went;
// the rewards are granted here, before they do.
class RewardVideoManager : public BaseManager<RewardVideoManager> {
public:
    using CompleteCallback = std::function<void(const std::string& rewardVideoName, bool success)>;

    static constexpr std::string_view GLOBAL_REWARD_VIDEO_SEEN_KEY = "AnyRewardVideoSeen";
    // The ability that the stackable video activates.
    static constexpr std::string_view AD_INVESTMENT_BONUS = "AdInvestmentBonus";
    static constexpr std::string_view STACKABLE_AD_VIDEO = "StackableAdVideoReward";

    const RewardVideosConfig* config = nullptr;
    OrderedMap<std::string, const RewardVideoConfig*> rewardVideoConfigsByName;

    Routine PreInitialize();
    Routine Initialize();
    void OnCreated() override;

    const RewardVideoConfig* GetRewardVideoConfig(std::string_view name) const;  // null for an unknown one
    // Whether its conditions and limits let the player have its rewards now. Only then are they given without a film
    // when there is none to watch.
    bool IsRewardVideoAllowed(std::string_view name) const;
    bool CanDisplayRewardVideo(std::string_view name) const;
    // False when the video doesn't start; the callback is called only if it does. `grantedReward` is for analytics.
    bool TryDisplayRewardVideo(std::string_view name, CompleteCallback completeCallback, std::string_view placementName,
                               std::string_view grantedReward);
    // For those who needn't watch. Nothing is counted.
    void GrantVideoRewards(std::string_view name);
    const Prerequisites* GetPrerequisites() const { return config ? &config->prereqs : nullptr; }

private:
    void RewardVideoViewComplete(const std::string& name, bool success);
    static void CountView(const RewardVideoConfig& video);

    const RewardVideoConfig* m_rewardVideoInProgress = nullptr;
    CompleteCallback m_rewardVideoViewCompleteCallback;
};

}  // namespace wendlow
