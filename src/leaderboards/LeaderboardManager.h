#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "backend/PlayFabManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "leaderboards/LeaderboardModel.h"

namespace wendlow {

class BaseLeaderboardScore;
class LeaderboardConfig;

// The one road to the backend's leaderboards. Requests wait in line, one of a kind at a time; answers are kept in a
// model for each board, and an event tells of them. New scores are sent until the backend has confirmed them.
class LeaderboardManager : public BaseManager<LeaderboardManager> {
public:
    // With the board's name.
    using LeaderboardNameDelegate = Event<const std::string&>;
    static inline LeaderboardNameDelegate getGlobalLeaderboardSuccessEvent;
    static inline LeaderboardNameDelegate getAroundPlayerLeaderboardSuccessEvent;
    static inline LeaderboardNameDelegate getPlayerLeaderboardTierSuccessEvent;
    static inline LeaderboardNameDelegate updatePlayerLeaderboardTierSuccessEvent;
    static inline LeaderboardNameDelegate getLeaderboardByNameSuccessEvent;
    // Any of these, after its last attempt.
    static inline LeaderboardNameDelegate requestFailedEvent;
    static inline Event<const std::vector<std::string>&> updateLeaderboardsSuccessEvent;

    const LeaderboardConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnTick(float deltaTime) override;
    bool IsEnabled() const { return config != nullptr; }

    // Whether server functions answer for a board: what the configuration says, unless it is set for this board until
    // the next change of mode.
    bool UseShortLeaderboard() const;
    bool UseShortLeaderboardForStatistic(std::string_view statisticName) const;
    void SetUseShortLeaderboardOverride(std::string_view statisticName, bool useShortLeaderboard);

    // The first rows, at most that many; and those around the player.
    void QueueGetGlobalLeaderboard(std::string_view leaderboardName, int maxResults);
    // The player's row, and those before and behind it.
    void QueueGetAroundPlayerLeaderboard(std::string_view leaderboardName);
    // `maxResults` -1: all rows.
    void QueueGetLeaderboardByName(std::string_view leaderboardName, int startPosition, int maxResults);
    void QueueGetPlayerLeaderboardTier(std::string_view leaderboardName);
    void QueueUpdatePlayerLeaderboardTier(std::string_view leaderboardName);
    // The player's score. Of several, the last one is sent.
    void UpdateLeaderboard(std::string_view leaderboardName, double updateValue);
    // Whether the backend has yet to confirm one.
    bool IsUpdatePending(std::string_view leaderboardName) const {
        return m_statisticUpdates.contains(leaderboardName);
    }

    LeaderboardModel* GetLeaderboardModel(std::string_view leaderboardName, bool createIfEmpty);
    // The player's, as it is known; 0 when the player isn't on the board.
    int GetPosition(std::string_view leaderboardName) const;

    // Real time since the start, at which the backend took the board's last score; 0 for none.
    double GetLeaderboardUpdateTime(std::string_view leaderboardName) const;
    bool HasLeaderboardBeenUpdatedAndWaitTimeHasElapsed(std::string_view leaderboardName) const;
    // Seconds until the backend has counted a new value.
    float GetAfterUpdateWaitPeriod() const;
    bool CanUpdateLeaderboards() const;

    // Null for an unknown class.
    static std::unique_ptr<BaseLeaderboardScore> CreateLeaderboardScore(std::string_view scoreType);

private:
    struct Request {
        std::string leaderboardName;
        int startPosition = 0;
        int maxResults = 0;
    };
    struct Kind;
    enum KindName { Global, AroundPlayer, PlayerTier, ByName, TierUpdate, KIND_COUNT };
    static const Kind KINDS[KIND_COUNT];
    // The requests of one kind that wait.
    struct Line {
        std::vector<Request> requests;  // the oldest first
        int64_t lastSuccess = 0;        // server time
    };

    void Enqueue(KindName kind, Request request);
    Routine Send(KindName kind, const Request& request);
    template <class T>
    PlayFabManager::Callback<T> Take(KindName kind, const Request& request,
                                     void (*store)(LeaderboardModel& model, const T& result, int maxResults));
    void SendStatistics();
    void OnUpdateLeaderboardsEnd(const Outcome<Done>& outcome);

    Line m_lines[KIND_COUNT];
    OrderedMap<std::string, std::unique_ptr<LeaderboardModel>> m_leaderboardModelsByName;
    OrderedMap<std::string, double> m_statisticUpdates;         // not confirmed yet, by board
    OrderedMap<std::string, double> m_pendingStatisticUpdates;  // of them, what is on its way
    OrderedMap<std::string, double> m_leaderboardUpdateTimes;
    OrderedMap<std::string, bool> m_useShortLeaderboardOverrides;
    bool m_ignoreUseShortLeaderboard = false;  // at the first look for the player's place
    int64_t m_lastStatisticUpdateTime = 0;
    double m_nextStatisticAttempt = 0;  // real time, after a failure
};

}  // namespace wendlow
