#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class EventTimer;
class ProgressionLeaderboardEntryCell;
class TrophyTierCell;
class UserEventMilestoneRow;
class UserEventScheduleConfig;

// The live event that runs, or the next one: what it is, what can be won there, and the way to it.
class UserEventInfoDialog : public BaseDialog {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    void Populate();
    void OnGoToEventButtonClick();
    void OnEnterKey() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(UserEventInfoDialog, (BaseDialog),
                     (banner, descriptionText, timerPanel, timerTitleText, timer, milestoneRow, trophyTierCell,
                      eventPassHint, playerLeaderboardEntryCell, nobodyWorksText, goToEventButton, eventNotReadyPanel,
                      eventNotReadyText))

    void RefreshEvent();

    Ref<Image> banner;
    Ref<Label> descriptionText;
    OptionalRef<SceneObject> timerPanel;  // for who may travel
    Ref<Label> timerTitleText;
    Ref<EventTimer> timer;
    Ref<UserEventMilestoneRow> milestoneRow;
    OptionalRef<TrophyTierCell> trophyTierCell;  // the next one
    OptionalRef<Label> eventPassHint;
    OptionalRef<ProgressionLeaderboardEntryCell> playerLeaderboardEntryCell;
    OptionalRef<Label> nobodyWorksText;  // in the village
    Ref<Button> goToEventButton;
    OptionalRef<SceneObject> eventNotReadyPanel;
    OptionalRef<Label> eventNotReadyText;
    const UserEventScheduleConfig* m_schedule = nullptr;
    bool m_isRunning = false;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

// Without the event pass.
class UserEventInfoDialogNoEventPass : public UserEventInfoDialog {
    WENDLOW_DESCRIBE(UserEventInfoDialogNoEventPass, (UserEventInfoDialog), ())
};

// Its older look, without how far the player is.
class UserEventInfoDialogOld : public UserEventInfoDialog {
    WENDLOW_DESCRIBE(UserEventInfoDialogOld, (UserEventInfoDialog), ())
};

}  // namespace wendlow
