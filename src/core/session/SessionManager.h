#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "backend/CloudScriptParserHelper.h"
#include "core/GameMode.h"
#include "core/logging/LogManager.h"
#include "core/managers/BaseManager.h"
#include "core/session/UnsavedData.h"
#include "engine/base/Event.h"
#include "engine/reflection/Describe.h"
#include "platform/backend/BackendClient.h"

namespace wendlow {

class IPrerequisite;
class SessionConfig;
class UserModel;

// Where the player's state came from.
enum class LoadContext { None, LocalStorage, NewUser, PlayFab, PlayFabFromLocalStorage };
WENDLOW_DESCRIBE_ENUM(LoadContext, None, LocalStorage, NewUser, PlayFab, PlayFabFromLocalStorage)

// One run of the player's state, from the login to the next restart: signs the player in, loads and keeps the state,
// saves it, and stops the game when the backend fails.
class SessionManager : public BaseManager<SessionManager> {
public:
    // Hears whether the state has been saved; always called, unless the whole scene ends first.
    using SaveCallback = std::function<void(bool saved)>;
    using AlertReplacements = OrderedMap<std::string, std::string>;

    static constexpr std::string_view USER_KEY_V2 = "user_v2";
    static constexpr std::string_view USER_KEY = "user";

    static inline Event<> userLoadedEvent;  // at a login, before the game goes on
    static inline Event<> userResetEvent;   // the player begins anew
    static inline Event<> remindersDueEvent;
    static inline Event<> leavingEvent;  // what is still on its way to the player arrives, before anybody looks
    static inline Event<> pausedEvent;   // the device takes the game away, and it is about to be saved
    static inline Event<> resumedEvent;  // and gives it back; the server's time is up to date

    static void TellOfPause() {
        leavingEvent.Raise();
        pausedEvent.Raise();
    }

    // A text that lies beside the player's state, under a key of its own. A save takes it along when it has changed.
    struct SavedText {
        std::string_view key;
        bool& (*isDirty)();
        std::string (*serialize)();
    };
    // Features add theirs in their .cpp files:
    //     static const bool s_text = SessionManager::AddSavedText({"news", &IsDirty, &Serialize});
    static bool AddSavedText(const SavedText& text);

    static inline std::string fcmToken;  // of push messages; empty until one is given
    // Random, the same for the life of the process.
    static const std::string& sessionId();

    bool initializing = false;
    const SessionConfig* config = nullptr;
    OrderedMap<std::string, int> sessionCounters;
    double lastSaveTime = 0;
    double lastAutoSaveTime = 0;
    double lastSaveQueuedTime = 0;
    double lastTitleDataPollTime = 0;
    int64_t savedAt = 0;
    bool removeLegacyKeys = false;
    LoadContext loadContext = LoadContext::None;
    bool resettingUser = false;

    void OnCreated() override;
    void OnTick(float deltaTime) override;

    // Start and login
    Routine PreInitialize();
    Routine Initialize();
    Routine Reset();
    const SessionConfig* GetConfig() const;
    int GetSessionCounter(std::string_view name) const;
    int SetSessionCounter(std::string_view name, int value);
    void IncrementSessionCounter(std::string_view name);
    std::string GetGuid(bool createIfEmpty);
    void SetGuid(const std::string& guid);
    void UpdateDisplayName();
    bool IsRemoteABTestingEnabled() const;
    const std::vector<std::shared_ptr<IPrerequisite>>* GetDLCGatePrerequisites() const;
    bool ShouldSendDLCGateLogs() const;
    void RecordFirstSessionWithFullDLC(std::string_view origin);
    // To the remote log, if that is wanted.
    void LogDLCGateMessage(const std::string& state) const;

    // Saving and loading
    // Soon, once for many calls.
    void SaveUser(SaveCallback callback = nullptr);
    // Now, or as soon as the save under way has ended.
    void SaveUserImmediately(SaveCallback callback, bool forceSave);
    Routine SaveUserImmediatelyInternal(SaveCallback callback, bool forceSave);
    bool savingUser() const;
    Routine WaitForSaveComplete();
    Routine LoadUser(bool sendRequest);
    // Null for a text that holds no state.
    static std::unique_ptr<UserModel> ReadPackedUser(const std::string& packed);
    // A new player of the mode.
    std::unique_ptr<UserModel> GetDefaultUser(GameMode gameMode = GameMode::None) const;
    // As the configuration says; null when it says nothing.
    static std::unique_ptr<UserModel> CreateUser(const SessionConfig* configuration);
    void ResetUser();
    float GetAutoSavePeriod() const;
    float GetQueueSavePeriod() const;
    double GetTimeSinceLastSave() const;
    double GetTimeRemainingUntilAutoSave() const;
    double GetTimeRemainingUntilQueueSave() const;

    // After every save: the device's reminders follow from the player's state.
    void ScheduleLocalNotifications() { remindersDueEvent.Raise(); }

    // Alerts, title data and pauses
    void RestartSession(bool forceHardRestart, bool forceDLCUpdate);
    Routine HandlePlayFabError(ServiceError error);
    Routine DisplayRestartAlert(std::string key, AlertReplacements replacements = {});
    Routine RefreshTitleData(bool sendRequest);
    Routine RefreshServerTime();

private:
    struct SaveInProgress;
    // What a save sends: texts to be packed on the way, texts as they are, and the keys that go.
    struct Payload {
        std::map<std::string, std::string> packed;
        std::map<std::string, std::string> plain;
        std::vector<std::string> removed;
    };

    Routine LogIn(std::string& movingId);
    Routine LogInWithPublisher(std::string movingId, ServiceError& error);
    void LinkGuest();
    Routine LinkPublisher();
    Routine LinkNewDeviceId();
    Routine RecordMigration(std::string deviceId);
    void WriteStartedEvent();
    void StoreLastKnownAuth();
    void LogSessionChangeInAuthContext();
    void OnHalvestaGameAuthChanged();

    static void ShowLoadingStep(const std::string& key);
    static const SessionConfig* LoadConfig();
    void TickSaving();
    bool IsSaveQueued() const;
    double GetQueuedSaveTime() const;
    bool CanSave(bool forceSave) const;
    void SetLastSaveTime();
    Payload CollectPayload(const UserModel& user) const;
    Routine Store(Payload payload, ServiceError& error);
    Routine RemoveLegacyKeys();
    std::unique_ptr<UserModel> ReadStoredUser();
    std::unique_ptr<UserModel> ReadOlderUser();
    Routine FindStoredUser(std::unique_ptr<UserModel>& user);
    void KeepUnsavedData();
    Routine ResetUserSteps();
    void TellAboutDamagedData();

    void TellOfInterruption();
    void EndSession();
    void ShowRestartDialog(const std::string& key);
    void TellAboutFullDisk();
    Routine CheckAppUpdate();
    Routine DisplayAppUpdateAlert(std::string version, std::string url);
    void OnApplicationPause(bool paused);
    Routine Pause(std::shared_ptr<const void> awake);
    Routine Resume();
    void OnApplicationQuit();
    Routine Quit(std::shared_ptr<const void> awake);
    Routine SaveBeforeLeaving();

    std::vector<SaveCallback> m_queuedCallbacks;
    SaveInProgress* m_save = nullptr;  // the one under way
    double m_firstSaveQueuedTime = 0;  // of those that no save has served yet
    // What the backend held as the player's state and nobody could read. It goes back under a key of its own.
    std::string m_unreadableUser;
    bool m_damagedDataFound = false;
    UnsavedData m_unsavedData;
    RoutineHandle m_resuming;
    bool m_isInterrupted = false;
    double m_pausedAt = 0;  // by the device's clock
    double m_nextFullDiskAlert = 0;
    static inline int s_expiredLogins = 0;  // in a row
    Connection m_authConnection;
    Connection m_localizationConnection;
};

}  // namespace wendlow
