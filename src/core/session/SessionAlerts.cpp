#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/analytics/HalvestaCommonPropsHelper.h"
#include "backend/publisher/HalvestaManager.h"
#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/state/UserReadOnlyModel.h"
#include "core/time/TimeManager.h"
#include "core/utilities/JsonUtil.h"
#include "core/utilities/VersionUtil.h"
#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "engine/reflection/ValueTypes.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"
#include "platform/ads/AdService.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

constexpr std::string_view ORIGIN = "SessionManager";
constexpr std::string_view RESTART_DIALOG = "AppRestart_dialog";
constexpr std::string_view UPDATE_DIALOG = "AppUpdate_dialog";
constexpr int MAX_EXPIRED_LOGINS = 3;           // in a row, before the player is asked
constexpr double FULL_DISK_ALERT_PERIOD = 300;  // in real seconds
constexpr double PATIENCE_AT_RETURN = 5;        // the same; then the game goes on with what it has
constexpr double QUICK_RETURN = 10;             // in seconds: nobody has played elsewhere meanwhile

// What the player reads when the game can't go on.
const char* GetRestartAlert(PlayFabErrorCode code) {
    switch (code) {
        case PlayFabErrorCode::StorageFull:
            return "StorageFull";
        case PlayFabErrorCode::PlayedElsewhere:
            return "PlayedElsewhere";
        default:
            return "ConnectionError";
    }
}

bool IsTrue(std::string_view text) {
    return std::ranges::equal(text, std::string_view("true"),
                              [](char a, char b) { return std::tolower(static_cast<unsigned char>(a)) == b; });
}

}  // namespace

// Restarts

// What the player has reached and what is carried to him counts. Saves that this leads to wait until it is known
// whether this state is still the newest.
void SessionManager::TellOfInterruption() {
    m_isInterrupted = true;
    TellOfPause();
    m_isInterrupted = false;
}

// For the player it is as if he left.
void SessionManager::EndSession() {
    if (initialized && GameManager::IsReady())
        TellOfInterruption();
    KeepUnsavedData();
    initializing = initialized = false;
}

// The player's state stays until the next login replaces it: what is still seen goes on asking for it.
void SessionManager::RestartSession(bool forceHardRestart, bool forceDLCUpdate) {
    EndSession();
    StopAllRoutines();
    HalvestaManager::instance().StopAllRoutines();
    PlayFabManager::instance().StopAllRoutines();
    GameManager& game = GameManager::instance();
    if (!game.initialized || forceHardRestart)
        game.HardRestart(forceDLCUpdate);
    else
        game.SoftRestart(true);
}

Routine SessionManager::HandlePlayFabError(ServiceError error) {
    const auto code = static_cast<PlayFabErrorCode>(error.code);
    const bool isExpired = code == PlayFabErrorCode::ExpiredAuthToken || code == PlayFabErrorCode::InvalidTicket;
    if (code == PlayFabErrorCode::StorageFull && initialized && GameManager::IsReady()) {
        TellAboutFullDisk();
    } else if (isExpired && s_expiredLogins < MAX_EXPIRED_LOGINS) {
        ++s_expiredLogins;
        RestartSession(false, false);
        co_await NextFrame();  // ends this routine, which may be the login that now begins anew
    } else {
        co_await DisplayRestartAlert(GetRestartAlert(code));
    }
}

// The village goes on meanwhile, and is saved as soon as there is room.
void SessionManager::TellAboutFullDisk() {
    const double now = Clock::Current().GetRealTime();
    if (now < m_nextFullDiskAlert)
        return;
    m_nextFullDiskAlert = now + FULL_DISK_ALERT_PERIOD;
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetText("AlertTitle_StorageFull");
    options->messageText = texts.GetText("AlertMessage_StorageFull");
    options->acceptButtonText = texts.GetText("ButtonText_TryAgain");
    options->closeButtonVisible = true;
    options->acceptButtonCallback = [this] {
        m_nextFullDiskAlert = 0;
        SaveUserImmediately(nullptr, false);
    };
    DialogHelper::DisplayAcceptDialog(std::move(options), false);
}

Routine SessionManager::DisplayRestartAlert(std::string key, AlertReplacements replacements) {
    EndSession();
    RoutineHandle preparation = GameManager::instance().Halt();
    co_await preparation;
    ViewManager::instance().CloseAllDialogs();
    AnalyticsHelper::TrackNavActionEvent(ORIGIN, RESTART_DIALOG, key, AnalyticsHelper::NAV_ACTION_IMPRESSION);
    DialogHelper::DisplayAlertDialog(key, replacements, [this, key] { ShowRestartDialog(key); });
    StopAllRoutines();
    co_await NextFrame();
}

void SessionManager::ShowRestartDialog(const std::string& key) {
    AnalyticsHelper::TrackNavActionEvent(ORIGIN, RESTART_DIALOG, key, AnalyticsHelper::NAV_ACTION_DISMISSED);
    s_expiredLogins = 0;
    RestartSession(true, true);
}

// Title data

Routine SessionManager::RefreshTitleData(bool sendRequest) {
    PlayFabManager& backend = PlayFabManager::instance();
    if (sendRequest) {
        const Answer<Outcome<Done>> received;
        backend.StartRoutine(backend.GetTitleData(received.Callback()));
        if (const Outcome<Done>& outcome = co_await received; !outcome)
            co_await HandlePlayFabError(outcome.Error());
        // The first answer is what was known before.
        co_await WaitUntil([&backend] { return !backend.isGetTitleDataRequestPending; });
    }
    if (IsTrue(backend.titleData.Get("AppDown")))
        co_await DisplayRestartAlert("AppDown");
    co_await CheckAppUpdate();
}

Routine SessionManager::CheckAppUpdate() {
    const std::string text = PlayFabManager::instance().titleData.Get("ClientVersion");
    if (text.empty())
        co_return;
    using Platforms = OrderedMap<std::string, OrderedMap<std::string, std::string>>;
    const auto platforms = JsonUtil::DeserializeObject<Platforms>(text);
    if (!platforms) {
        Log::Error("Failed to deserialize ClientVersion.");
        co_return;
    }
    const auto entry = platforms->Get(SystemInfoHelper::platform());
    const std::string version = entry.Get("version");
    if (!version.empty() && !VersionUtil::MeetsOrExceedsVersion(version, SystemInfoHelper::bundleVersion()))
        co_await DisplayAppUpdateAlert(version, entry.Get("url"));
}

Routine SessionManager::DisplayAppUpdateAlert(std::string version, std::string url) {
    EndSession();
    RoutineHandle preparation = GameManager::instance().Halt();
    co_await preparation;
    ViewManager::instance().CloseAllDialogs();
    AnalyticsHelper::TrackNavActionEvent(ORIGIN, UPDATE_DIALOG, {}, AnalyticsHelper::NAV_ACTION_IMPRESSION);
    const AlertReplacements replacements{{"version", version}, {"url", url}};
    DialogHelper::DisplayAlertDialog("AppUpdate", replacements, [this, version, url] {
        AnalyticsHelper::TrackNavActionEvent(ORIGIN, UPDATE_DIALOG, {}, AnalyticsHelper::NAV_ACTION_CLICKED);
        Platform::Current().device.OpenAddress(url);
        StartRoutine(DisplayAppUpdateAlert(version, url));
    });
    StopAllRoutines();
    co_await NextFrame();
}

// Time

Routine SessionManager::RefreshServerTime() {
    PlayFabManager& backend = PlayFabManager::instance();
    const Answer<Outcome<Done>> received;
    backend.StartRoutine(backend.GetServerTime(received.Callback()));
    const Outcome<Done>& outcome = co_await received;
    // Who has come back twice has asked again, and the first answer is gone.
    co_await WaitUntil([&backend] { return !backend.isGetServerTimeRequestPending; });
    if (backend.serverTime > 0) {
        TimeManager::instance().SetServerTime(backend.serverTime);
        co_return;
    }
    if (!outcome) {
        co_await HandlePlayFabError(outcome.Error());
        co_return;
    }
    Log::Error("Server time is invalid.");
    co_await DisplayRestartAlert("UnusableClock");
}

// Damaged data

void SessionManager::TellAboutDamagedData() {
    if (std::exchange(m_damagedDataFound, false))
        DialogHelper::DisplayAlertDialog(loadContext == LoadContext::NewUser ? "DamagedSave" : "RestoredSave",
                                         AlertReplacements());
}

// Pauses

void SessionManager::OnApplicationPause(bool paused) {
    Log::Info(paused ? "The application pauses." : "The application resumes.");
    LogManager::instance().AddBreadcrumb(paused ? "SessionManager:OnApplicationPause:True"
                                                : "SessionManager:OnApplicationPause:False");
    if (paused) {
        m_pausedAt = Clock::Current().GetUtcTime();
        StartRoutine(Pause(Application::Current().StayAwake()));
    } else {
        m_resuming = StartRoutine(Resume());
    }
}

Routine SessionManager::Pause([[maybe_unused]] std::shared_ptr<const void> awake) {
    TellOfPause();
    if (initialized && GameManager::IsReady())
        co_await SaveBeforeLeaving();
    else
        KeepUnsavedData();  // who is on his way to another place may leave before he is saved
    HalvestaManager::instance().Pause();
    Platform::Current().ads->SetPaused(true);
    co_await NextFrame();
}

static void RestoreSound() {
    AudioManager::instance().MuteMusic(PlayerPrefsManager::instance().GetMuteMusic());
    AudioManager::instance().MuteEffects(PlayerPrefsManager::instance().GetMuteEffects());
}

Routine SessionManager::Resume() {
    TellOfInterruption();  // a computer that slept didn't say so before
    HalvestaManager::instance().Resume();
    Platform::Current().ads->SetPaused(false);
    // What an old save still sends would replace what was played elsewhere since. The login compares the two.
    if (initialized && m_save && Clock::Current().GetUtcTime() - m_pausedAt > QUICK_RETURN) {
        RestoreSound();
        RestartSession(false, false);
        co_await NextFrame();
    }
    PlayFabManager& backend = PlayFabManager::instance();
    if (initialized && backend.serverTime > 0 && !backend.isGetServerTimeRequestPending)  // a login asks by itself
        co_await RefreshServerTime();
    co_await WaitUntil([&backend] { return !backend.isGetServerTimeRequestPending; });
    // The player may have gone on with another device meanwhile. What was done there counts, not what is still open
    // here. Whoever has waited long enough plays on, but nothing is saved until the backend has answered.
    const bool compares = initialized && !savingUser();
    const uint32_t known = backend.dataVersion;
    const auto isAnswered = [&backend] { return !backend.isGetUserDataRequestPending; };
    const auto isOutdated = [&] { return compares && isAnswered() && backend.dataVersion != known; };
    if (compares) {
        backend.StartRoutine(backend.GetUserData());
        const double deadline = Clock::Current().GetRealTime() + PATIENCE_AT_RETURN;
        co_await WaitUntil([=] { return isAnswered() || Clock::Current().GetRealTime() > deadline; });
    }
    if (initialized && !isOutdated())
        resumedEvent.Raise();
    RestoreSound();
    if (compares)
        co_await WaitUntil(isAnswered);
    if (isOutdated()) {
        backend.dataVersion = known;
        RestartSession(false, false);
    }
    co_await NextFrame();
}

void SessionManager::OnApplicationQuit() {
    Log::Info("The application quits.");
    if (initialized && GameManager::IsReady())
        StartRoutine(Quit(Application::Current().StayAwake()));
    else
        KeepUnsavedData();
}

Routine SessionManager::Quit([[maybe_unused]] std::shared_ptr<const void> awake) {
    TellOfPause();
    co_await SaveBeforeLeaving();
    co_await EndOfFrame();
}

// The game may be gone before the backend answers: until then the device keeps the state.
Routine SessionManager::SaveBeforeLeaving() {
    HalvestaCommonPropsHelper::RefreshCommonPropsInPlayerPrefs();
    KeepUnsavedData();
    co_await WaitForSaveComplete();
    KeepUnsavedData();  // again, because the save that was under way knew nothing of the last changes and forgot them
    co_await SaveUserImmediatelyInternal(nullptr, false);
}

}  // namespace wendlow
