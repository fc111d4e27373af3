#include "backend/publisher/HalvestaManager.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "backend/publisher/HalvestaAnalytics.h"
#include "core/configuration/EnvironmentManager.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class HalvestaManagerTest : public PlatformFixture {
protected:
    HalvestaManagerTest() : PlatformFixture(true) {
        WriteContent(
            "data/config/environment.json",
            R"({"halvesta": {"timeoutPeriod": 0, "adjust": {"rewardvideo": "film", "cpe": {"level": "abc"}}}})");
        EnvironmentManager::instance().Initialize();
        manager.StartRoutine(manager.PreInitialize());
    }
    // The collections of the records that reached the publisher, in their order.
    std::string GetCollections() const {
        constexpr std::string_view ADD_EVENT = R"(["HalvestaAPIAnalyticsAddEvent",")";
        std::string collections;
        for (const std::string& record : platform.publisher.GetRecords().Read())
            if (record.starts_with(ADD_EVENT))
                collections +=
                    record.substr(ADD_EVENT.size(), record.find('"', ADD_EVENT.size()) - ADD_EVENT.size()) + " ";
        return collections;
    }

    HalvestaManager& manager = HalvestaManager::instance();
};

TEST_F(HalvestaManagerTest, RecordsWaitForThePublisherAndKeepTheirOrder) {
    platform.publisher.SetUnavailable(true);
    LogWatch watch;
    manager.StartRoutine(manager.Initialize());
    Frames(8, 1);
    EXPECT_FALSE(manager.initialized);
    Frames(4, 1);
    EXPECT_TRUE(manager.initialized) << "the game doesn't wait for ever";
    EXPECT_FALSE(manager.IsReady());
    EXPECT_NE(watch.Take().find("timed out after waiting for 10 seconds"), std::string::npos);

    EXPECT_EQ(manager.adjustRewardVideo, "adjust.film");
    EXPECT_EQ(manager.adjustOfferwall, "") << "this build doesn't report it";

    AnalyticsHelper::TrackErrorEvent("a", "b");
    AnalyticsHelper::TrackEvent("second", {});
    EXPECT_EQ(GetCollections(), "");
    platform.publisher.SetUnavailable(false);
    AnalyticsHelper::TrackCPEEvent("unknown");
    AnalyticsHelper::TrackEvent("third", {});
    AnalyticsHelper::TrackCPEEvent("level");
    // Records of earlier tests may come first.
    EXPECT_TRUE(GetCollections().ends_with("error second third adjust.abc ")) << GetCollections();
}

TEST_F(HalvestaManagerTest, WaitsForTheTokenOfWhoIsSignedIn) {
    platform.publisher.SignIn(77, "Anna", "");
    manager.StartRoutine(manager.Initialize());
    Frames(60);
    EXPECT_FALSE(manager.initialized);
    platform.publisher.SignIn(77, "Anna", "ticket");
    Frames(2);
    EXPECT_TRUE(manager.initialized);
    EXPECT_FALSE(manager.isGuest);
    EXPECT_EQ(manager.authToken, "ticket");

    int changes = 0;
    const Connection connection = manager.GameAuthChangedListeners.Subscribe([&changes] { ++changes; });
    platform.publisher.SignIn(0, "", "");
    EXPECT_TRUE(manager.isGuest);
    EXPECT_EQ(changes, 1);
}

TEST(HalvestaAnalytics, WritesTheLibrarysOwnJson) {
    const std::pair<AnalyticsData, const char*> cases[] = {
        {{}, "{  }"},
        {{{"a", {}}, {"b", true}, {"c", int64_t{-5}}, {"d", 0.1}}, R"({ "a" :  null ,"b" : true,"c" : -5,"d" : 0.1 })"},
        {{{"a", std::string("\"\\\n\x01 \xc3\xa9\xf0\x9f\x8f\x94")}}, R"({ "a" : "\"\\\n\u0001 \u00E9\uD83C\uDFD4" })"},
        {{{"a.b", true}, {"$c", true}, {"", true}, {std::string(257, 'x'), true}, {"d", true}}, R"({ "d" : true })"},
        {{{"a", std::string("cut \xc3")}}, R"({ "a" : "cut \u00C3" })"},
    };
    for (const auto& [data, json] : cases)
        EXPECT_EQ(HalvestaAnalytics::WriteEventJson(data), json);
}

}  // namespace
}  // namespace wendlow
