/*
 * Takes the player from the start of the game to a loaded state: it starts the publisher and the
 * backend, logs in, refreshes title data and server time, and loads the user. A guest logs in with
 * the device id kept in the preferences, a publisher account with its own token, and a guest's
 * progress may move into that account on the way. The steps wait for each other, because later
 * ones read what earlier ones left in the managers. Once initialized is set, OnTick drives saves
 * and title data polls, and a changed publisher sign-in leads to a restart or to linking.
 */
#include <fmt/format.h>

#include "backend/FirebaseInit.h"
#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/publisher/HalvestaManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionConfig.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(SessionManager)
WENDLOW_REGISTER(LoadContext)

namespace {

constexpr std::string_view GUID_KEY = "guid";
constexpr std::string_view MOVED_KEY = "AnonGuidDataProcessed";  // followed by the device id
constexpr std::string_view LAST_AUTH_CONTEXT_KEY = "LastKnownAuthContext";
constexpr std::string_view LAST_AUTH_ID_KEY = "LastKnownAuthID";

// Reset leaves this alone, so it counts over restarts in one process. While it is 0, LogIn sends
// the started event.
int s_finishedLogins = 0;

// The flag belongs to one device id: "ab12" gives "AnonGuidDataProcessedab12". When it is set, the
// login no longer looks for progress to move from that id.
std::string AsFlag(std::string_view deviceId) {
    return std::string(MOVED_KEY).append(deviceId);
}

bool IsError(const ServiceError& error, PlayFabErrorCode code) {
    return error.code == static_cast<int>(code);
}

}  // namespace

const std::string& SessionManager::sessionId() {
    static const std::string id = Device::NewGuid();
    return id;
}

void SessionManager::OnCreated() {
    if (!Application::Exists())
        return;
    Application& application = Application::Current();
    connections += application.pauseEvent.Subscribe([this](bool paused) { OnApplicationPause(paused); });
    connections += application.quitEvent.Subscribe([this] { OnApplicationQuit(); });
}

void SessionManager::OnTick(float) {
    // Initialized stays false until the user is loaded, so neither saves nor polls start from here
    // during a login or a reset.
    if (!initialized || !GameManager::IsReady())
        return;
    const double now = Clock::Current().GetRealTime();
    TickSaving();
    // With a period of 300 and the last poll at 1000, the next one starts at the first tick after
    // 1300. The time is noted before the routine starts, or each following tick would start
    // another while the first still waits.
    if (config && config->pollTitleDataPeriod > 0 && now > lastTitleDataPollTime + config->pollTitleDataPeriod) {
        lastTitleDataPollTime = now;
        StartRoutine(RefreshTitleData(true));
    }
}

void SessionManager::ShowLoadingStep(const std::string& key) {
    const GameManager& game = GameManager::instance();
    ViewManager::instance().UpdateLoadingProgress(key, game.currentStep, game.totalSteps);
}

// Start

Routine SessionManager::PreInitialize() {
    // LoadConfig falls back to built-in values, so config is set from here on.
    config = LoadConfig();
    HalvestaManager& publisher = HalvestaManager::instance();
    RoutineHandle publisherReady = publisher.StartRoutine(publisher.PreInitialize());
    co_await publisherReady;
    PlayFabManager& backend = PlayFabManager::instance();
    RoutineHandle backendReady = backend.StartRoutine(backend.PreInitialize());
    co_await backendReady;
    // The check keeps a repeated call from adding a second component.
    if (!GetComponent<FirebaseInit>())
        GetObject().AddComponent<FirebaseInit>();
    co_await NextFrame();
}

Routine SessionManager::Initialize() {
    // A call during or after a login only waits a frame. Reset has to clear both flags before it
    // calls this, or its own call would end here too.
    if (initializing || initialized) {
        co_await NextFrame();
        co_return;
    }
    initializing = true;
    ShowLoadingStep("Initialize_HalvestaManager");
    HalvestaManager& publisher = HalvestaManager::instance();
    RoutineHandle publisherReady = publisher.StartRoutine(publisher.Initialize());
    co_await publisherReady;
    if (!publisher.IsReady())
        co_await DisplayRestartAlert("ConnectionError");
    // Subscribed after the publisher's own start, so that sign-in changes it reports until then
    // don't reach OnHalvestaGameAuthChanged.
    m_authConnection = publisher.GameAuthChangedListeners.Subscribe([this] { OnHalvestaGameAuthChanged(); });

    ShowLoadingStep("Initialize_PlayFabManager");
    PlayFabManager& backend = PlayFabManager::instance();
    RoutineHandle backendReady = backend.StartRoutine(backend.Initialize());
    co_await backendReady;
    ShowLoadingStep("LoginPlayFab");
    std::string movingId;
    // LogIn writes into this local by reference. That works because this routine waits for it and
    // keeps the variable alive.
    co_await LogIn(movingId);

    // The login counts as a poll, so OnTick waits a whole period before the next request.
    lastTitleDataPollTime = Clock::Current().GetRealTime();
    co_await RefreshTitleData(false);
    co_await RefreshServerTime();
    UpdateDisplayName();
    // False means that no GetUserData request goes out: the user is read from the records the
    // backend manager already holds.
    co_await LoadUser(false);
    if (!publisher.isGuest && !publisher.IsLoginBonusDue())
        publisher.SetHalvSignRewardApplied(true);  // the bonus is for those who sign in while they play
    // Raised before initialized is set, so a SaveUser from a listener stays queued until OnTick
    // may serve it.
    userLoadedEvent.Raise();
    initializing = false;
    initialized = true;
    ++s_finishedLogins;
    s_expiredLogins = 0;
    // This has to follow initialized = true: CanSave would otherwise refuse the save inside
    // RecordMigration for a state that was loaded rather than newly made.
    if (!movingId.empty())
        co_await RecordMigration(movingId);
    // Stored after LogIn, which compares with the context of the previous login to notice that a
    // publisher player has come back as a guest.
    StoreLastKnownAuth();
    if (!fcmToken.empty())
        publisher.SetPushToken(fcmToken);
    TellAboutDamagedData();
}

Routine SessionManager::Reset() {
    // A queued time of 0 means that no save is waiting, so a request from the old session doesn't
    // set one off in the next.
    lastSaveTime = lastAutoSaveTime = lastSaveQueuedTime = 0;
    loadContext = LoadContext::None;
    savedAt = 0;
    initializing = initialized = false;
    // Disconnected before the publisher is reset, so that a change of sign-in reported meanwhile
    // can't ask for another restart. Initialize subscribes again.
    m_authConnection.Disconnect();
    HalvestaManager::instance().Reset();
    PlayFabManager::instance().Reset();
    co_await NextFrame();
    co_await Initialize();
}

// Login

// `movingId` becomes the device id whose progress is moving into a publisher account that was reached for the first
// time, and stays empty otherwise. A publisher account that was only linked has been reached from the next login on.
Routine SessionManager::LogIn(std::string& movingId) {
    const HalvestaManager& publisher = HalvestaManager::instance();
    PlayFabManager& backend = PlayFabManager::instance();
    ServiceError error;
    if (publisher.isGuest) {
        // An Answer joins callbacks and routines: the request gets its Callback(), and co_await
        // goes on with the outcome once that has been called.
        const Answer<Outcome<Done>> login;
        // GetGuid(true) stores a new id before the request is sent, so a guest whose first login
        // fails tries again with the same id.
        backend.StartRoutine(backend.LoginWithCustomId(GetGuid(true), true, login.Callback()));
        error = (co_await login).Error();
        if (PlayerPrefsHelper::GetString(LAST_AUTH_CONTEXT_KEY) == "Halvesta")
            LogSessionChangeInAuthContext();
    } else {
        const std::string deviceId = GetGuid(false);
        // An id without its flag may still hold a guest's progress, so it becomes the one to move.
        if (!deviceId.empty() && !PlayerPrefsHelper::GetBool(AsFlag(deviceId), false))
            movingId = deviceId;
        co_await LogInWithPublisher(movingId, error);
    }
    // While progress is moving, AccountNotFound only says that the publisher's account doesn't
    // exist yet. LogInWithPublisher has then already tried to link the device's account, so the
    // error needs no handling here.
    if (error && !IsError(error, PlayFabErrorCode::AccountNotFound)) {
        if (IsError(error, PlayFabErrorCode::InvalidPublisherToken))
            HalvestaManager::instance().ShowRegistrationBox();
        co_await HandlePlayFabError(error);
    }
    // Without a moving id Initialize records no migration and the device id stays unflagged. After
    // a link, the next login therefore tries the same id again, now finds the account, and records
    // the move then.
    if (error)
        movingId.clear();
    if (s_finishedLogins == 0)
        WriteStartedEvent();
}

Routine SessionManager::LogInWithPublisher(std::string movingId, ServiceError& error) {
    const HalvestaManager& publisher = HalvestaManager::instance();
    PlayFabManager& backend = PlayFabManager::instance();
    const bool isMoving = !movingId.empty();
    // The device's account is logged in first. If the publisher's account turns out not to exist,
    // the backend is then still in the account that is to be linked to it.
    if (isMoving) {
        RoutineHandle deviceLogin = backend.StartRoutine(backend.LoginWithCustomId(movingId, true));
        co_await deviceLogin;
    }
    const std::string userId = std::to_string(publisher.userId);
    const Answer<Outcome<Done>> login;
    backend.StartRoutine(backend.LoginWithHalvesta(userId, publisher.authToken, !isMoving, login.Callback()));
    error = (co_await login).Error();

    const bool hasNoAccount =
        IsError(error, PlayFabErrorCode::AccountNotFound) || IsError(error, PlayFabErrorCode::UserNotValid);
    if (isMoving && hasNoAccount) {
        // The device login above hands back no outcome, so an empty playFabId is the sign that
        // there is no account to link.
        if (!backend.playFabId.empty())
            co_await LinkPublisher();
    } else if (!error && (isMoving || GetGuid(false).empty())) {
        // The publisher's account was reached while the device had no id or one with progress
        // still to move. It gets a fresh id, with which a later guest login on this device leads
        // to the same account.
        co_await LinkNewDeviceId();
    }
}

// The guest may have had another account before. Until this one is linked, it doesn't know his progress: should the
// game end before that, the next login moves it.
void SessionManager::LinkGuest() {
    PlayerPrefsHelper::DeleteKey(AsFlag(GetGuid(false)), true);
    StartRoutine(LinkPublisher());
}

Routine SessionManager::LinkPublisher() {
    const HalvestaManager& publisher = HalvestaManager::instance();
    PlayFabManager& backend = PlayFabManager::instance();
    const Answer<Outcome<Done>> link;
    backend.StartRoutine(backend.LinkHalvesta(std::to_string(publisher.userId), publisher.authToken, link.Callback()));
    const ServiceError error = (co_await link).Error();
    // The publisher's account already belongs to another backend account, so nothing can be
    // linked. The session starts over instead of going on as the guest.
    if (IsError(error, PlayFabErrorCode::LinkedAccountAlreadyClaimed)) {
        RestartSession(true, true);
        co_await NextFrame();
    } else if (error) {
        co_await HandlePlayFabError(error);
    } else {
        UpdateDisplayName();
    }
}

// The old id stays until the new one leads to the account: it may be the only way to a guest's progress.
Routine SessionManager::LinkNewDeviceId() {
    PlayFabManager& backend = PlayFabManager::instance();
    const std::string deviceId = Device::NewGuid();
    const Answer<Outcome<Done>> link;
    backend.StartRoutine(backend.LinkCustomId(deviceId, link.Callback()));
    if (const Outcome<Done>& outcome = co_await link; !outcome) {
        Log::Warning("The device id could not be linked: " + outcome.Error().message);
        co_return;
    }
    SetGuid(deviceId);
    // The new id leads to the account just reached. Without its flag the next login would take it
    // for a guest's id with progress to move.
    PlayerPrefsHelper::SetBool(AsFlag(deviceId), true, true);
}

// The state just loaded is the device account's progress whenever the publisher's account had none of its own.
Routine SessionManager::RecordMigration(std::string deviceId) {
    const Answer<bool> saved;
    // The flag below waits for this save to succeed. If it fails, the id stays unflagged and the
    // next login tries the move again. A failed save answers too, so the wait ends either way.
    SaveUserImmediately(saved.Callback(), true);
    if (!co_await saved)
        co_return;
    PlayerPrefsHelper::SetBool(AsFlag(deviceId), true, true);
    CloudScriptData body{{"AnonGUID", CloudScriptParserHelper::ToJson(deviceId)}};
    PlayFabManager::instance().WritePlayerEvent("player_migrated_anon_account", std::move(body));
}

void SessionManager::WriteStartedEvent() {
    const HalvestaManager& publisher = HalvestaManager::instance();
    CloudScriptData body;
    if (!publisher.isGuest && publisher.userId > 0)
        body["halvUserId"] = CloudScriptParserHelper::ToJson(std::to_string(publisher.userId));
    body["AnonGUID"] = CloudScriptParserHelper::ToJson(GetGuid(false));
    body["AuthContext"] =
        CloudScriptParserHelper::ToJson(std::string(EnumName(PlayFabManager::instance().authContext)));
    PlayFabManager::instance().WritePlayerEvent("player_started_session", std::move(body));
}

void SessionManager::StoreLastKnownAuth() {
    const PlayFabManager::AuthContext context = PlayFabManager::instance().authContext;
    PlayerPrefsHelper::SetString(LAST_AUTH_CONTEXT_KEY, EnumName(context));
    const std::string id = context == PlayFabManager::AuthContext::Halvesta
                               ? std::to_string(HalvestaManager::instance().userId)
                               : GetGuid(false);
    // An empty device id leaves the last known one in place.
    if (!id.empty())
        PlayerPrefsHelper::SetString(LAST_AUTH_ID_KEY, id);
    PlayerPrefsHelper::Save();
}

// The device id is a guest's only secret, so an outside service gets no more of it than tells one from another.
void SessionManager::LogSessionChangeInAuthContext() {
    LogManager::instance().SendLog("SessionChangeInAuthContext", LogManager::GetCallStack(), LogKind::Error,
                                   {{"authContext", "CustomId"},
                                    {"authId", GetGuid(false).substr(0, 8)},
                                    {"priorAuthContext", PlayerPrefsHelper::GetString(LAST_AUTH_CONTEXT_KEY)},
                                    {"priorAuthId", PlayerPrefsHelper::GetString(LAST_AUTH_ID_KEY)}});
}

void SessionManager::OnHalvestaGameAuthChanged() {
    const PlayFabManager& backend = PlayFabManager::instance();
    // The account the backend is in decides. A publisher's account belongs to the sign-in that has
    // just changed, so the session restarts. In a device account the guest has signed in, and his
    // progress is linked unless a link request is already on its way. Before any login there is
    // nothing to do.
    switch (backend.authContext) {
        case PlayFabManager::AuthContext::Halvesta:
            RestartSession(true, false);
            break;
        case PlayFabManager::AuthContext::CustomId:
            if (HalvestaManager::instance().isGuest)
                Log::Warning("Auth changed but user is still a guest.");
            else if (backend.isLinkHalvestaRequestPending)
                Log::Info("Link request is pending.");
            else
                LinkGuest();
            break;
        case PlayFabManager::AuthContext::None:
            break;
    }
}

// Identity

std::string SessionManager::GetGuid(bool createIfEmpty) {
    // With createIfEmpty false the result may be empty, which LogInWithPublisher takes as a device
    // without an id.
    std::string guid = PlayerPrefsHelper::GetString(GUID_KEY);
    if (guid.empty() && createIfEmpty) {
        guid = Device::NewGuid();
        SetGuid(guid);
    }
    return guid;
}

void SessionManager::SetGuid(const std::string& guid) {
    PlayerPrefsHelper::SetString(GUID_KEY, guid, true);
}

void SessionManager::UpdateDisplayName() {
    PlayFabManager& backend = PlayFabManager::instance();
    const HalvestaManager& publisher = HalvestaManager::instance();
    const std::string& name = publisher.username;
    if (publisher.isGuest || name.empty() || name == backend.accountInfo.displayName)
        return;
    // The local name changes only when the backend has accepted the new one. After a refusal the
    // two still differ, so the next call asks again.
    backend.StartRoutine(backend.UpdateUserTitleDisplayName(name, [&backend](const Outcome<std::string>& stored) {
        if (stored)
            backend.accountInfo.displayName = *stored;
    }));
}

int SessionManager::GetSessionCounter(std::string_view name) const {
    return sessionCounters.Get(name);
}

int SessionManager::SetSessionCounter(std::string_view name, int value) {
    // An empty name is ignored and creates no counter.
    if (!name.empty())
        sessionCounters[name] = value;
    return 0;
}

void SessionManager::IncrementSessionCounter(std::string_view name) {
    SetSessionCounter(name, GetSessionCounter(name) + 1);
}

// Configuration

const SessionConfig* SessionManager::GetConfig() const {
    if (!config)
        Log::Warning("config is not set.");
    return config;
}

bool SessionManager::IsRemoteABTestingEnabled() const {
    // Only the exact text "true" turns it on; a missing entry or "True" leaves it off.
    return PlayFabManager::instance().titleData.Get("EnableRemoteABTesting") == "true";
}

}  // namespace wendlow
