/*
 * Decides when the player's state is saved, sends it to the backend, reads it back at a login and
 * replaces it on a reset. SaveUser only queues; TickSaving turns due requests and the automatic
 * period into SaveUserImmediately, whose routine waits until no other save runs. SaveInProgress
 * then takes over callbacks and changed texts, CollectPayload copies the state, and Store packs
 * and sends it. Loading goes back through the backups when the state can't be read, and ends with
 * a new player if nothing is found. Saves need a finished login, except the forced first save of a
 * new player.
 */
#include <fmt/format.h>

#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "core/state/IEventUsers.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/state/UserReadOnlyModel.h"
#include "core/time/TimeManager.h"
#include "core/utilities/JsonUtil.h"
#include "core/utilities/PackedText.h"
#include "engine/base/Log.h"
#include "engine/reflection/ValueTypes.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"

namespace wendlow {

namespace {

using TextsByKey = std::map<std::string, std::string>;

// Periods are measured with this clock. It can't be compared with savedAt, which holds the
// server's time.
double GetRunningTime() {
    return Clock::Current().GetRealTime();
}

CloudScriptData WithKeys(const std::vector<std::string>& keys) {
    return {{"KeysRemoved", {JsonUtil::SerializeObject(keys)}}};
}

// A static inside a function exists from its first use, whatever order the features' own statics
// are set up in. SaveInProgress keeps pointers into this vector, and growth may move its elements,
// so no text may be added while a save runs.
std::vector<SessionManager::SavedText>& SavedTexts() {
    static std::vector<SessionManager::SavedText> texts;
    return texts;
}

}  // namespace

bool SessionManager::AddSavedText(const SavedText& text) {
    SavedTexts().push_back(text);
    return true;
}

// A save from its request to its end, however it ends: what it took up is put back, and who waits for it hears of it,
// also when a restart stops it half-way.
struct SessionManager::SaveInProgress {
    SaveInProgress(SessionManager& manager, SaveCallback callback) : session(manager) {
        if (callback)
            callbacks.push_back(std::move(callback));
    }
    // A copy would answer the same callbacks twice, and m_save points to this very object.
    SaveInProgress(const SaveInProgress&) = delete;
    // Covers each way out without an explicit End: an early co_return as well as a routine
    // destroyed while it waits.
    ~SaveInProgress() {
        if (!ended)
            End(false);
    }

    // Any save that ends also answers those who wait for a queued one.
    void Begin() {
        session.m_save = this;
        session.SetLastSaveTime();
        // Zero marks the queue as empty, so a SaveUser during this save starts a new row with its
        // own first time.
        session.lastSaveQueuedTime = 0;
        std::ranges::move(std::exchange(session.m_queuedCallbacks, {}), std::back_inserter(callbacks));
        // The flags are lowered at the start, not at the end. A text that changes while the save
        // runs raises its flag again and goes with the next one.
        for (const SavedText& text : SavedTexts())
            if (std::exchange(text.isDirty(), false))
                texts.push_back(&text);
    }
    void End(bool saved) {
        ended = true;
        // A save that was refused or stopped before Begin never owned m_save, and must not clear
        // it for another that is running.
        if (session.m_save == this)
            session.m_save = nullptr;
        // After a failure the flags go up again, so that the next save takes the same texts along.
        for (const SavedText* text : texts)
            if (!saved)
                text->isDirty() = true;
        // In the next frame, because this one may be in the middle of stopping everything.
        const auto tell = [session = Ref<SessionManager>(&session), callbacks = std::move(callbacks), saved] {
            if (session)
                for (const SaveCallback& callback : callbacks)
                    callback(saved);
        };
        Platform::Current().dispatcher.Post(tell);
    }

    SessionManager& session;
    std::vector<SaveCallback> callbacks;
    bool ended = false;
    std::vector<const SavedText*> texts;  // that it takes along
};

// Requests

void SessionManager::SaveUser(SaveCallback callback) {
    if (callback)
        m_queuedCallbacks.push_back(std::move(callback));
    const double now = GetRunningTime();
    // No request was waiting, so this one opens the row, and longestQueueSaveDelay counts from it.
    // Later requests move only lastSaveQueuedTime.
    if (lastSaveQueuedTime == 0)
        m_firstSaveQueuedTime = now;
    lastSaveQueuedTime = now;
}

void SessionManager::SaveUserImmediately(SaveCallback callback, bool forceSave) {
    StartRoutine(SaveUserImmediatelyInternal(std::move(callback), forceSave));
}

void SessionManager::TickSaving() {
    // Nothing is lost by leaving here: a queued request keeps its time and is found due at a later
    // tick.
    if (savingUser() || m_resuming.IsRunning())
        return;
    // Both remaining times are 0 when their kind of save is switched off or not queued, so only a
    // negative value means due.
    const bool isAutoSaveDue = GetTimeRemainingUntilAutoSave() < 0;
    // Noted even if the save is then refused, so the next automatic attempt comes a period later
    // and not at the next tick.
    if (isAutoSaveDue)
        lastAutoSaveTime = GetRunningTime();
    if (isAutoSaveDue || GetTimeRemainingUntilQueueSave() < 0)
        SaveUserImmediately(nullptr, false);
}

bool SessionManager::IsSaveQueued() const {
    return GetQueueSavePeriod() > 0 && lastSaveQueuedTime > 0;
}

// After a pause in the requests, or when the first has waited long enough: who plays without a pause is saved too.
double SessionManager::GetQueuedSaveTime() const {
    // Config is read below without a check. The caller asks IsSaveQueued first, which is false
    // without a configuration.
    const double period = GetQueueSavePeriod();
    // With a period of 5, a longest delay of 9 and the last save at 100, requests from 110 to 116
    // give min(121, 119), so the save is due at 119. The outer max keeps a period between saves
    // when the longest delay is shorter: with 2 instead of 9, a request at 101 would be due at 103
    // but waits until 105.
    return std::max(lastSaveTime + period,
                    std::min(lastSaveQueuedTime + period, m_firstSaveQueuedTime + config->longestQueueSaveDelay));
}

float SessionManager::GetAutoSavePeriod() const {
    return config ? config->autoSavePeriod : 0;
}

float SessionManager::GetQueueSavePeriod() const {
    return config ? config->queueSavePeriod : 0;
}

double SessionManager::GetTimeSinceLastSave() const {
    return lastSaveTime > 0 ? GetRunningTime() - lastSaveTime : 0;
}

double SessionManager::GetTimeRemainingUntilAutoSave() const {
    const float period = GetAutoSavePeriod();
    // Counts from the last automatic attempt or the last save of either kind, whichever is later.
    // With a period of 60, a save at 130 and the time now 150, 40 seconds remain.
    return period > 0 ? period + std::max(lastAutoSaveTime, lastSaveTime) - GetRunningTime() : 0;
}

double SessionManager::GetTimeRemainingUntilQueueSave() const {
    return IsSaveQueued() ? GetQueuedSaveTime() - GetRunningTime() : 0;
}

// The save

bool SessionManager::savingUser() const {
    // The backend's own flag is asked too, because two updates of the player's data must not
    // overlap even when one was sent outside a save.
    return m_save || PlayFabManager::instance().isUpdateUserDataRequestPending;
}

// A save that is only queued doesn't count, so this can end while a request still waits for its
// time.
Routine SessionManager::WaitForSaveComplete() {
    while (savingUser())
        co_await NextFrame();
}

bool SessionManager::CanSave(bool forceSave) const {
    // LoadUser saves a new player while Initialize is still running. That forced save is the one
    // exception to the rule that initialized must be set.
    const bool isNewPlayer = initializing && forceSave && loadContext == LoadContext::NewUser;
    if ((initialized || isNewPlayer) && (forceSave || GameManager::IsReady()))
        return true;
    Log::Warning("SessionManager has not been initialized yet.");
    return false;
}

void SessionManager::SetLastSaveTime() {
    TimeManager& time = TimeManager::instance();
    lastSaveTime = GetRunningTime();
    // If the server's time is 500 and the loaded state was saved at 520, the state is marked 521
    // while savedAt stays 500.
    savedAt = time.GetServerTime(false);
    // Later than the save that it follows, also when that comes from a device whose clock is ahead.
    time.SetGlobalSavedAtTime(std::max(savedAt, time.GetGlobalSavedAtTime() + 1));
    UserManager::instance().SetTimer(UnsavedData::SAVED_BY, UnsavedData::GetRunId(), GameMode::Default);
}

Routine SessionManager::SaveUserImmediatelyInternal(SaveCallback callback, bool forceSave) {
    // Lives in the routine's frame, so the callback is answered from here on even if the save is
    // refused.
    SaveInProgress save(*this, std::move(callback));
    if (!CanSave(forceSave))
        co_return;
    // A return finds out first whether this state is still the newest.
    co_await WaitUntil([this] { return !savingUser() && !m_resuming.IsRunning() && !m_isInterrupted; });
    // Looked up after the wait, since the user may have been replaced in the meantime.
    const UserModel* user = UserManager::instance().GetUser(GameMode::Default);
    if (!user) {
        Log::Warning("Cannot save user; user is null.");
        co_return;
    }
    // Must come before CollectPayload, which reads the list of texts and the savedAt that Begin
    // sets.
    save.Begin();
    Payload payload = CollectPayload(*user);
    const size_t written = payload.packed.size() + payload.plain.size();
    std::vector<std::string> removed = IEventUsers::current->TakeObsoleteKeys();
    // Removed keys share one request with the written texts. Were the limit 10 and 3 texts
    // written, at most 7 keys would go.
    removed.resize(std::min(removed.size(), PlayFabManager::UPDATE_USER_DATA_KEY_LIMIT - written));
    payload.removed = removed;
    ServiceError error;
    co_await Store(std::move(payload), error);
    if (error) {
        // Ended before the error is handled, so that callbacks, texts and the next save don't
        // depend on how long that takes.
        save.End(false);
        ScheduleLocalNotifications();
        co_await HandlePlayFabError(error);
        co_return;
    }
    // The unreadable text has just been stored under its own key, so later saves needn't carry it.
    m_unreadableUser.clear();
    m_unsavedData.OnSaved(TimeManager::instance().GetGlobalSavedAtTime());
    if (!removed.empty())
        PlayFabManager::instance().WritePlayerEvent("player_removed_keys", WithKeys(removed));
    // The old keys go only after the packed state is stored, or a failure in between could leave
    // the player with neither. The save still counts as running meanwhile, and it succeeds even if
    // the removal doesn't.
    if (removeLegacyKeys)
        co_await RemoveLegacyKeys();
    save.End(true);
    ScheduleLocalNotifications();
}

// The state of this moment. What changes from now on waits for the next save.
SessionManager::Payload SessionManager::CollectPayload(const UserModel& user) const {
    Payload payload;
    payload.packed[std::string(USER_KEY_V2)] = UserModel::Serialize(user);
    IEventUsers& events = *IEventUsers::current;
    if (const UserModel* eventUser = events.GetPlayed())
        payload.packed[events.GetPlayedKey()] = UserModel::Serialize(*eventUser);

    // Begin has already lowered the flags of the texts it took, so those are found through m_save.
    // Texts with a raised flag matter to KeepUnsavedData, which collects without starting a save.
    for (const SavedText& text : SavedTexts())
        if (text.isDirty() || (m_save && std::ranges::count(m_save->texts, &text) > 0))
            payload.plain[std::string(text.key)] = text.serialize();
    // A savedAt of 500 gives the key "user_v2_unreadable_500", so states set aside at different
    // times don't overwrite each other.
    if (!m_unreadableUser.empty())
        payload.plain[fmt::format("{}_unreadable_{}", USER_KEY_V2, savedAt)] = m_unreadableUser;
    std::erase_if(payload.plain, [](const auto& entry) { return entry.second.empty(); });
    // Insert leaves keys that are already there alone, so a text of this run wins over a recovered
    // one.
    const auto& recovered = m_unsavedData.GetRecoveredTexts();
    payload.plain.insert(recovered.begin(), recovered.end());
    return payload;
}

// Uses nothing of the manager, so it can run as a job in Store or directly in KeepUnsavedData. On
// equal keys the packed text replaces the plain one.
static TextsByKey PackAll(const TextsByKey& packed, TextsByKey plain) {
    for (const auto& [key, text] : packed)
        plain[key] = PackedText::Pack(text);
    return plain;
}

// `error` stays empty when all is safely stored.
Routine SessionManager::Store(Payload payload, ServiceError& error) {
    const Answer<Outcome<TextsByKey>> packed;
    // The job owns its texts and never touches the user, so the game may go on changing the state
    // while they are packed.
    Platform::Current().dispatcher.Run<TextsByKey>(
        "pack", this,
        [texts = std::move(payload.packed), plain = std::move(payload.plain)]() -> Outcome<TextsByKey> {
            return PackAll(texts, plain);
        },
        packed.Callback());
    const Outcome<TextsByKey>& data = co_await packed;
    // A failure to pack leaves through the same error as a failure to send, and nothing has been
    // sent then.
    if (!data) {
        error = data.Error();
        co_return;
    }
    PlayFabManager& backend = PlayFabManager::instance();
    const Answer<Outcome<Done>> stored;
    backend.StartRoutine(backend.UpdateUserData(*data, payload.removed, stored.Callback()));
    error = (co_await stored).Error();
}

// The oldest form of the state had one key for each of its fields.
static std::vector<std::string> GetLegacyKeys(const UserDataRecords& records) {
    std::vector<std::string> keys;
    // A record counts as old when its key equals the name of a field of UserModel. Adding or
    // renaming a field there therefore changes which records are read as the old form and later
    // removed.
    for (const Field& field : Type::Of<UserModel>().GetFields()) {
        if (records.contains(field.GetName()))
            keys.emplace_back(field.GetName());
    }
    return keys;
}

Routine SessionManager::RemoveLegacyKeys() {
    // Lowered first, so each load leads to one attempt. Keys that remain after a failure are found
    // again by a later load.
    removeLegacyKeys = false;
    PlayFabManager& backend = PlayFabManager::instance();
    std::vector<std::string> keys = GetLegacyKeys(backend.userData);
    if (keys.empty())
        co_return;
    // Keys beyond the limit of one request stay behind for a later load as well.
    keys.resize(std::min(keys.size(), PlayFabManager::UPDATE_USER_DATA_KEY_LIMIT));
    const Answer<Outcome<Done>> removed;
    backend.StartRoutine(backend.UpdateUserData({}, keys, removed.Callback()));
    if (co_await removed)
        backend.WritePlayerEvent("player_migrated_to_single_key", WithKeys(keys));
}

// What a restart would lose, kept on the device until the next login

void SessionManager::KeepUnsavedData() {
    const UserModel* user = UserManager::instance().GetUser(GameMode::Default);
    if (!initialized || !user)
        return;
    Payload payload = CollectPayload(*user);
    // Packed right here and not through the dispatcher, so the texts are handed over before this
    // returns and a restart can follow at once.
    m_unsavedData.Keep(PackAll(payload.packed, std::move(payload.plain)));
}

// Loading

static std::string ReadRecord(std::string_view key) {
    const UserDataRecords& records = PlayFabManager::instance().userData;
    const auto record = records.find(key);
    // A missing record and an empty one look the same to the callers.
    return record == records.end() ? std::string() : record->second.value;
}

std::unique_ptr<UserModel> SessionManager::ReadPackedUser(const std::string& packed) {
    try {
        return UserModel::Deserialize(PackedText::Unpack(packed));
    } catch (const PackedTextError& error) {
        Log::Error(fmt::format("USER_KEY_V2 Deserialization Error:{}", error.what()));
        return nullptr;
    }
}

std::unique_ptr<UserModel> SessionManager::ReadStoredUser() {
    const std::string packed = ReadRecord(USER_KEY_V2);
    // No packed text is no damage, so the older forms are tried. When a packed text exists but
    // can't be read, they are passed over here, because they would hide newer progress that a
    // backup may still have.
    if (packed.empty())
        return ReadOlderUser();
    std::unique_ptr<UserModel> user = ReadPackedUser(packed);
    if (user) {
        removeLegacyKeys = !GetLegacyKeys(PlayFabManager::instance().userData).empty();
    } else {
        // Kept as it came, so that a save can store it beside the new state. The null result sends
        // FindStoredUser on to the backup.
        m_unreadableUser = packed;
        m_damagedDataFound = true;
    }
    return user;
}

// From before the state was packed.
std::unique_ptr<UserModel> SessionManager::ReadOlderUser() {
    const UserDataRecords& records = PlayFabManager::instance().userData;
    const bool hasLegacyKeys = !GetLegacyKeys(records).empty();
    // The single older key comes before the separate fields. A state built from the fields doesn't
    // ask for their removal yet; that waits until a load finds a packed state beside them.
    std::unique_ptr<UserModel> user = UserModel::Deserialize(ReadRecord(USER_KEY));
    if (user)
        removeLegacyKeys = hasLegacyKeys;
    else if (hasLegacyKeys)
        user = UserModel::UnPack(records);
    return user;
}

// Goes back from backup to backup as long as the player's state can't be read. An older form of it, which a migrated
// player may still have, comes last: it knows nothing of what was played since. `user` stays null when there is
// nothing.
Routine SessionManager::FindStoredUser(std::unique_ptr<UserModel>& user) {
    PlayFabManager& backend = PlayFabManager::instance();
    m_damagedDataFound = false;
    while (true) {
        // The exchange stands on the left so that it runs on each turn. On the right it would be
        // skipped once damage is known, and dataRestored would stay raised.
        m_damagedDataFound = std::exchange(backend.dataRestored, false) || m_damagedDataFound;
        m_unsavedData.Recover();
        user = ReadStoredUser();
        // An account that was only just created has no earlier state to restore, so the search
        // ends with null.
        if (user || backend.newlyCreated)
            break;
        const Answer<Outcome<Done>> restored;
        backend.StartRoutine(backend.RestoreUserData(restored.Callback()));
        const ServiceError error = (co_await restored).Error();
        // There is no backup left to go back to, so the older form gets its turn and the search
        // ends whether or not it is found.
        if (error.code == static_cast<int>(PlayFabErrorCode::ProfileDoesNotExist)) {
            user = ReadOlderUser();
            break;
        }
        if (error)  // the backup is still there, and a new village would be saved over it
            co_await HandlePlayFabError(error);
        // What can't be read stays in the file that was set aside.
        m_unreadableUser.clear();
    }
}

Routine SessionManager::LoadUser(bool sendRequest) {
    if (!initialized && !initializing) {
        Log::Warning("SessionManager has not been initialized yet.");
        co_return;
    }
    PlayFabManager& backend = PlayFabManager::instance();
    if (sendRequest) {
        const Answer<Outcome<Done>> received;
        backend.StartRoutine(backend.GetUserData(received.Callback()));
        if (const Outcome<Done>& outcome = co_await received; !outcome)
            co_await HandlePlayFabError(outcome.Error());
    }
    std::unique_ptr<UserModel> user;
    co_await FindStoredUser(user);
    // Called before a default user can take the empty place, so null tells it that no stored state
    // was found.
    m_unsavedData.OnLoaded(user.get());
    loadContext = LoadContext::PlayFab;
    if (!user) {
        user = GetDefaultUser(GameMode::Default);
        if (!user)  // else a village would begin with nothing in it
            co_await DisplayRestartAlert("DamagedView");
        loadContext = LoadContext::NewUser;
        // For a new account an empty state is normal. The event marks an existing account that has
        // to begin anew.
        if (!backend.newlyCreated)
            backend.WritePlayerEvent("player_loaded_new_user_data");
    }
    if (initializing)
        ShowLoadingStep("LoadData_" + std::string(EnumName(loadContext)));
    // Filled before the user is moved into UserManager, because the pointer is empty afterwards.
    CloudScriptData body;
    if (user)
        body["resources"] = {JsonUtil::SerializeObject(user->resources)};
    UserManager::instance().SetUser(std::move(user));
    if (!backend.userReadOnlyData.empty())
        UserManager::instance().SetUserReadOnly(UserReadOnlyModel::UnPack(backend.userReadOnlyData));
    backend.WritePlayerEvent("player_loaded_user_data", std::move(body));
    // The handler disconnects itself on its first call, so the reminders are scheduled once for
    // each load and not at every later change of language.
    m_localizationConnection = LocalizationManager::OnLocalizationUpdated.Subscribe([this] {
        m_localizationConnection.Disconnect();
        ScheduleLocalNotifications();
    });
    // A new player who stands in for an unreadable one is first saved when there is something to keep.
    if (loadContext == LoadContext::NewUser && m_unreadableUser.empty())
        co_await SaveUserImmediatelyInternal(nullptr, true);
    co_await NextFrame();
}

// Players

std::unique_ptr<UserModel> SessionManager::GetDefaultUser(GameMode gameMode) const {
    // The default mode asks for the general file by name, because the session's own configuration
    // may be that of an event being played.
    return CreateUser(gameMode == GameMode::Default ? ConfigManager::instance().GetConfig<SessionConfig>("config")
                                                    : GetConfig());
}

std::unique_ptr<UserModel> SessionManager::CreateUser(const SessionConfig* configuration) {
    // The player gets a copy, since the configuration's user serves as the pattern for later
    // players too. Without a pattern the result is null.
    std::unique_ptr<UserModel> user =
        configuration && configuration->defaultUser ? configuration->defaultUser->Clone() : nullptr;
    if (user) {
        const int64_t now = Now();
        // Replaces all timers of the pattern, so nothing it held there reaches the new player.
        user->timers = {{"createdAt", now}, {"lastIdle", now}};
    }
    return user;
}

// An event may save at other times. Who has a village plays on without the file.
const SessionConfig* SessionManager::LoadConfig() {
    // Static because callers keep the pointer. It has no default user, so CreateUser returns null
    // for it.
    static const SessionConfig USUAL;
    const SessionConfig* config = IEventUsers::current->GetPlayedConfig();
    if (!config)
        config = ConfigManager::instance().GetConfig<SessionConfig>("config");
    return config ? config : &USUAL;
}

// Reset

void SessionManager::ResetUser() {
    if (resettingUser) {
        Log::Warning("User reset already in progress");
        return;
    }
    // Stays set until the save at the end has answered, so a second reset can't start in between.
    resettingUser = true;
    StartRoutine(ResetUserSteps());
}

Routine SessionManager::ResetUserSteps() {
    RoutineHandle preparation = GameManager::instance().StartRoutine(GameManager::instance().PreRestart());
    co_await preparation;
    TimeManager::instance().SetTimeTravelDuration(0);
    UserManager::instance().SetUser(GetDefaultUser(GameMode::Default));
    userResetEvent.Raise();
    PlayerPrefsManager::instance().SetMuteMusic(false);
    PlayerPrefsManager::instance().SetMuteEffects(false);
    // The restart waits for this save, or the next login would load the old player again. It is
    // forced because GameManager need not be ready after PreRestart. If it fails, the flag is
    // lowered without a restart, and the reset can be asked for again.
    SaveUserImmediately(
        [this](bool saved) {
            resettingUser = false;
            if (saved)
                GameManager::instance().HardRestart(false);
        },
        true);
}

}  // namespace wendlow
