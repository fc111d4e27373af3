#pragma once

#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"

namespace wendlow {

class PackRewards;
struct Sprite;

// What a stretch of a leaderboard pays when it ends. Positions count from 1, both ends are included.
class ProgressionLeaderboardTierConfig : public Object {
public:
    int minPosition = 0;
    int maxPosition = std::numeric_limits<int>::max();
    Rewards rewards;

    bool Holds(int position) const { return minPosition <= position && position <= maxPosition; }
    // The crate in the letter that it pays, if that is what it pays.
    const PackRewards* GetPack() const;
    // What comes with the crate, Sunstones mostly; null for nothing.
    const IReward* GetExtraReward() const;
    std::string LocalizeRange() const;  // "#4 - #10"
    std::string LocalizeReward() const;

    WENDLOW_DESCRIBE(ProgressionLeaderboardTierConfig, (), (minPosition, maxPosition, rewards))
};
using ProgressionLeaderboardTierConfigs = std::vector<std::shared_ptr<ProgressionLeaderboardTierConfig>>;

// The stretches within one league.
class TieredLeaderboardTierConfig : public Object {
public:
    ProgressionLeaderboardTierConfigs subTierConfigs;

    WENDLOW_DESCRIBE(TieredLeaderboardTierConfig, (), (subTierConfigs))
};

// The board on which players compete with their leaderboard tokens.
class ProgressionLeaderboardConfig : public Object {
public:
    Prerequisites prereqs;
    std::string leaderboardName;
    std::string scoreType;  // the class of its scores, see LeaderboardScore.h
    int unlockLevel = 0;    // the village from which on the player takes part
    int globalResultsCount = 0;
    int aroundPlayerResultsCount = 0;  // the player's own row included
    int topTierLeaderboardResultsCount = 250;
    ProgressionLeaderboardTierConfigs tiers;                                // known by their numbers from 1
    std::vector<std::shared_ptr<TieredLeaderboardTierConfig>> globalTiers;  // by league, from 0
    bool hasTierRewards = false;
    std::string tierNamePrefix;
    std::string topTierBucketId = "1";

    int GetMaxTier() const { return static_cast<int>(tiers.size()); }
    // -1 when there is none.
    int GetTier(int position) const { return GetTier(tiers, position); }
    static int GetTier(const ProgressionLeaderboardTierConfigs& tierConfigs, int position);
    const ProgressionLeaderboardTierConfig* GetTierConfig(int tier) const { return GetTierConfig(tiers, tier); }
    static const ProgressionLeaderboardTierConfig* GetTierConfig(const ProgressionLeaderboardTierConfigs& tierConfigs,
                                                                 int tier);
    const TieredLeaderboardTierConfig* GetGlobalTierConfig(int globalTier) const;

    // Empty for a tier below 1.
    std::string LocalizeTierName(int tier) const;
    std::string LocalizeDescription() const;

    WENDLOW_DESCRIBE(ProgressionLeaderboardConfig, (),
                     (prereqs, leaderboardName, scoreType, unlockLevel, globalResultsCount, aroundPlayerResultsCount,
                      topTierLeaderboardResultsCount, tiers, globalTiers, hasTierRewards, tierNamePrefix,
                      topTierBucketId))
};

// Who is in a league: the first `players`, or, below 1, those whose share of the ranks is below `percent`.
class GlobalTierEntryServerDataConfig : public Object {
public:
    int players = 0;
    float percent = 0;

    bool RangeMaxIsPercentage() const { return players < 1; }
    // Ranks count from 0.
    bool IsInTier(int rank, int size) const;

    WENDLOW_DESCRIBE(GlobalTierEntryServerDataConfig, (), (players, percent))
};

// The leagues, as the backend tells them, from the lowest.
class GlobalTierServerDataConfig : public Object {
public:
    std::vector<std::shared_ptr<GlobalTierEntryServerDataConfig>> tiers;

    // The highest league that takes the rank.
    int GetTierIndex(int rank, int size) const;
    const GlobalTierEntryServerDataConfig* GetTierConfig(int index) const;
    int GetTopTierIndex() const { return static_cast<int>(tiers.size()) - 1; }

    WENDLOW_DESCRIBE(GlobalTierServerDataConfig, (), (tiers))
};

}  // namespace wendlow
