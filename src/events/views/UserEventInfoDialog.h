#pragma once

#include "core/utilities/IntervalTimer.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class EventTimer;
class ProgressionLeaderboardEntryCell;
class RewardCellLayout;
class UserEventScheduleConfig;

// The live event that runs, or the next one: what it is, what can be won there, and the way to it.
class UserEventInfoDialog : public BaseDialog {
public:
    static constexpr float UPDATE_INTERVAL = 1;
    static constexpr size_t MOST_REWARDS = 3;  // that are shown, the best ones

    void Populate();
    void OnGoToEventButtonClick();
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(UserEventInfoDialog, (BaseDialog),
                     (banner, descriptionText, timerTitleText, timer, rewardCellLayout, playerLeaderboardEntryCell,
                      goToEventButton, eventNotReadyPanel, eventNotReadyText))

    void RefreshEvent();
    void RefreshPlayer();

    Ref<Image> banner;
    Ref<Label> descriptionText;
    Ref<Label> timerTitleText;
    Ref<EventTimer> timer;
    Ref<RewardCellLayout> rewardCellLayout;
    Ref<ProgressionLeaderboardEntryCell> playerLeaderboardEntryCell;
    Ref<Button> goToEventButton;
    Ref<SceneObject> eventNotReadyPanel;
    Ref<Label> eventNotReadyText;
    const UserEventScheduleConfig* m_schedule = nullptr;
    bool m_isRunning = false;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
