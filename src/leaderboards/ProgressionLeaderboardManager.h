#pragma once

#include <map>
#include <string>

#include "core/managers/BaseManager.h"
#include "rewards/IReward.h"

namespace wendlow {

// What a stretch of a leaderboard pays when it ends. Positions count from 1.
class ProgressionLeaderboardTierConfig : public Object {
public:
    int minPosition = 0;
    int maxPosition = 0;
    Rewards rewards;

    WENDLOW_DESCRIBE(ProgressionLeaderboardTierConfig, (), (minPosition, maxPosition, rewards))
};

struct ProgressionLeaderboardConfig {
    bool hasTierRewards = false;
    std::map<int, ProgressionLeaderboardTierConfig> tiers;  // from 1

    const ProgressionLeaderboardTierConfig* GetTierConfig(int tier) const {
        const auto entry = tiers.find(tier);
        return entry == tiers.end() ? nullptr : &entry->second;
    }
};

struct LeaderboardEntryModel {
    int position = 0;
};

// Stand-in: there are no progression leaderboards yet. Nobody stands on one, and nothing has to be waited for.
class ProgressionLeaderboardManager : public BaseManager<ProgressionLeaderboardManager> {
public:
    const ProgressionLeaderboardConfig* config = nullptr;
    bool isWaitingForLatestPosition = false;

    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    std::string GetLeaderboardName(bool /* getPrestigeOverride */, bool /* includeLeaderboardIndex */) const {
        return {};
    }
    Routine GetLeaderboardPositionInternal(float) { return {}; }
    int GetCurrentTier() const { return -1; }
    const LeaderboardEntryModel* GetCurrentLeaderboardEntry() const { return nullptr; }
    std::string LocalizeTierName(int) const { return {}; }
};

}  // namespace wendlow
