#pragma once

#include "leaderboards/LeaderboardModel.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class ProgressionLeaderboardEntryCell;
class RollingCellLayout;

// Who has won the last live event.
class PlayerOfTheWeekDialog : public BaseDialog {
public:
    void Populate();
    void OpenHallOfFame();

private:
    WENDLOW_DESCRIBE(PlayerOfTheWeekDialog, (BaseDialog),
                     (banner, description1, progressionLeaderboard, noPlayerOfTheWeek, loadingAnimation))

    Routine PopulatePlayerOfTheWeek(std::string leaderboardName);

    Ref<Image> banner;
    Ref<Label> description1;
    Ref<ProgressionLeaderboardEntryCell> progressionLeaderboard;
    Ref<Label> noPlayerOfTheWeek;
    Ref<SceneObject> loadingAnimation;
};

// The winners of the last live events, the best one first.
class HallOfFameDialog : public BaseDialog {
public:
    static constexpr size_t MAX_ENTRIES = 10;

    void Populate();
    void OpenPlayerOfTheWeek();

private:
    WENDLOW_DESCRIBE(HallOfFameDialog, (BaseDialog), (leaderboardContainer, emptyText, loadingAnimation))

    Routine RequestLeaderboards(std::vector<std::string> leaderboardsQueue);
    void PopulateLeaderboardForHallOfFame(LeaderboardEntryModels winners);

    Ref<RollingCellLayout> leaderboardContainer;
    Ref<Label> emptyText;
    Ref<SceneObject> loadingAnimation;
};

}  // namespace wendlow
