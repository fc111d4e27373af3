#pragma once

#include "leaderboards/LeaderboardModel.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class ProgressionLeaderboardEntryCell;
class RollingCellLayout;

// The winner of a live event, and how near the player has come.
class EventWinnerDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        std::string winnerName;
        int totalCount = 0;  // who played in the player's league
        int selfPos = 0;     // the player's place; 0 without one
    };

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;

private:
    WENDLOW_DESCRIBE(EventWinnerDialog, (ConfirmDialog), (winnerNameText, winnerPlaceText))

    Ref<Label> winnerNameText;
    Ref<Label> winnerPlaceText;
};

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

// The best winners of all live events.
class HallOfFameDialog : public BaseDialog {
public:
    static constexpr size_t MAX_ENTRIES = 10;

    void Populate();
    void OpenPlayerOfTheWeek();

private:
    WENDLOW_DESCRIBE(HallOfFameDialog, (BaseDialog), (leaderboardContainer, emptyText, loadingAnimation, backButton))

    Routine RequestLeaderboards(std::vector<std::string> leaderboardsQueue);
    void PopulateLeaderboardForHallOfFame(LeaderboardEntryModels winners);

    Ref<RollingCellLayout> leaderboardContainer;
    Ref<Label> emptyText;
    Ref<SceneObject> loadingAnimation;
    Ref<SceneObject> backButton;  // once the rows are there
};

}  // namespace wendlow
