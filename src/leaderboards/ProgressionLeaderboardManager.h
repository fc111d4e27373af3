#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "leaderboards/LeaderboardModel.h"
#include "leaderboards/LeaderboardScore.h"
#include "leaderboards/ProgressionLeaderboardConfig.h"

namespace wendlow {

class UserEventScheduleConfig;

// The board on which players compete with their leaderboard tokens: one in the main game, which villages may name after
// themselves, and one for each live event. Tells the backend of every change of the tokens, and then looks up the
// player's place anew.
class ProgressionLeaderboardManager : public BaseManager<ProgressionLeaderboardManager> {
public:
    static constexpr std::string_view LAST_POSITION_COUNTER_KEY = "ProgressionLeaderboardLastPosition";
    static constexpr int DEFAULT_GLOBAL_RESULTS_COUNT = 50;
    static constexpr int DEFAULT_AROUND_PLAYER_RESULTS_COUNT = 21;
    static constexpr float POSITION_INTERVAL = 180;  // seconds; others play on

    const ProgressionLeaderboardConfig* config = nullptr;
    bool isWaitingForLatestPosition = false;
    std::unique_ptr<GlobalTierServerDataConfig> leaderboardGlobalTierData;  // the leagues; null: there are none

    void OnCreated() override;
    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnTick(float deltaTime) override;

    bool IsEnabled() const;
    bool IsUnlocked() const;
    int GetUnlockLevel() const { return config ? config->unlockLevel : 0; }
    bool IsEnabledAndUnlocked() const { return IsEnabled() && IsUnlocked(); }

    // `getPrestigeOverride`: with the village's own name for it.
    std::string GetLeaderboardName(bool getPrestigeOverride, bool includeLeaderboardIndex) const;
    // Of the live event that the player could play, else of the main game.
    std::string GetCurrentEventLeaderboardName() const;
    int GetGlobalResultsCount() const;
    int GetAroundPlayerResultsCount() const;

    // The prizes by position, from 1.
    int GetTier(int position) const { return config ? config->GetTier(position) : 0; }
    const ProgressionLeaderboardTierConfig* GetTierConfig(int tier) const {
        return config ? config->GetTierConfig(tier) : nullptr;
    }
    std::string LocalizeTierName(int tier) const { return config ? config->LocalizeTierName(tier) : std::string(); }

    // The player's own row. Null, -1 and 0 when they aren't on the board.
    const LeaderboardEntryModel* GetCurrentLeaderboardEntry() const;
    int GetCurrentPosition() const;
    int GetCurrentTier() const { return GetTier(GetCurrentPosition()); }
    double GetScore(const LeaderboardEntryModel* entry) const;
    // Looks it up; `isWaitingForLatestPosition` until it is known or can't be had.
    void GetLeaderboardPosition(float delay) { StartRoutine(GetLeaderboardPositionInternal(delay)); }
    Routine GetLeaderboardPositionInternal(float delay);

    // Scores of a live event's schedule, or of the current board. Null when the board has no kind of score.
    std::unique_ptr<BaseLeaderboardScore> CreateLeaderboardScore(const UserEventScheduleConfig* schedule) const;
    std::unique_ptr<BaseLeaderboardScore> EncryptScore(double newMaxScore,
                                                       const UserEventScheduleConfig* schedule = nullptr) const;
    std::unique_ptr<BaseLeaderboardScore> DecryptScore(double encryptedScore,
                                                       const UserEventScheduleConfig* schedule = nullptr) const;

    // Leagues count from 0.
    bool IsEventScheduleLeaderboardTiered(std::string_view eventSchedule) const;
    // Of the live event that is played, else of the last one; null when it has none.
    const UserEventScheduleConfig* GetScheduleWithLeagues() const;
    // The one that runs, wherever the player is, else the last one.
    const UserEventScheduleConfig* GetScheduleOfPlayersLeague() const;
    int GetLeaderboardTopTierIndex() const;
    int GetLeaderboardTierForRank(int rank, int size) const;
    // The board of one league; empty for -1.
    std::string GetTieredLeaderboardNameKey(const std::string& leaderboardName, int tier) const;

private:
    void OnResourceAmountModified(std::string_view resourceName);
    Routine CheckScore();
    void UpdateScore();
    void RequestPlayerLeaderboardTier() const;

    IntervalTimer m_positionTimer{POSITION_INTERVAL};
    RoutineHandle m_scoreCheck;
};

}  // namespace wendlow
