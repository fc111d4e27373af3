#include "shop/ads/AdHocRewardManager.h"

#include "economy/prestige/PrestigeModel.h"
#include "platform/ads/AdService.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

class AdHocOffersTest : public SmallEconomy {
protected:
    AdHocOffersTest() {
        WriteConfig("AdHocRewardConfig", R"({"offers": [
            {"$type": "AdHocVideoOfferConfig", "name": "Film", "rewardVideoName": "Clip", "offerPeriod": 100,
             "cooldownPeriod": 50},
            {"name": "Never", "offerPeriod": 100, "cooldownPeriod": 50, "percentChanceToSuppress": 100},
            {"$type": "AdHocExchangeOfferConfig", "name": "Price", "segments": [{"x": 0, "y": 10}, {"x": 3600, "y": 100}]},
            {"$type": "AdHocVideoOfferRangeSetConfig", "name": "Range", "userPropertyToCompareKey": "PrestigeLevel",
             "rangeSet": [{"rangeStart": 0, "rangeEnd": 3, "rewardVideoName": "Low", "cooldownPeriod": 5},
                          {"rangeStart": 3, "rangeEnd": 9, "rewardVideoName": "High", "cooldownPeriod": 7}]}]})");
        WriteConfig("RewardVideosConfig", R"({"rewardVideos": [
            {"name": "Clip", "rewards": [{"$type": "ResourceReward", "resourceName": "Gems", "amount": 5}],
             "prereqs": [{"$type": "IntervalCounterPrerequisite", "key": "Clips", "interval": 1000, "count": 2}]}]})");
        StartEconomy();
        RunRoutine(videos, videos.PreInitialize());
        RunRoutine(videos, videos.Initialize());
        RunRoutine(offers, offers.PreInitialize());
        RunRoutine(offers, offers.Initialize());
        platform.ads->Start({});
        AdPlatformManager::instance();
    }
    void Later(double seconds) {
        NextFrame(seconds);
        for (const char* name : {"Film", "Never"})
            offers.TryUpdateAdHocRewardState(name);
    }
    // Whether the video was seen; none when it doesn't begin.
    std::optional<bool> Watch() {
        std::optional<bool> seen;
        const auto* film = dynamic_cast<const IVideoOfferConfig*>(offers.GetOffer("Film"));
        const bool began = offers.TryWatchAdHocVideoForReward(
            film, [&](const Rewards&) { seen = true; }, [&](const std::string&) { seen = false; });
        for (int i = 0; i < 60 && began && !seen; ++i) {
            platform.Pump();
            NextFrame();
            scene.Update();
            scene.EndFrame();
        }
        return seen;
    }
    double GetGems() const { return resources.GetResourceAmount("Gems"); }

    RewardVideoManager& videos = RewardVideoManager::instance();
    AdHocRewardManager& offers = AdHocRewardManager::instance();
};

TEST_F(AdHocOffersTest, AnOfferStaysForItsPeriodAndComesBackAfterItsCooldown) {
    EXPECT_TRUE(offers.IsOfferActive("Film"));
    Later(1000);
    EXPECT_TRUE(offers.IsOfferActive("Film")) << "nobody has seen it";
    offers.StartOfferTimeReward("Film");
    Later(99);
    EXPECT_TRUE(offers.IsOfferActive("Film"));
    Later(2);
    EXPECT_FALSE(offers.IsOfferActive("Film"));
    Later(48);
    EXPECT_FALSE(offers.IsOfferActive("Film"));
    Later(3);
    EXPECT_TRUE(offers.IsOfferActive("Film"));
    offers.DismissAdHocReward("Film");
    EXPECT_FALSE(offers.IsOfferActive("Film"));
    Later(51);
    EXPECT_TRUE(offers.IsOfferActive("Film"));
}

TEST_F(AdHocOffersTest, ASuppressedOfferIsOnlySeenOnce) {
    EXPECT_TRUE(offers.IsOfferActive("Never"));
    offers.StartOfferTimeReward("Never");
    for (int i = 0; i < 10; ++i) {
        Later(60);
        EXPECT_FALSE(offers.IsOfferActive("Never"));
    }
}

TEST_F(AdHocOffersTest, PricesAndVideosFollowTheirCurves) {
    EXPECT_EQ(offers.GetInterpolatedExchangeAmount("Price", 1800), 55);
    EXPECT_EQ(offers.GetInterpolatedExchangeAmount("Price", 7200), 100);
    EXPECT_EQ(offers.GetInterpolatedExchangeAmount("Price", -360), 1);
    EXPECT_EQ(offers.GetInterpolatedExchangeAmount("Film", 1800), 0);
    const auto* range = dynamic_cast<const IVideoOfferConfig*>(offers.GetOffer("Range"));
    EXPECT_EQ(range->GetRewardVideoName(), "Low");
    UserManager::instance().GetUser()->prestigeModel.prestigeLevel = 3;
    EXPECT_EQ(range->GetRewardVideoName(), "High");
    EXPECT_EQ(offers.GetCooldownPeriod("Range"), 7);
}

TEST_F(AdHocOffersTest, AVideoPaysOnceAndOnlySoOften) {
    platform.dispatcher.SetFault("ads/Reward", {Fault::Kind::Fail});
    EXPECT_EQ(Watch(), false) << "left before its end";
    platform.dispatcher.SetFault("ads/Show", {Fault::Kind::Fail});
    EXPECT_EQ(Watch(), false);
    EXPECT_EQ(GetGems(), 0);
    EXPECT_EQ(Watch(), true);
    EXPECT_EQ(GetGems(), 5);
    EXPECT_EQ(Watch(), true);
    EXPECT_EQ(Watch(), std::nullopt);
    EXPECT_EQ(GetGems(), 10);
    NextFrame(1001);
    EXPECT_EQ(Watch(), true);
    videos.GrantVideoRewards("Clip");
    EXPECT_EQ(GetGems(), 20);
}

}  // namespace wendlow
