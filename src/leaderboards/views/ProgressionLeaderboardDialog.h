#pragma once

#include "leaderboards/views/BaseLeaderboardDialog.h"

namespace wendlow {

// The board on which players compete with their leaderboard tokens.
class ProgressionLeaderboardDialog : public BaseLeaderboardDialog {
public:
    void Populate();

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardDialog, (BaseLeaderboardDialog), (eventTimer))

    double GetScore(const LeaderboardEntryModel& entry) const override;

    Ref<SceneObject> eventTimer;  // of a live event
};

}  // namespace wendlow
