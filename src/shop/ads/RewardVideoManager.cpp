#include "shop/ads/RewardVideoManager.h"

#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "economy/GameModeConfig.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/TimePrerequisites.h"
#include "rewards/RewardHelper.h"
#include "shop/ads/AdPlatformManager.h"

namespace wendlow {

WENDLOW_SINGLETON(RewardVideoManager)
WENDLOW_REGISTER(RewardVideoConfig)
WENDLOW_REGISTER(RewardVideosConfig)

void RewardVideoManager::OnCreated() {
    connections += AdPlatformManager::rewardVideoViewCompleteEvent.Subscribe(
        [this](const std::string& name, bool success) { RewardVideoViewComplete(name, success); });
}

Routine RewardVideoManager::PreInitialize() {
    UpdateGameModeConfig(config, &UserEventTemplateConfig::GetRewardVideosConfig<>);
    rewardVideoConfigsByName.clear();
    if (!config) {
        Log::Warning("Unable to load reward videos config.");
        return {};
    }
    for (const RewardVideoConfig& video : config->rewardVideos)
        if (!rewardVideoConfigsByName.try_emplace(video.name, &video).second)
            Log::Error("There are two reward videos named " + video.name);
    return {};
}

Routine RewardVideoManager::Initialize() {
    BeginInitialize();
    return {};
}

const RewardVideoConfig* RewardVideoManager::GetRewardVideoConfig(std::string_view name) const {
    return rewardVideoConfigsByName.Get(name);
}

bool RewardVideoManager::IsRewardVideoAllowed(std::string_view name) const {
    const RewardVideoConfig* video = GetRewardVideoConfig(name);
    return video && PrerequisiteHelper::CheckPrerequisites(config->prereqs) &&
           PrerequisiteHelper::CheckPrerequisites(video->prereqs);
}

bool RewardVideoManager::CanDisplayRewardVideo(std::string_view name) const {
    return initialized && GameManager::IsReady() && IsRewardVideoAllowed(name) &&
           AdPlatformManager::IsRewardVideoAvailable();
}

bool RewardVideoManager::TryDisplayRewardVideo(std::string_view name, CompleteCallback completeCallback,
                                               std::string_view placementName, std::string_view grantedReward) {
    if (m_rewardVideoInProgress) {
        Log::Warning("Unable to display reward video; already playing " + m_rewardVideoInProgress->name);
        return false;
    }
    if (name.empty()) {
        Log::Warning("Unable to display reward video; reward video name is null.");
        return false;
    }
    if (!CanDisplayRewardVideo(name))
        return false;
    m_rewardVideoInProgress = GetRewardVideoConfig(name);
    m_rewardVideoViewCompleteCallback = std::move(completeCallback);
    AdPlatformManager::instance().PlayRewardVideo(name, grantedReward, name, placementName);
    return true;
}

// What the player has watched for is kept at once, with what the caller makes of it.
void RewardVideoManager::RewardVideoViewComplete(const std::string& name, bool success) {
    const RewardVideoConfig* video = std::exchange(m_rewardVideoInProgress, nullptr);
    const CompleteCallback callback = std::exchange(m_rewardVideoViewCompleteCallback, nullptr);
    if (success && video && video->name == name) {
        CountView(*video);
        RewardHelper::ApplyRewards(video->rewards, 1, true);
        UserManager::instance().SetTimer(GLOBAL_REWARD_VIDEO_SEEN_KEY, Now());
    }
    if (callback)
        callback(name, success);
    if (success)
        SessionManager::instance().SaveUserImmediately({}, false);
}

void RewardVideoManager::CountView(const RewardVideoConfig& video) {
    UserManager& users = UserManager::instance();
    for (const auto& prerequisite : video.prereqs) {
        if (const auto* session = dynamic_cast<const SessionCounterPrerequisite*>(prerequisite.get())) {
            SessionManager::instance().IncrementSessionCounter(session->key);
        } else if (const auto* interval = dynamic_cast<const IntervalCounterPrerequisite*>(prerequisite.get())) {
            if (interval->IsExpired()) {
                users.SetTimer(interval->key, Now());
                users.SetCounter(interval->key, 0);
            }
            users.IncrementCounter(interval->key);
        }
    }
}

void RewardVideoManager::GrantVideoRewards(std::string_view name) {
    const RewardVideoConfig* video = GetRewardVideoConfig(name);
    if (!video)
        return;
    RewardHelper::ApplyRewards(video->rewards, 1, true);
    SessionManager::instance().SaveUser();
}

}  // namespace wendlow
