#include "tests/support/Reports.h"

#include "backend/analytics/HalvestaCommonPropsHelper.h"
#include "core/session/SessionManager.h"
#include "core/time/TimeManager.h"
#include "core/utilities/Culture.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "platform/ads/EmbeddedAds.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IAPPlatformManager.h"
#include "shop/store/PurchaseAnalytics.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/navigation/NavigationButtons.h"

namespace wendlow {
namespace {

// What the studio learns of a game that is played.
class ReportsTest : public ShellFixture {};

TEST_F(ReportsTest, APromotedTabSaysWhatItPromised) {
    auto& market = *Scene::Current().FindComponent<ShopNavigationButton>();
    market.displayType = ShopNavigationButton::DisplayType::FreeCrate;
    market.OnClick();
    EXPECT_EQ(CountReports({"nav_actions", "DynamicNavRadial", "ShopNavigationButton", "FreeCrate"}), 1);
}

TEST_F(ReportsTest, BetweenTwoLiveEventsTheLeagueIsThatOfTheLast) {
    const UserEventManager& events = UserEventManager::instance();
    while (events.GetEligibleScheduleConfig())
        TimeManager::instance().SetServerTime(Now() + 3600);
    const UserEventScheduleConfig* last = events.GetLastExpiredScheduleConfig();
    ASSERT_TRUE(last);
    LeaderboardManager::instance()
        .GetLeaderboardModel(last->GetProgressionLeaderboardName(true), true)
        ->playerLeaderboardTier = CloudScriptPlayerLeaderboardTierData{3, 20, 50};
    EXPECT_EQ(HalvestaCommonPropsHelper::GetCommonProps()["leaderboard_tier"], AnalyticsValue(std::string("3")));
}

TEST_F(ReportsTest, NumbersAreWrittenAlikeInAllLanguages) {
    Culture::Select("de");
    IAPBundleConfig bundle;
    bundle.rewards = {std::make_shared<ResourceReward>("Premium", 4600)};
    PurchaseAnalytics::TrackSuccessfulPurchase(bundle, {});
    Culture::Select("en");
    EXPECT_EQ(CountReports({"FinishPurchase", "hard_currency_change", "4600"}), 1);
}

TEST_F(ReportsTest, ServicesHearWhatTheyNeed) {
    bool isKnown = false;
    for (const std::string& record : Platform::Current().crashReporter.GetRecords().Read())
        isKnown |= record.find("sessionId") != std::string::npos &&
                   record.find(SessionManager::sessionId()) != std::string::npos;
    EXPECT_TRUE(isKnown) << "a crash report names the session";

    const auto& ads = dynamic_cast<EmbeddedAds&>(*Platform::Current().ads);
    for (const bool paused : {true, false}) {
        game->GetApplication().SetPaused(paused);
        EXPECT_TRUE(RunUntil([&] { return ads.IsPaused() == paused; }));
    }

    EXPECT_FALSE(IAPPlatformManager::IsProductAvailableForSubscriptionManager(R"({"Payload": "{}"})"));
    EXPECT_EQ(CountReports({"IAP_product_receipt_missing_data"}), 1);
}

}  // namespace
}  // namespace wendlow
