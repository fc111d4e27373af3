#pragma once

#include <memory>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

struct LeaderboardEntryModel;

struct LeaderboardModel {
    std::shared_ptr<LeaderboardEntryModel> currentUserEntry;  // null: the player isn't on it
    int playerLeaderboardTier = 0;                            // from 1; 0: none
};

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class LeaderboardManager : public BaseManager<LeaderboardManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    const LeaderboardModel* GetLeaderboardModel(std::string_view, bool /* createIfEmpty */) const { return nullptr; }
    // Sends the player's score of the leaderboard, as soon as the server takes it.
    void UpdateLeaderboard(std::string_view /* leaderboardName */, int /* score */) {}
    // Seconds until the server has counted a new value.
    float GetAfterUpdateWaitPeriod() const { return 0; }
};

}  // namespace wendlow
