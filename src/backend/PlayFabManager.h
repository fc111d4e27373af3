#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "backend/CloudScriptParserHelper.h"
#include "core/managers/BaseManager.h"
#include "platform/backend/BackendClient.h"

namespace wendlow {

class BasePlayFabRequest;
class IPlayFabCloudScriptRequest;
class PlayFabConfig;
template <class T1, class T2, class T3>
class BasePlayFabAPIRequest;

// How the account was reached: not at all, by the device's id, or by the publisher's account.
enum class PlayFabAuthContext { None, CustomId, Halvesta };
WENDLOW_DESCRIBE_ENUM(PlayFabAuthContext, None, CustomId, Halvesta)

// The game's one road to its backend. Every operation is a routine to be run on this manager: wait for its end, then
// read the operation's error and result here. A second call of an operation under way logs an error and sends nothing.
class PlayFabManager : public BaseManager<PlayFabManager> {
public:
    using AuthContext = PlayFabAuthContext;
    using ErrorCallback = std::function<void(const ServiceError&)>;

    static constexpr std::string_view PLAYER_FIRST_LOGIN_TIMESTAMP = "playerFirstLoginTimestamp";
    static constexpr std::string_view PLAYER_HAS_SENT_D7_ADJUST_EVENT = "playerHasSentD7AdjustEvent";
    static constexpr size_t UPDATE_USER_DATA_KEY_LIMIT = 10;

    const PlayFabConfig* config = nullptr;
    std::string titleId;
    bool enableInEditor = false;

    AuthContext authContext = AuthContext::None;
    std::string customId;
    std::string playFabId;
    std::string playerEntityKey;
    std::string playerEntityType;
    bool newlyCreated = false;
    bool isHalvestaLoginRequestPending = false;
    bool isCustomLoginRequestPending = false;
    bool halvLoginAttemptSuccessful = false;
    bool customLoginAttemptSuccessful = false;
    bool isExistingAnonUserDetected = false;
    int loginAttempt = 0;
    ServiceError loginError;
    AccountInfo accountInfo;
    // The backend found its stored data damaged at the login, and what it gave may be older than the player knows.
    bool dataRestored = false;

    bool isLinkCustomIdRequestPending = false;
    int linkCustomIdAttempt = 0;
    ServiceError linkCustomIdError;
    bool isLinkHalvestaRequestPending = false;
    int linkHalvestaAttempt = 0;
    ServiceError linkHalvestaError;
    bool isUnlinkCustomIdRequestPending = false;
    int unlinkCustomIdAttempt = 0;
    ServiceError unlinkCustomIdError;
    bool isUnlinkHalvestaRequestPending = false;
    int unlinkHalvestaAttempt = 0;
    ServiceError unlinkHalvestaError;

    bool isGetTitleDataRequestPending = false;
    int getTitleDataAttempt = 0;
    ServiceError getTitleDataError;
    TitleData titleData;
    bool isGetServerTimeRequestPending = false;
    int getServerTimeAttempt = 0;
    ServiceError getServerTimeError;
    int32_t serverTime = 0;  // seconds since 1970; 0 when none has been received
    bool isGetUserDataRequestPending = false;
    int getUserDataAttempt = 0;
    ServiceError getUserDataError;
    UserDataRecords userData;
    UserDataRecords userReadOnlyData;
    bool isUpdateUserDataRequestPending = false;
    int updateUserDataAttempt = 0;
    ServiceError updateUserDataError;
    uint32_t dataVersion = 0;
    bool isUpdateUserTitleDisplayNameRequestPending = false;
    int updateUserTitleDisplayNameAttempt = 0;
    ServiceError updateUserTitleDisplayNameError;
    ServiceError writePlayerEventError;

    Routine PreInitialize();
    Routine Initialize();
    void Reset();
    bool IsEnabled() const { return true; }
    bool IsClientLoggedIn() const;

    int GetMaxAttempts() const;
    float GetRetryAttemptWaitPeriod(int attempt) const;
    bool IsErrorRetryable(const ServiceError& error) const;
    static void LogError(const ServiceError& error, std::string_view apiName, int attempt,
                         const OrderedMap<std::string, std::string>& extraFields = {});

    // Outcome: customLoginAttemptSuccessful or halvLoginAttemptSuccessful, and loginError.
    Routine LoginWithCustomId(std::string id, bool createAccount);
    Routine LoginWithHalvesta(std::string halvestaId, std::string authTicket, bool createAccount);
    // Exactly one of the callbacks runs, unless a link of the kind is already under way.
    Routine LinkCustomId(std::string id, std::function<void()> onSuccess, ErrorCallback onError);
    Routine LinkHalvesta(std::string halvestaId, std::string authTicket, std::function<void()> onSuccess,
                         ErrorCallback onError);
    Routine UnlinkCustomId(std::string id);
    Routine UnlinkHalvesta();

    // With title data or user data at hand, from the login for instance, these end at once, and the answer replaces it
    // when it comes.
    Routine GetTitleData();
    Routine GetUserData();
    // At most UPDATE_USER_DATA_KEY_LIMIT keys written and removed together.
    Routine UpdateUserData(std::map<std::string, std::string> data, std::vector<std::string> keysToRemove);
    Routine GetServerTime();
    // The callback gets the name as it was stored.
    Routine UpdateUserTitleDisplayName(std::string name, std::function<void(const std::string&)> onResult);
    // Sent and forgotten.
    void WritePlayerEvent(std::string_view eventName, CloudScriptData body = {});

    // One call of a server function, without a retry. `onResult` gets the object that it gave back, or null; a function
    // that failed adds "error", and "logs" unless the error came from a backend call of its own.
    using ResultCallback = std::function<void(CloudScriptData*)>;
    void ExecuteCloudScript(std::string functionName, const CloudScriptData* parameters, ResultCallback onResult,
                            ErrorCallback onError);

    // Run a request through its attempts. `origin` names the operation in the log.
    Routine SendPlayFabCloudScriptRequest(std::shared_ptr<IPlayFabCloudScriptRequest> request, std::string origin);
    template <class T1, class T2, class T3>
    Routine SendPlayFabAPIRequest(std::shared_ptr<BasePlayFabAPIRequest<T1, T2, T3>> request, std::string origin,
                                  std::function<void(const T1*, BackendClient::Answer<T2>)> operation);

private:
    // What the routine of an operation and its answer share.
    struct Slots {
        bool* pending;
        int* attempt;
        ServiceError* error;
    };
    struct Operation {
        Slots slots;
        std::string apiName;  // in the log; empty for no log
        // Sends one attempt, whose answer sets `answered`.
        std::function<void(std::shared_ptr<bool> answered)> send;
        // Ends an attempt before its answer.
        std::function<bool()> isSatisfied;
    };
    Routine RunAttempts(Operation operation);
    Routine RunLink(Operation operation, std::function<void()> onSuccess, ErrorCallback onError);
    template <class T>
    BackendClient::Answer<T> Expect(const Slots& slots, std::string apiName, std::shared_ptr<bool> answered,
                                    std::function<void(T&)> onResult);
    bool CanSend(bool isPending, std::string_view pendingMessage) const;
    bool WarnUnlessInitialized() const;

    Routine RunLogin(AuthContext context, std::string id, std::string authTicket, bool createAccount);
    void OnLoginResult(AuthContext context, LoginAnswer& answer);
    void OnLoginError(AuthContext context, const ServiceError& error);
    void OnGetServerTimeResult(const CloudScriptData* data);
    void RecordRetention();

    Routine RunRequest(std::shared_ptr<BasePlayFabRequest> request, std::string origin, std::function<void()> send);
    static void OnFunctionAnswer(const std::string& functionName, const FunctionAnswer& answer,
                                 const ResultCallback& onResult);

    // Owns the calls under way, so that none answers after a reset.
    std::unique_ptr<Object> m_session = std::make_unique<Object>();
};

}  // namespace wendlow
