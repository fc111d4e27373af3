#include "core/logging/LogManager.h"

#include "tests/platform/LoopbackServer.h"
#include "tests/platform/PumpUntil.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class LogManagerTest : public PlatformFixture {
protected:
    LogManagerTest() {
        log.Initialize();
        log.url = server.Url("/inputs/token/tag/test/");
    }
    void WaitForPosts() {
        EXPECT_TRUE(PumpUntil(platform.dispatcher, [this] { return log.numConnections == 0; }));
    }
    void EndWindow() { Frames(1, LogManager::MAX_ERROR_LOGS_INTERVAL + 1); }

    LoopbackServer server{"HTTP/1.1 200 OK\r\nContent-Length: 0\r\nConnection: close\r\n\r\n"};
    LogManager& log = LogManager::instance();
};

TEST_F(LogManagerTest, SendsErrorsWithTheirFieldsAndTheNewestSteps) {
    for (int i = 1; i <= 11; ++i)
        log.AddBreadcrumb("step" + std::to_string(i));
    log.AddBreadcrumb(std::string(59, 'x').append("\xc3\xa9"));
    Log::Warning("only a warning");
    Log::Error("lost & found");
    WaitForPosts();
    ASSERT_EQ(server.requests.size(), 1u);
    const std::string& post = server.requests[0];
    EXPECT_TRUE(post.starts_with("POST /inputs/token/tag/test/ "));
    EXPECT_NE(post.find("\r\n\r\nMessage=lost%20%26%20found&StackTrace="), post.npos) << post;
    EXPECT_NE(post.find("&Type=Error&Breadcrumbs=" + std::string(59, 'x') + "%2Cstep11%2Cstep10%2C"), post.npos)
        << post;
    EXPECT_EQ(post.find("step2%"), post.npos) << "only ten are kept";
    EXPECT_NE(post.find("&PlayFabId=N%2FA&"), post.npos) << post;
}

TEST_F(LogManagerTest, TheGivenFieldsNeverReplaceItsOwn) {
    LogWatch watch;
    log.SendLog("mine", "", LogKind::Log, {{"Message", "theirs"}, {"State", "here"}});
    WaitForPosts();
    EXPECT_EQ(watch.Take(), "Log field already exists Message");
    EXPECT_NE(server.requests[0].find("Message=mine&"), std::string::npos);
    EXPECT_TRUE(server.requests[0].ends_with("&State=here"));
}

TEST_F(LogManagerTest, FloodsAreCutOffAndFallSilentAfterFiveWindows) {
    size_t expected = 0;
    for (int window = 1; window <= 6; ++window) {
        SCOPED_TRACE(window);
        for (int i = 0; i < 8; ++i)
            Log::Error("flood");
        WaitForPosts();
        // The notice about the window before takes one of the five.
        expected += window == 1 ? 5 : window <= 5 ? 4 : 0;
        EXPECT_EQ(server.requests.size(), expected);
        EndWindow();
        WaitForPosts();
        expected += window <= 4 ? 1 : 0;
        EXPECT_EQ(server.requests.size(), expected);
    }
    EXPECT_NE(server.requests[5].find("&ThrottleCount=1"), std::string::npos);
}

}  // namespace
}  // namespace wendlow
