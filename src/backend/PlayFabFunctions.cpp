// The calls of PlayFabManager that run a function of the server.

#include <algorithm>

#include "backend/PlayFabAttempts.h"
#include "backend/requests/PlayFabRequest.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/JsonUtil.h"
#include "engine/reflection/ValueTypes.h"
#include "platform/Platform.h"

namespace wendlow {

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
    Platform::Current().backend->ExecuteFunction(
        functionName, parameters ? JsonUtil::SerializeObject(*parameters) : std::string(), m_session.get(), answer);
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

namespace {

// What the function says of a failure: the error of a backend call of its own, or how it broke off.
ServiceError ReadFunctionError(const JsonText* error) {
    const CloudScriptData members = CloudScriptParserHelper::ReadMembers(error);
    const JsonText* code = members.Find("errorCode");
    if (!code)
        return {static_cast<int>(PlayFabErrorCode::Unknown), "ScriptError", error ? error->text : ""};
    return {ConvertUtil::ToInt32(code->text), CloudScriptParserHelper::ReadString(members.Find("error")),
            CloudScriptParserHelper::ReadString(members.Find("errorMessage"))};
}

// Whose refusals belong in the log, too; those of other calls are ordinary answers.
constexpr std::string_view LOGS_REFUSALS[] = {"GetLeaderboardAroundPlayer", "OnGetPlayerLeaderboardTierError",
                                              "AcceptGuildApplication", "AcceptGuildInvite", "JoinPublicGuild"};

}  // namespace

Routine PlayFabManager::RunFunction(bool& pending, std::string apiName, std::string functionName,
                                    CloudScriptData parameters, Callback<CloudScriptData> onEnd) {
    if (!CanSend(pending, functionName + " request is already pending.", onEnd))
        return {};
    const bool logsRefusals = std::ranges::count(LOGS_REFUSALS, apiName) > 0;
    const auto send = [this, functionName, logsRefusals,
                       parameters = std::move(parameters)](const Callback<CloudScriptData>& answer) {
        const auto onResult = [answer, logsRefusals](const CloudScriptData* data) {
            const JsonText* error = data ? data->Find("error") : nullptr;
            if (data && !error) {
                answer(*data);
                return;
            }
            ServiceError refusal = ReadFunctionError(error);
            refusal.isOrdinary = !logsRefusals;
            answer(std::move(refusal));
        };
        ExecuteCloudScript(functionName, &parameters, onResult, answer);
    };
    return RunAttempts<CloudScriptData>({&pending, std::move(apiName), send, std::move(onEnd)});
}

Routine PlayFabManager::RunRequest(std::shared_ptr<BasePlayFabRequest> request, std::string origin,
                                   std::function<void(EndCallback)> send) {
    if (!request) {
        Log::Error(origin + " : the request object is not set");
        return {};
    }
    const auto sendAttempt = [request, send = std::move(send)](EndCallback answer) {
        request->SetupRequestAttempt();
        send(std::move(answer));
    };
    const auto onEnd = [request](const Outcome<Done>& outcome) {
        if (!outcome)
            request->OnError(outcome.Error());
        request->OnComplete();
    };
    return RunAttempts<Done>({nullptr, std::move(origin), sendAttempt, onEnd});
}

Routine PlayFabManager::SendPlayFabCloudScriptRequest(std::shared_ptr<IPlayFabCloudScriptRequest> request,
                                                      std::string origin) {
    return RunRequest(request, origin, [this, request, origin](const EndCallback& answer) {
        const auto onResult = [request, origin, answer](const CloudScriptData* data) {
            if (!data)
                Log::Error("Null PlayFab Result: " + origin);
            request->OnResult(data);
            answer(Done());
        };
        ExecuteCloudScript(std::string(request->GetFunctionName()), request->GetFunctionParams(), onResult, answer);
    });
}

}  // namespace wendlow
