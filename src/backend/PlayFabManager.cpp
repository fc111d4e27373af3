#include "backend/PlayFabManager.h"

#include <fmt/format.h>

#include "backend/CrashlyticsManager.h"
#include "backend/PlayFabConfig.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/requests/PlayFabRequest.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/logging/LogManager.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_REGISTER(PlayFabConfig)
WENDLOW_REGISTER(PlayFabErrorCode)
WENDLOW_REGISTER(PlayFabAuthContext)

namespace {

constexpr int32_t RETENTION_PERIOD = 604800;  // seven days in seconds

BackendClient& Client() {
    return *Platform::Current().backend;
}

}  // namespace

Routine PlayFabManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<PlayFabConfig>("config");
    co_await NextFrame();
}

Routine PlayFabManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    const JsonNode environment = EnvironmentManager::instance().GetConfigValue("playfab");
    if (!environment)
        Log::Error("Failed to load playfab environment config.");
    titleId = environment["titleId"].AsText();
    enableInEditor = environment["enableInEditor"].AsBool();
    Client().SetTitleId(titleId);
    isExistingAnonUserDetected = false;
    co_await NextFrame();
}

void PlayFabManager::Reset() {
    StopAllRoutines();
    m_session = std::make_unique<Object>();
    initialized = false;

    authContext = AuthContext::None;
    customId = playFabId = playerEntityKey = playerEntityType = {};
    newlyCreated = isExistingAnonUserDetected = dataRestored = false;
    halvLoginAttemptSuccessful = customLoginAttemptSuccessful = false;
    accountInfo = {};
    titleData = {};
    userData = userReadOnlyData = {};
    serverTime = 0;
    dataVersion = 0;

    for (bool* pending :
         {&isHalvestaLoginRequestPending, &isCustomLoginRequestPending, &isLinkCustomIdRequestPending,
          &isLinkHalvestaRequestPending, &isUnlinkCustomIdRequestPending, &isUnlinkHalvestaRequestPending,
          &isGetTitleDataRequestPending, &isGetServerTimeRequestPending, &isGetUserDataRequestPending,
          &isUpdateUserDataRequestPending, &isUpdateUserTitleDisplayNameRequestPending})
        *pending = false;
    for (int* attempt : {&loginAttempt, &linkCustomIdAttempt, &linkHalvestaAttempt, &unlinkCustomIdAttempt,
                         &unlinkHalvestaAttempt, &getTitleDataAttempt, &getServerTimeAttempt, &getUserDataAttempt,
                         &updateUserDataAttempt, &updateUserTitleDisplayNameAttempt})
        *attempt = 0;
    for (ServiceError* error : {&loginError, &linkCustomIdError, &linkHalvestaError, &unlinkCustomIdError,
                                &unlinkHalvestaError, &getTitleDataError, &getServerTimeError, &getUserDataError,
                                &updateUserDataError, &updateUserTitleDisplayNameError, &writePlayerEventError})
        *error = {};
}

bool PlayFabManager::IsClientLoggedIn() const {
    return initialized && Client().IsLoggedIn();
}

int PlayFabManager::GetMaxAttempts() const {
    return config ? config->maxAttempts : 0;
}

float PlayFabManager::GetRetryAttemptWaitPeriod(int attempt) const {
    if (!config || config->retryAttemptWaitPeriods.empty())
        return 0;
    const int last = static_cast<int>(config->retryAttemptWaitPeriods.size()) - 1;
    return config->retryAttemptWaitPeriods[static_cast<size_t>(std::clamp(attempt - 2, 0, last))];
}

bool PlayFabManager::IsErrorRetryable(const ServiceError& error) const {
    return config && std::ranges::count(config->retryableErrorCodes, static_cast<PlayFabErrorCode>(error.code)) > 0;
}

void PlayFabManager::LogError(const ServiceError& error, std::string_view apiName, int attempt,
                              const OrderedMap<std::string, std::string>& extraFields) {
    Log::Warning(fmt::format("PlayFabError Code:{} Name:{} Message:{} HttpCode:{} HttpStatus:{} Attempt:{}", error.code,
                             error.name, error.message, error.httpCode, error.httpStatus, attempt));
    OrderedMap<std::string, std::string> fields{{"API", std::string(apiName)},
                                                {"Attempt", std::to_string(attempt)},
                                                {"ErrorCode", std::to_string(error.code)},
                                                {"ErrorName", error.name},
                                                {"ErrorMessage", error.message},
                                                {"HttpCode", std::to_string(error.httpCode)},
                                                {"HttpStatus", error.httpStatus}};
    for (const auto& [key, value] : extraFields) {
        if (!fields.try_emplace(key, value).second)
            Log::Warning("Log field already exists " + key);
    }
    LogManager::instance().SendLog("PlayFabError", LogManager::GetCallStack(), LogKind::Error, fields);
}

// Operations

bool PlayFabManager::WarnUnlessInitialized() const {
    if (!initialized)
        Log::Warning("PlayFabManager is not initialized yet.");
    return initialized;
}

bool PlayFabManager::CanSend(bool isPending, std::string_view pendingMessage) const {
    if (!WarnUnlessInitialized())
        return false;
    if (isPending)
        Log::Error(pendingMessage);
    return !isPending;
}

Routine PlayFabManager::RunAttempts(Operation operation) {
    const Slots& slots = operation.slots;
    *slots.attempt = 0;
    do {
        ++*slots.attempt;
        *slots.error = {};
        *slots.pending = true;
        if (*slots.attempt > 1)
            co_await WaitSeconds(GetRetryAttemptWaitPeriod(*slots.attempt));
        const auto answered = std::make_shared<bool>(false);
        operation.send(answered);
        const auto isDone = [&operation, answered] {
            return *answered || (operation.isSatisfied && operation.isSatisfied());
        };
        co_await WaitUntil(isDone);
    } while (*slots.error && *slots.attempt < GetMaxAttempts() && IsErrorRetryable(*slots.error));
    *slots.pending = false;
}

template <class T>
BackendClient::Answer<T> PlayFabManager::Expect(const Slots& slots, std::string apiName, std::shared_ptr<bool> answered,
                                                std::function<void(T&)> onResult) {
    return [slots, apiName = std::move(apiName), answered = std::move(answered),
            onResult = std::move(onResult)](Outcome<T> outcome) {
        if (outcome) {
            if (onResult)
                onResult(*outcome);
        } else {
            if (!apiName.empty())
                LogError(outcome.Error(), apiName, *slots.attempt);
            *slots.error = outcome.Error();
        }
        *answered = true;
    };
}

// Login and linking

Routine PlayFabManager::LoginWithCustomId(std::string id, bool createAccount) {
    Log::Info("LoginWithCustomId");
    if (!CanSend(isCustomLoginRequestPending, "Login request is already pending."))
        return {};
    customId = id;
    return RunLogin(AuthContext::CustomId, std::move(id), {}, createAccount);
}

Routine PlayFabManager::LoginWithHalvesta(std::string halvestaId, std::string authTicket, bool createAccount) {
    Log::Info("LoginWithHalvesta " + halvestaId);
    if (!CanSend(isHalvestaLoginRequestPending, "Login request is already pending."))
        return {};
    isExistingAnonUserDetected = !createAccount;
    return RunLogin(AuthContext::Halvesta, std::move(halvestaId), std::move(authTicket), createAccount);
}

Routine PlayFabManager::RunLogin(AuthContext context, std::string id, std::string authTicket, bool createAccount) {
    const bool byDevice = context == AuthContext::CustomId;
    Operation operation{
        {byDevice ? &isCustomLoginRequestPending : &isHalvestaLoginRequestPending, &loginAttempt, &loginError}};
    operation.send = [=, this](const std::shared_ptr<bool>& answered) {
        const auto answer = [=, this](Outcome<LoginAnswer> outcome) {
            if (outcome)
                OnLoginResult(context, *outcome);
            else
                OnLoginError(context, outcome.Error());
            *answered = true;
        };
        if (byDevice)
            Client().LoginWithCustomId(id, createAccount, m_session.get(), answer);
        else
            Client().LoginWithHalvesta(id, authTicket, createAccount, m_session.get(), answer);
    };
    return RunAttempts(std::move(operation));
}

void PlayFabManager::OnLoginResult(AuthContext context, LoginAnswer& answer) {
    authContext = context;
    Log::Info("LoggedIn " + answer.playerId);
    playFabId = answer.playerId;
    playerEntityKey = answer.entityId;
    playerEntityType = answer.entityType;
    newlyCreated = answer.newlyCreated;
    accountInfo = answer.account;
    titleData = std::move(answer.titleData);
    dataRestored = dataRestored || answer.restored;
    const bool keepsAnonymousData = isExistingAnonUserDetected && answer.userData.empty() && !userData.empty();
    if (!keepsAnonymousData)
        userData = std::move(answer.userData);
    userReadOnlyData = std::move(answer.readOnlyData);
    dataVersion = answer.dataVersion;
    CrashlyticsManager::instance().SetUserIdentifier(playFabId);
    CrashlyticsManager::instance().SetKeyValue("playFabId", playFabId);
    isExistingAnonUserDetected = false;
    if (keepsAnonymousData)
        WritePlayerEvent("player_converted_anon_data");

    const bool byDevice = context == AuthContext::CustomId;
    (byDevice ? customLoginAttemptSuccessful : halvLoginAttemptSuccessful) = true;
    LogManager::instance().AddBreadcrumb(byDevice ? "CustomLoginSuccess" : "HalvestaLoginSuccess");
}

void PlayFabManager::OnLoginError(AuthContext context, const ServiceError& error) {
    LogError(error, "Login", loginAttempt);
    loginError = error;
    const bool byDevice = context == AuthContext::CustomId;
    (byDevice ? customLoginAttemptSuccessful : halvLoginAttemptSuccessful) = false;
    LogManager::instance().AddBreadcrumb((byDevice ? "CustomLoginFailure: " : "HalvestaLoginFailure: ") +
                                         error.message);
}

Routine PlayFabManager::RunLink(Operation operation, std::function<void()> onSuccess, ErrorCallback onError) {
    const ServiceError& error = *operation.slots.error;
    co_await RunAttempts(std::move(operation));
    if (error && onError)
        onError(error);
    else if (!error && onSuccess)
        onSuccess();
}

Routine PlayFabManager::LinkCustomId(std::string id, std::function<void()> onSuccess, ErrorCallback onError) {
    if (!CanSend(isLinkCustomIdRequestPending, "LinkCustomId request is already pending."))
        return {};
    Operation operation{{&isLinkCustomIdRequestPending, &linkCustomIdAttempt, &linkCustomIdError}};
    operation.send = [=, this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().LinkCustomId(id, m_session.get(), Expect<Done>(slots, "", answered, [this](Done&) {
                                  authContext = AuthContext::CustomId;
                              }));
    };
    return RunLink(std::move(operation), std::move(onSuccess), std::move(onError));
}

Routine PlayFabManager::LinkHalvesta(std::string halvestaId, std::string authTicket, std::function<void()> onSuccess,
                                     ErrorCallback onError) {
    Log::Info("LinkHalvesta " + halvestaId);
    if (!CanSend(isLinkHalvestaRequestPending, "LinkHalvesta request is already pending."))
        return {};
    Operation operation{{&isLinkHalvestaRequestPending, &linkHalvestaAttempt, &linkHalvestaError}};
    operation.send = [=, this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().LinkHalvesta(halvestaId, authTicket, m_session.get(),
                              Expect<Done>(slots, "LinkHalvesta", answered, [this](Done&) {
                                  Log::Info("Linked");
                                  authContext = AuthContext::Halvesta;
                              }));
    };
    return RunLink(std::move(operation), std::move(onSuccess), std::move(onError));
}

Routine PlayFabManager::UnlinkCustomId(std::string id) {
    Log::Info("UnlinkCustomId");
    if (!CanSend(isUnlinkCustomIdRequestPending, "UnlinkCustomId request is already pending."))
        return {};
    Operation operation{{&isUnlinkCustomIdRequestPending, &unlinkCustomIdAttempt, &unlinkCustomIdError}};
    operation.send = [=, this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().UnlinkCustomId(id, m_session.get(), Expect<Done>(slots, "UnlinkCustomId", answered, [this](Done&) {
                                    Log::Info("Unlinked");
                                    customId.clear();
                                }));
    };
    return RunAttempts(std::move(operation));
}

Routine PlayFabManager::UnlinkHalvesta() {
    if (!CanSend(isUnlinkHalvestaRequestPending, "UnlinkHalvesta request is already pending."))
        return {};
    Operation operation{{&isUnlinkHalvestaRequestPending, &unlinkHalvestaAttempt, &unlinkHalvestaError}};
    operation.send = [=, this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().UnlinkHalvesta(m_session.get(),
                                Expect<Done>(slots, "UnlinkHalvesta", answered, [](Done&) { Log::Info("Unlinked"); }));
    };
    return RunAttempts(std::move(operation));
}

// Title data, user data, time and events

Routine PlayFabManager::GetTitleData() {
    Log::Info("GetTitleData");
    if (isGetTitleDataRequestPending) {
        Log::Error("Get cloud script url request is already pending.");
        return {};
    }
    Operation operation{{&isGetTitleDataRequestPending, &getTitleDataAttempt, &getTitleDataError}};
    operation.send = [this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().GetTitleData(m_session.get(),
                              Expect<TitleData>(slots, "GetTitleData", answered,
                                                [this](TitleData& answer) { titleData = std::move(answer); }));
    };
    operation.isSatisfied = [this] { return !titleData.empty(); };
    return RunAttempts(std::move(operation));
}

Routine PlayFabManager::GetUserData() {
    Log::Info("GetUserData");
    if (!CanSend(isGetUserDataRequestPending, "Get user data request is already pending."))
        return {};
    Operation operation{{&isGetUserDataRequestPending, &getUserDataAttempt, &getUserDataError}};
    operation.send = [this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().GetUserData(m_session.get(),
                             Expect<UserDataAnswer>(slots, "GetUserData", answered, [this](UserDataAnswer& answer) {
                                 Log::Info(fmt::format("Loaded from cloud. {}", answer.version));
                                 userData = std::move(answer.records);
                                 dataVersion = answer.version;
                             }));
    };
    operation.isSatisfied = [this] { return !userData.empty(); };
    return RunAttempts(std::move(operation));
}

Routine PlayFabManager::UpdateUserData(std::map<std::string, std::string> data, std::vector<std::string> keysToRemove) {
    Log::Info("UpdateUserData");
    if (!CanSend(isUpdateUserDataRequestPending, "Update user data request is already pending."))
        return {};
    Operation operation{{&isUpdateUserDataRequestPending, &updateUserDataAttempt, &updateUserDataError}};
    operation.send = [this, slots = operation.slots, data = std::move(data),
                      keys = std::move(keysToRemove)](const std::shared_ptr<bool>& answered) {
        Client().UpdateUserData(
            data, keys, m_session.get(),
            Expect<uint32_t>(slots, "UpdateUserData", answered, [this](uint32_t& version) { dataVersion = version; }));
    };
    return RunAttempts(std::move(operation));
}

Routine PlayFabManager::UpdateUserTitleDisplayName(std::string name, std::function<void(const std::string&)> onResult) {
    if (!CanSend(isUpdateUserTitleDisplayNameRequestPending, "Update display name request is already pending."))
        return {};
    Operation operation{{&isUpdateUserTitleDisplayNameRequestPending, &updateUserTitleDisplayNameAttempt,
                         &updateUserTitleDisplayNameError}};
    operation.send = [=, this, slots = operation.slots](const std::shared_ptr<bool>& answered) {
        Client().UpdateUserTitleDisplayName(
            name, m_session.get(),
            Expect<std::string>(slots, "UpdateUserTitleDisplayName", answered, [onResult](std::string& stored) {
                if (onResult)
                    onResult(stored);
            }));
    };
    return RunAttempts(std::move(operation));
}

Routine PlayFabManager::GetServerTime() {
    if (!CanSend(isGetServerTimeRequestPending, "Get server time request is already pending."))
        return {};
    serverTime = 0;
    Operation operation{{&isGetServerTimeRequestPending, &getServerTimeAttempt, &getServerTimeError}};
    operation.send = [this](const std::shared_ptr<bool>& answered) {
        ExecuteCloudScript(
            "getServerTime", nullptr,
            [this, answered](const CloudScriptData* data) {
                OnGetServerTimeResult(data);
                *answered = true;
            },
            [this, answered](const ServiceError& error) {
                LogError(error, "GetServerTime", getServerTimeAttempt);
                getServerTimeError = error;
                *answered = true;
            });
    };
    return RunAttempts(std::move(operation));
}

void PlayFabManager::OnGetServerTimeResult(const CloudScriptData* data) {
    const JsonText* time = data ? data->Find("serverTime") : nullptr;
    serverTime = time ? static_cast<int32_t>(std::strtol(time->text.c_str(), nullptr, 10)) : 0;
    if (serverTime < 1)
        return;
    if (newlyCreated)
        PlayerPrefsHelper::SetInt(PLAYER_FIRST_LOGIN_TIMESTAMP, serverTime, true);
    else
        RecordRetention();
}

void PlayFabManager::RecordRetention() {
    const int firstLogin = PlayerPrefsHelper::GetInt(PLAYER_FIRST_LOGIN_TIMESTAMP, 0);
    if (firstLogin <= 0 || serverTime - firstLogin <= RETENTION_PERIOD ||
        PlayerPrefsHelper::GetBool(PLAYER_HAS_SENT_D7_ADJUST_EVENT, false))
        return;
    AnalyticsHelper::TrackCPEEvent("ADJUST_PLAYER_RETAINS_D7");
    PlayerPrefsHelper::SetBool(PLAYER_HAS_SENT_D7_ADJUST_EVENT, true, true);
}

void PlayFabManager::WritePlayerEvent(std::string_view eventName, CloudScriptData body) {
    Log::Info("WritePlayerEvent");
    if (!WarnUnlessInitialized())
        return;
    const Device& device = Platform::Current().device;
    body["Version"] = CloudScriptParserHelper::ToJson(SystemInfoHelper::bundleVersion());
    body["DeviceModel"] = CloudScriptParserHelper::ToJson(device.GetModel());
    body["Platform"] = CloudScriptParserHelper::ToJson(device.GetPlatform());
    body["SessionId"] = CloudScriptParserHelper::ToJson(SessionManager::sessionId());
    Client().WritePlayerEvent(std::string(eventName), JsonUtil::SerializeObject(body), m_session.get(),
                              [this](const Outcome<Done>& outcome) {
                                  if (outcome)
                                      return;
                                  LogError(outcome.Error(), "WritePlayerEvent", 1);
                                  writePlayerEventError = outcome.Error();
                              });
}

// Server functions

void PlayFabManager::ExecuteCloudScript(std::string functionName, const CloudScriptData* parameters,
                                        ResultCallback onResult, ErrorCallback onError) {
    const auto answer = [functionName, onResult = std::move(onResult),
                         onError = std::move(onError)](const Outcome<FunctionAnswer>& outcome) {
        if (outcome) {
            OnFunctionAnswer(functionName, *outcome, onResult);
            return;
        }
        LogError(outcome.Error(), "ExecuteCloudScript", 1);
        if (onError)
            onError(outcome.Error());
    };
    Client().ExecuteFunction(functionName, parameters ? JsonUtil::SerializeObject(*parameters) : std::string(),
                             m_session.get(), answer);
}

void PlayFabManager::OnFunctionAnswer(const std::string& functionName, const FunctionAnswer& answer,
                                      const ResultCallback& onResult) {
    if (answer.result.empty() && answer.error.empty())
        Log::Error("Empty CloudScript function result : " + functionName);
    const JsonText result{answer.result};
    CloudScriptData data = CloudScriptParserHelper::ReadMembers(&result);
    if (answer.error.empty()) {
        onResult(answer.result.starts_with('{') ? &data : nullptr);
        return;
    }
    const auto logs = JsonUtil::DeserializeObject<std::vector<CloudScriptData>>(answer.logs);
    for (const CloudScriptData& statement : logs ? *logs : std::vector<CloudScriptData>()) {
        if (CloudScriptParserHelper::ReadString(statement.Find("Level")) != "Error")
            continue;
        const CloudScriptData details = CloudScriptParserHelper::ReadMembers(statement.Find("Data"));
        const JsonText* apiError = details.Find("apiError");
        if (apiError && apiError->text.starts_with('{')) {
            data["error"] = *apiError;
            onResult(&data);
            return;
        }
    }
    const JsonText error{answer.error}, statements{answer.logs.empty() ? "[]" : answer.logs};
    Log::Error(JsonUtil::SerializeObject(
        CloudScriptData{
            {"function", CloudScriptParserHelper::ToJson(functionName)}, {"error", error}, {"logs", statements}},
        true));
    data["error"] = error;
    data["logs"] = statements;
    onResult(&data);
}

Routine PlayFabManager::RunRequest(std::shared_ptr<BasePlayFabRequest> request, std::string origin,
                                   std::function<void()> send) {
    if (!request) {
        Log::Error(origin + " : the request object is not set");
        co_return;
    }
    do {
        request->SetupRequestAttempt();
        if (request->attempts > 1)
            co_await WaitSeconds(GetRetryAttemptWaitPeriod(request->attempts));
        send();
        const auto isDone = [request] { return request->completed || request->error; };
        co_await WaitUntil(isDone);
    } while (request->error && request->attempts < GetMaxAttempts() && IsErrorRetryable(request->error));
    request->OnComplete();
}

Routine PlayFabManager::SendPlayFabCloudScriptRequest(std::shared_ptr<IPlayFabCloudScriptRequest> request,
                                                      std::string origin) {
    return RunRequest(request, origin, [this, request, origin] {
        ExecuteCloudScript(
            std::string(request->GetFunctionName()), request->GetFunctionParams(),
            [request, origin](const CloudScriptData* data) {
                if (!data)
                    Log::Error("Null PlayFab Result: " + origin);
                request->OnResult(data);
            },
            [request, origin](const ServiceError& error) {
                request->OnError(error);
                LogError(error, origin, request->attempts);
            });
    });
}

}  // namespace wendlow
