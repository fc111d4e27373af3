#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "core/startup/ManagerSteps.h"

namespace wendlow {

class GameBackgroundPanel;

// The root object of the game: brings up all other managers in a fixed order, and rebuilds the running game when it
// restarts or changes its mode.
class GameManager : public BaseManager<GameManager> {
public:
    using ManagerAction = wendlow::ManagerAction;
    using ManagerMethodName = wendlow::ManagerMethodName;

    static bool quitting;
    static inline Event<> startedEvent;  // the game can be played for the first time since the scene was loaded
    static inline Event<> earlyRemindersDueEvent;  // for whoever leaves before the start is over

    Ref<GameBackgroundPanel> gameBackground;
    bool initializing = false;
    bool restarting = false;
    GameMode gameMode = GameMode::Default;
    int currentStep = 0;
    int totalSteps = 0;
    bool isLockedToSwitchMode = false;

    // True while the game can be played: started up, and neither restarting nor changing its mode.
    static bool IsReady();

    Routine Initialize();

    // Each begins at once and can be waited for. One that is asked for while another runs takes its place.
    // Resets the features in their order, so that they rebuild their state.
    RoutineHandle SoftRestart(bool resetSession);
    // Loads the first scene anew, with everything in it.
    RoutineHandle HardRestart(bool updateDLC);
    RoutineHandle SwitchModeToUserEvent(std::string eventName);
    RoutineHandle SwitchModeToDefault();
    // The first part of every restart: the game stops being ready, and its views go.
    Routine PreRestart();
    // For an alert that only a restart follows: a start or restart under way goes no further, or the game would be
    // ready behind it.
    RoutineHandle Halt();

    void LockSwitchMode() { isLockedToSwitchMode = true; }
    void UnlockSwitchMode() { isLockedToSwitchMode = false; }

    void OnLowMemoryEvent();

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnSingletonAdded(Component& component);
    void Adopt(SceneObject& object);

    Routine ExecuteManagerActions(const ManagerActions& actions);
    Routine ExecuteManagerAction(const ManagerAction& action);
    Routine InvokeManagerInstanceMethod(const ManagerAction& action);
    void RecordManagerActionLoadingTime(std::string_view managerName, ManagerMethodName routine, int64_t loadingTime);
    static void TrackLoadingTime(std::string loadingType, int64_t milliseconds);
    void ScheduleEarlyRetentionLocalNotifications() { earlyRemindersDueEvent.Raise(); }
    void RecordLogin();

    RoutineHandle ReplaceRestart(Routine routine);
    bool RefuseSwitch() const;
    Routine SoftRestartSteps(bool resetSession);
    Routine HardRestartSteps(bool updateDLC);
    Routine PreSwitchMode(bool useDefaultBackground, bool& userSaved);
    Routine PostSwitchMode();
    Routine EnterUserEvent(std::string eventName);
    Routine ReturnToDefault();

    RoutineHandle m_restart;  // at first the start itself
    RoutineHandle m_step;
    RoutineHandle m_halt;
    bool m_didReportLowMemoryEvent = false;
};

}  // namespace wendlow
