#include "backend/analytics/HalvestaCommonPropsHelper.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/logging/LogManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Answer.h"
#include "events/UserEventManager.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

// How the running game restarts, enters a live event and comes back. Here, for it has to know the events and the
// prestige.

namespace wendlow {

RoutineHandle GameManager::ReplaceRestart(Routine routine) {
    m_restart.Stop();
    m_step.Stop();
    m_restart = StartRoutine(std::move(routine));
    return m_restart;
}

// A start or a change of modes that is cut short can only begin anew.
RoutineHandle GameManager::SoftRestart(bool resetSession) {
    if (!initialized)
        return HardRestart(false);
    return ReplaceRestart(SoftRestartSteps(resetSession));
}

RoutineHandle GameManager::HardRestart(bool updateDLC) {
    return ReplaceRestart(HardRestartSteps(updateDLC));
}

RoutineHandle GameManager::SwitchModeToUserEvent(std::string eventName) {
    if (!UserEventManager::instance().CanActivateEvent(eventName)) {
        Log::Warning(eventName + " cannot be activated.");
        return {};
    }
    return RefuseSwitch() ? RoutineHandle() : ReplaceRestart(EnterUserEvent(std::move(eventName)));
}

RoutineHandle GameManager::SwitchModeToDefault() {
    return RefuseSwitch() ? RoutineHandle() : ReplaceRestart(ReturnToDefault());
}

bool GameManager::RefuseSwitch() const {
    if (restarting)
        Log::Warning("Cannot switch modes; already restarting.");
    return restarting;
}

Routine GameManager::PreRestart() {
    currentStep = 0;
    totalSteps = 0;
    if (restarting) {
        Log::Warning("GameManager is already restarting.");
        co_return;
    }
    restarting = true;
    const ManagerActions steps = ManagerSteps::HideViews(true);
    co_await ExecuteManagerActions(steps);
}

RoutineHandle GameManager::Halt() {
    m_restart.Stop();
    if (PrestigeManager::exists())
        PrestigeManager::instance().AbandonReset();  // its end would close the alert
    if (!m_halt.IsRunning())  // or a second alert would come before the views have gone, and go with them
        m_halt = StartRoutine(PreRestart());
    return m_halt;
}

Routine GameManager::SoftRestartSteps(bool resetSession) {
    if (!restarting)
        co_await PreRestart();
    if (resetSession) {  // what is open shows the state that is replaced now, and a reset would go on once it closes
        PrestigeManager::instance().AbandonReset();
        ViewManager::instance().CloseAllDialogs();
        ViewManager::instance().UnloadActiveScreen(nullptr);
    }
    if (gameMode == GameMode::Default)  // also when it stopped the player on the way into an event
        UserEventManager::instance().DeactivateEvent();
    LogManager::instance().AddBreadcrumb("GameManager:SoftRestart");
    ManagerActions steps = resetSession ? ManagerSteps::ResetSession() : ManagerActions();
    std::ranges::copy(ManagerSteps::SoftRestart(), std::back_inserter(steps));
    co_await ExecuteManagerActions(steps);
    if (gameMode == GameMode::UserEvent)  // another device's village may not know of the event
        UserEventManager::instance().RecordFirstEntry();
    restarting = false;
}

Routine GameManager::HardRestartSteps(bool updateDLC) {
    if (!restarting)
        co_await PreRestart();
    LogManager::instance().AddBreadcrumb("GameManager:HardRestart");
    if (updateDLC)
        co_await ExecuteManagerActions(ManagerSteps::ResetContent());
    GetScene().Load();
}

// Whoever goes to another place leaves this one as if he closed the game: what he has reached and what is carried here
// counts before it is saved.
Routine GameManager::PreSwitchMode(bool useDefaultBackground, bool& userSaved) {
    SessionManager::TellOfPause();
    restarting = true;
    const ManagerActions steps = ManagerSteps::HideViews(useDefaultBackground);
    co_await ExecuteManagerActions(steps);
    ViewManager::instance().UnloadActiveScreen(nullptr);  // screens belong to the game mode that is left
    ViewManager::instance().UpdateLoadingProgress("SaveData_Default", 0, 0);
    SessionManager& session = SessionManager::instance();
    co_await session.WaitForSaveComplete();
    const Answer<bool> saved;
    session.SaveUserImmediately(saved.Callback(), true);
    userSaved = co_await saved;
}

Routine GameManager::PostSwitchMode() {
    initialized = false;  // some features still have the configuration of the mode that is left
    co_await ExecuteManagerActions(ManagerSteps::SwitchMode());
    initialized = true;
    if (gameMode == GameMode::UserEvent)
        UserEventManager::instance().RecordFirstEntry();
    restarting = false;
    co_await NextFrame();
    ViewManager::instance().DismissAllInteractiveDoobers();
    HalvestaCommonPropsHelper::RefreshCommonPropsInPlayerPrefs();
}

Routine GameManager::EnterUserEvent(std::string eventName) {
    const int64_t start = TimeManager::instance().GetElapsedTimeInMillis();
    UserEventManager& events = UserEventManager::instance();
    if (!events.TryActivateEvent(eventName)) {
        const LocalizationManager& texts = LocalizationManager::instance();
        DialogHelper::DisplayAlertDialog(texts.GetText("AlertMessage_Event_Error_title"),
                                         texts.GetText("AlertMessage_Event_Error_msg"));
        co_return;
    }
    bool userSaved = false;
    co_await PreSwitchMode(false, userSaved);
    if (!userSaved) {  // the main game goes on as if the event had never been entered
        co_await SoftRestartSteps(false);
        co_return;
    }
    gameMode = GameMode::UserEvent;
    LogManager::instance().AddBreadcrumb("GameManager:SwitchModeToUserEvent:" + eventName);
    co_await PostSwitchMode();
    TrackLoadingTime("SwitchModeToUserEvent", TimeManager::instance().GetElapsedTimeInMillis() - start);
}

Routine GameManager::ReturnToDefault() {
    const int64_t start = TimeManager::instance().GetElapsedTimeInMillis();
    bool userSaved = false;
    co_await PreSwitchMode(true, userSaved);
    if (!userSaved) {
        co_await SoftRestartSteps(false);
        co_return;
    }
    if (AssetBundleManager::instance().IsNewDLCVersionAvailable()) {
        co_await HardRestartSteps(true);
    } else {
        UserEventManager::instance().DeactivateEvent();
        gameMode = GameMode::Default;
        LogManager::instance().AddBreadcrumb("GameManager:SwitchModeToDefault");
        co_await PostSwitchMode();
    }
    TrackLoadingTime("SwitchModeToDefault", TimeManager::instance().GetElapsedTimeInMillis() - start);
}

}  // namespace wendlow
