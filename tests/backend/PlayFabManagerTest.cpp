#include "backend/PlayFabManager.h"

#include "backend/requests/SendAPIRequest.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "platform/backend/EmbeddedBackend.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

constexpr const char* CONFIG = R"({"maxAttempts": 3, "retryAttemptWaitPeriods": [1, 5],
                                  "retryableErrorCodes": ["ConnectionError"]})";
const ServiceError CONNECTION{2, "ConnectionError", "no net", 0, ""};
const ServiceError EXPIRED{1153, "ExpiredAuthToken", "too late", 401, "Unauthorized"};

class PlayFabManagerTest : public PlatformFixture {
protected:
    explicit PlayFabManagerTest(bool configured = true) : PlatformFixture(true) {
        WriteContent("data/config/environment.json", R"({"playfab": {"titleId": "test"}})");
        if (configured)
            WriteContent("config/PlayFabConfig.json", CONFIG);
        Run(backend.PreInitialize());
        Run(backend.Initialize());
    }
    // Returns the game seconds that it took.
    double Run(Routine routine) {
        const double start = clock.GetGameTime();
        const RoutineHandle handle = backend.StartRoutine(std::move(routine));
        for (int i = 0; i < 1000 && handle.IsRunning(); ++i) {
            platform.Pump();
            Frames(1, 0.1);
        }
        EXPECT_FALSE(handle.IsRunning());
        return clock.GetGameTime() - start;
    }
    void Fail(const char* service, const ServiceError& error, int times) {
        platform.dispatcher.SetFault(service, {Fault::Kind::Fail, error, 0, times});
    }

    PlayFabManager& backend = PlayFabManager::instance();
};

TEST_F(PlayFabManagerTest, TriesAgainByItsPolicy) {
    struct Case {
        const char* name;
        const ServiceError& error;
        int failures;
        double seconds;
        bool success;
    };
    for (const Case& test : {Case{"at once", CONNECTION, 0, 0, true}, Case{"second attempt", CONNECTION, 1, 1, true},
                             Case{"third attempt", CONNECTION, 2, 6, true}, Case{"given up", CONNECTION, 3, 6, false},
                             Case{"hopeless", EXPIRED, 1, 0, false}}) {
        SCOPED_TRACE(test.name);
        platform.dispatcher.ClearFaults();
        if (test.failures > 0)
            Fail("backend/LoginWithCustomID", test.error, test.failures);
        Outcome<Done> login;
        const auto onEnd = [&login](const Outcome<Done>& outcome) { login = outcome; };
        EXPECT_NEAR(Run(backend.LoginWithCustomId("device", true, onEnd)), test.seconds, 0.9);
        EXPECT_EQ(bool(login), test.success);
        EXPECT_EQ(login.Error().code, test.success ? 0 : test.error.code);
        EXPECT_FALSE(backend.isCustomLoginRequestPending);
    }
}

TEST_F(PlayFabManagerTest, ACallWithoutAnAnswerIsTriedAgainWhileTheGameHoldsItsTime) {
    platform.dispatcher.SetFault("backend/LoginWithCustomID", {Fault::Kind::Stall});
    clock.SetTimeScale(0);
    Run(backend.LoginWithCustomId("device", true));
    EXPECT_NE(backend.playFabId, "");
    platform.dispatcher.SetFault("backend/LoginWithCustomID", {Fault::Kind::Stall, {}, 0, -1});
    int code = 0;
    Run(backend.LoginWithCustomId("device", true, [&code](const Outcome<Done>& login) { code = login.Error().code; }));
    EXPECT_EQ(code, CONNECTION.code);
}

TEST_F(PlayFabManagerTest, ASecondCallLeavesTheFirstAlone) {
    Run(backend.LoginWithCustomId("device", true));
    LogWatch watch;
    const RoutineHandle first = backend.StartRoutine(backend.UpdateUserData({{"a", "1"}}, {}));
    Run(backend.UpdateUserData({{"a", "2"}}, {}));
    EXPECT_EQ(watch.Take(), "Update user data request is already pending.");
    while (first.IsRunning()) {
        platform.Pump();
        Frames(1);
    }
    backend.userData.clear();
    Run(backend.GetUserData());
    EXPECT_EQ(backend.userData["a"].value, "1");
    EXPECT_EQ(backend.dataVersion, 1u);
}

TEST_F(PlayFabManagerTest, NothingAnswersAfterAReset) {
    backend.StartRoutine(backend.LoginWithCustomId("device", true));
    backend.Reset();
    for (int i = 0; i < 5; ++i) {
        platform.Pump();
        Frames(1);
    }
    EXPECT_EQ(backend.playFabId, "");
    EXPECT_EQ(backend.authContext, PlayFabAuthContext::None);
}

TEST_F(PlayFabManagerTest, APublisherAccountWithoutDataTakesOverTheDevices) {
    Run(backend.LoginWithCustomId("device", true));
    Run(backend.UpdateUserData({{"user_v2", "progress"}}, {}));
    Run(backend.LoginWithCustomId("device", true));
    Run(backend.LoginWithHalvesta("7", "ticket", true));
    EXPECT_TRUE(backend.userData.empty()) << "a new account of its own";
    Run(backend.LoginWithCustomId("device", true));
    Run(backend.LoginWithHalvesta("7", "ticket", false));
    EXPECT_EQ(backend.userData["user_v2"].value, "progress");
    EXPECT_EQ(backend.authContext, PlayFabAuthContext::Halvesta);
}

TEST_F(PlayFabManagerTest, RemembersTheFirstLoginOfANewAccount) {
    Run(backend.LoginWithCustomId("device", true));
    Run(backend.GetServerTime());
    EXPECT_NEAR(backend.serverTime, START, 60);
    EXPECT_EQ(PlayerPrefsHelper::GetInt(PlayFabManager::PLAYER_FIRST_LOGIN_TIMESTAMP), backend.serverTime);
    Run(backend.LoginWithCustomId("device", true));
    time->Advance(7 * 86400 + 60);
    Run(backend.GetServerTime());
    EXPECT_TRUE(PlayerPrefsHelper::GetBool(PlayFabManager::PLAYER_HAS_SENT_D7_ADJUST_EVENT));
}

// Asks the server to double a number.
class DoubleRequest : public BasePlayFabCloudScriptRequest<int> {
public:
    std::string_view GetFunctionName() const override { return "double"; }

protected:
    CloudScriptData MakeFunctionParams() const override { return {{"number", {"21"}}}; }
    std::optional<int> Parse(const CloudScriptData& data) const override {
        const JsonText* value = CloudScriptParserHelper::GetCloudScriptFunctionValue(&data);
        return value ? std::optional(std::atoi(value->text.c_str())) : std::nullopt;
    }
};

TEST_F(PlayFabManagerTest, RequestsOfServerFunctionsAlwaysEnd) {
    static_cast<EmbeddedBackend&>(*platform.backend).RegisterFunction("double", [](const ServerCall& call) {
        if (call.parameters != R"({"number":21})")
            throw std::runtime_error("refused " + call.parameters);
        return std::string(R"({"value": 42})");
    });
    Run(backend.LoginWithCustomId("device", true));
    for (const int failures : {0, 2, 3}) {
        SCOPED_TRACE(failures);
        if (failures > 0)
            Fail("backend/double", CONNECTION, failures);
        const auto request = std::make_shared<DoubleRequest>();
        int answer = 0;
        request->successCallback = [&](const int* number) { answer = number ? *number : -1; };
        Run(backend.SendPlayFabCloudScriptRequest(request, "Double"));
        EXPECT_TRUE(request->completed);
        EXPECT_EQ(answer, failures < 3 ? 42 : 0);
        EXPECT_EQ(request->error.code, failures < 3 ? 0 : CONNECTION.code);
        EXPECT_EQ(request->GetFunctionParams(), nullptr);
    }
}

// Renames the player and tells the length of the stored name.
class RenameRequest : public BasePlayFabAPIRequest<std::string, std::string, size_t> {
protected:
    std::string MakeFunctionParams() const override { return "Anna"; }
    size_t Convert(const std::string& answer) const override { return answer.size(); }
};

TEST_F(PlayFabManagerTest, RequestsOfClientOperationsGoTheSameWay) {
    Run(backend.LoginWithCustomId("device", true));
    const auto request = std::make_shared<RenameRequest>();
    size_t length = 0;
    request->successCallback = [&length](const size_t& answer) { length = answer; };
    const std::function<void(const std::string*, BackendClient::Answer<std::string>)> rename =
        [this](const std::string* name, BackendClient::Answer<std::string> answer) {
            platform.backend->UpdateUserTitleDisplayName(*name, nullptr, std::move(answer));
        };
    Fail("backend/UpdateUserTitleDisplayName", CONNECTION, 1);
    Run(backend.SendPlayFabAPIRequest<std::string, std::string, size_t>(request, "Rename", rename));
    EXPECT_EQ(length, 4u);
    EXPECT_EQ(request->attempts, 2);
}

}  // namespace
}  // namespace wendlow
