#include "platform/HttpClient.h"

#include <gtest/gtest.h>

#include <fstream>

#include "tests/platform/LoopbackServer.h"
#include "tests/platform/PumpUntil.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

namespace {

struct Fixture : testing::Test {
    Dispatcher dispatcher;
    HttpClient http{dispatcher};
    std::optional<Outcome<HttpAnswer>> answer;
    HttpClient::Answer take = [this](Outcome<HttpAnswer> outcome) { answer = std::move(outcome); };

    Outcome<HttpAnswer>& Wait() {
        EXPECT_TRUE(PumpUntil(dispatcher, [&] { return answer.has_value(); }));
        return *answer;
    }
};
using HttpClientTest = Fixture;

constexpr const char* HELLO = "HTTP/1.1 200 OK\r\nContent-Length: 5\r\nConnection: close\r\n\r\nhello";

}  // namespace

TEST_F(HttpClientTest, GetsIntoMemoryAndFiles) {
    const LoopbackServer server(HELLO);
    http.Get({server.Url("/a")}, nullptr, take);
    EXPECT_EQ(Wait()->body, "hello");

    const TemporaryFolder folder;
    answer.reset();
    http.Get({.url = server.Url("/a"), .file = folder.path / "a.bin"}, nullptr, take);
    ASSERT_TRUE(Wait());
    std::string text;
    std::ifstream(folder.path / "a.bin") >> text;
    EXPECT_EQ(text, "hello");
}

TEST_F(HttpClientTest, AsksForTheSizeAlone) {
    const LoopbackServer server("HTTP/1.1 200 OK\r\nContent-Length: 123456789012\r\nConnection: close\r\n\r\n");
    http.Head({server.Url("/a")}, nullptr, take);
    EXPECT_EQ(Wait()->contentLength, 123456789012);
}

TEST_F(HttpClientTest, PostsFormsEscaped) {
    const LoopbackServer server(HELLO);
    http.PostForm({server.Url("/inputs")}, {{"Message", "a&b=c \xc3\xa9"}, {"Type", "Error"}}, nullptr, take);
    ASSERT_TRUE(Wait());
    EXPECT_TRUE(server.requests[0].starts_with("POST /inputs "));
    EXPECT_TRUE(server.requests[0].ends_with("\r\n\r\nMessage=a%26b%3Dc%20%C3%A9&Type=Error")) << server.requests[0];
}

TEST_F(HttpClientTest, FailuresAnswerWithErrorsAndLeaveNoFile) {
    const TemporaryFolder folder;
    const LoopbackServer missing("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
    const LoopbackServer cut("HTTP/1.1 200 OK\r\nContent-Length: 500\r\nConnection: close\r\n\r\nhalf");
    const LoopbackServer silent("");
    const std::pair<std::string, std::string> cases[] = {
        {missing.Url("/"), "HttpError"},
        {cut.Url("/"), "ConnectionError"},
        {silent.Url("/"), "TimeOut"},
        {"file:///etc/passwd", "ConnectionError"},
    };
    for (const auto& [url, name] : cases) {
        answer.reset();
        http.Get({.url = url, .totalTimeout = 0.3, .file = folder.path / "a.bin"}, nullptr, take);
        EXPECT_EQ(Wait().Error().name, name) << url;
    }
    EXPECT_TRUE(std::filesystem::is_empty(folder.path));
}

TEST_F(HttpClientTest, ACancelledRequestNeverAnswers) {
    const LoopbackServer silent("");
    const auto call = http.Get({.url = silent.Url("/")}, nullptr, take);
    http.Cancel(call);
    PumpUntil(
        dispatcher, [&] { return answer.has_value(); }, 0);
    EXPECT_FALSE(dispatcher.IsPending(call));
}

}  // namespace wendlow
