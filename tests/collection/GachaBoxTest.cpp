/*
 * Checks how prize boxes are priced, drawn from, completed and filled again, on two boxes written
 * by the fixture. The box configs are in place before the economy and the box manager start. Tests
 * draw through GachaBoxManager and tell the prizes apart by the Points gained: 1 for a common one,
 * 100 for a rare one and 1000 for emptying the small box. Several tests change the loaded config
 * or the saved pull counts directly to reach a state that draws alone would not give reliably.
 */
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "collection/GachaBoxModel.h"
#include "economy/resources/ResourceCost.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class GachaBoxTest : public SmallEconomy {
protected:
    GachaBoxTest() {
        // Small holds three prizes, and its third pull costs 5 extra. Fair holds 90 common and 30
        // rare ones, enough for a long run of draws, and allows at most two common prizes in a
        // row.
        WriteConfig("GachaBoxesConfig", R"({"gachaBoxes": [
            {"name": "Small",
             "pullCosts": [{"amount": 1, "singleCost": {"$type": "ResourceCost", "resourceName": "Gems", "amount": 10}},
                           {"amount": 3, "singleCost": {"$type": "ResourceCost", "resourceName": "Gems", "amount": 8}}],
             "pullCostIncreaseAmounts": {"3": 5},
             "boxItems": [
                {"name": "Coin", "rarity": "Common", "count": 2, "reward": {"$type": "ResourceReward", "resourceName": "Points", "amount": 1}},
                {"name": "Heap", "rarity": "Rare", "count": 1, "reward": {"$type": "ResourceReward", "resourceName": "Points", "amount": 100}}],
             "completionItem": {"name": "Done", "reward": {"$type": "ResourceReward", "resourceName": "Points", "amount": 1000}}},
            {"name": "Fair", "forceNonCommonPull": 2, "completionRefillLimit": 100,
             "pullCosts": [{"amount": 1, "singleCost": {"$type": "ResourceCost", "resourceName": "Gems", "amount": 10}},
                           {"amount": 50, "singleCost": {"$type": "ResourceCost", "resourceName": "Gems", "amount": 8}}],
             "boxItems": [
                {"name": "Coin", "rarity": "Common", "count": 90, "reward": {"$type": "ResourceReward", "resourceName": "Points", "amount": 1}},
                {"name": "Heap", "rarity": "Rare", "count": 30, "reward": {"$type": "ResourceReward", "resourceName": "Points", "amount": 100}}]}]})");
        StartEconomy();
        boxes.StartRoutine(boxes.PreInitialize());
    }
    double Amount(const char* name) { return resources.GetResourceAmount(name); }

    GachaBoxManager& boxes = GachaBoxManager::instance();
};

TEST_F(GachaBoxTest, EveryPrizeComesOnceAndThePriceIsThatOfThosePulled) {
    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    ASSERT_TRUE(box);
    resources.SetResourceAmount("Gems", 44);  // 5 x 8, and 5 for the third: 45
    // Five pulls are asked for but only three prizes are in the box. The player must be able to
    // pay for all five, 45, or nothing happens.
    EXPECT_EQ(boxes.PullGachaBox(box, 5, false, false), 0);
    EXPECT_EQ(Amount("Gems"), 44);
    EXPECT_EQ(Amount("Points"), 0);

    resources.SetResourceAmount("Gems", 45);
    EXPECT_EQ(boxes.PullGachaBox(box, 5, false, false), 3);
    // The charge covers only the three prizes drawn: 3 x 8 and the extra 5 make 29, which leaves
    // 16.
    EXPECT_EQ(Amount("Gems"), 45 - 3 * 8 - 5);
    EXPECT_EQ(Amount("Points"), 1 + 1 + 100 + 1000);
    EXPECT_TRUE(boxes.IsGachaBoxCompleted("Small"));
    EXPECT_EQ(boxes.GetPullsLeft("Small"), 0);

    boxes.PullGachaBox(box, 1, true, false);  // nothing is in it any more
    EXPECT_EQ(Amount("Points"), 1102);
}

TEST_F(GachaBoxTest, AfterSoManyCommonPrizesABetterOneComes) {
    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Fair");
    int streak = 0;
    for (int i = 0; i < 60; ++i) {
        const double before = Amount("Points");
        ASSERT_EQ(boxes.PullGachaBox(box, 1, true, false), 1);
        // A gain above 50 can only be the rare prize, so it ends the streak. After two common
        // prizes the next draw has to be rare, and the manager's own counter must agree each time.
        streak = Amount("Points") - before > 50 ? 0 : streak + 1;
        ASSERT_LE(streak, 2);
        ASSERT_EQ(boxes.GetConsecutiveCommonPulls("Fair"), streak);
    }
    const int rareLeft = boxes.GetPullsLeftForBoxItem(box->GetBoxItemConfig("Heap"), "Fair");
    // The last argument asks for a prize that isn't common, whatever the streak, so exactly one
    // Heap goes.
    boxes.PullGachaBox(box, 1, true, true);
    EXPECT_EQ(boxes.GetPullsLeftForBoxItem(box->GetBoxItemConfig("Heap"), "Fair"), rareLeft - 1);
}

TEST_F(GachaBoxTest, PricesFollowTheAmount) {
    const GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    const auto price = [&](int pulls) {
        return std::dynamic_pointer_cast<ResourceCost>(boxes.GetTotalCostForPullAmount(box, pulls))->amount;
    };
    EXPECT_EQ(price(1), 10);
    EXPECT_EQ(price(2), 20);
    // Three pulls reach the lower price of 8 and also the extra 5: 24 + 5 = 29. Two pulls still
    // cost 10 each.
    EXPECT_EQ(price(3), 29);
    resources.SetResourceAmount("Gems", 25);
    // 25 Gems pay for two pulls at 20, but not for three at 29.
    EXPECT_EQ(boxes.GetPurchaseablePullAmount(box), 2);
    resources.SetResourceAmount("Gems", 400);
    // The lower price starts at 50 pulls, and 50 x 8 is exactly 400, so the search must not stop
    // at what the single price allows.
    EXPECT_EQ(boxes.GetPurchaseablePullAmount(boxes.GetGachaBoxConfig("Fair")), 50) << "not 40 at the higher price";
    // Small has two price entries, so index 2 is past the end. It is passed by reference and goes
    // back to 0, whose entry is for one pull.
    int index = 2;
    EXPECT_EQ(box->GetPullAmount(index), 1);
    EXPECT_EQ(index, 0);
}

TEST_F(GachaBoxTest, APrizeFromElsewhereIsTakenOutOfTheBox) {
    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    // Both Coins are marked as drawn, so that Heap is the last prize left in the box.
    boxes.GetGachaBox("Small")->SetGachaBoxItemPullCount("Coin", 2);
    boxes.SyncGachaBoxAndDisplayRewardsDialog(box->GetBoxItemConfig("Heap")->reward);
    EXPECT_TRUE(boxes.IsGachaBoxCompleted("Small"));
    EXPECT_EQ(Amount("Points"), 1000);  // only what comes for emptying it
}

// The player has more of it than he may hold.
class OverfullReward : public ResourceReward, public ILimitedReward {
public:
    // The limit less the count is -7. Taken as it is, that would cut into the pulls left for the
    // other prizes; it has to count as none.
    int GetLimit() const override { return 3; }
    int GetCurrentCount() const override { return 10; }
    bool IsWithinLimit(int) const override { return false; }
};

TEST_F(GachaBoxTest, WhatThePlayerHasTooManyOfTakesNothingFromTheRest) {
    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    box->boxItems.back()->reward = std::make_shared<OverfullReward>();
    // Only the two Coins count. Completion must wait for the second of them and then come although
    // Heap was never drawn.
    EXPECT_EQ(boxes.GetPullsLeft("Small"), 2);
    EXPECT_EQ(boxes.PullGachaBox(box, 1, true, false), 1);
    EXPECT_EQ(Amount("Points"), 1);  // not emptied yet
    EXPECT_EQ(boxes.PullGachaBox(box, 1, true, false), 1);
    EXPECT_EQ(Amount("Points"), 1 + 1 + 1000);
}

TEST_F(GachaBoxTest, ABoxIsCompletedWhenThePlayerGotTheLastPrizeElsewhere) {
    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    // With this limit the box is filled again after completion, which the end of the test relies
    // on.
    box->completionRefillLimit = 100;
    EXPECT_FALSE(boxes.TryCompleteWithoutPull(box));
    boxes.GetGachaBox("Small")->SetGachaBoxItemPullCount("Coin", 2);
    EXPECT_FALSE(boxes.TryCompleteWithoutPull(box));
    // Until now Heap was still to be had, so the box could not be completed. With the overfull
    // reward in its place nothing is left, and completion pays its 1000 Points without a draw.
    box->boxItems.back()->reward = std::make_shared<OverfullReward>();
    ASSERT_EQ(boxes.GetPullsLeft("Small"), 0);
    EXPECT_TRUE(boxes.TryCompleteWithoutPull(box));
    EXPECT_EQ(Amount("Points"), 1000);
    EXPECT_EQ(boxes.GetPullsLeft("Small"), 2);  // filled again
    // The refilled box has its two Coins again, so a second call must not pay the completion prize
    // once more.
    EXPECT_FALSE(boxes.TryCompleteWithoutPull(box));
}

TEST_F(GachaBoxTest, APullForAVideoCountsOnlyWhenSomethingIsDrawn) {
    WriteConfig("SubscriptionsConfig",
                R"({"subscriptions": [{"name": "NoVideos", "subscriptionGroup": "VIP", "duration": 604800}]})");
    SubscriptionManager& subscriptions = SubscriptionManager::instance();
    RunRoutine(subscriptions, subscriptions.PreInitialize());
    // The player is made a VIP first, and the flow is then triggered without the test playing any
    // video.
    subscriptions.StartSubscription("NoVideos");
    ASSERT_TRUE(SubscriptionManager::IsVip());

    GachaBoxConfig* box = boxes.GetGachaBoxConfig("Small");
    box->gachaBoxPullAdsCooldown = 3600;
    boxes.TriggerFreePullAdFlow(box);  // the player can't pay for it
    EXPECT_LT(boxes.GetFreePullAdsCooldown("Small"), 1);
    resources.SetResourceAmount("Gems", 10);
    // Now the pull can be paid for, so a prize is drawn and the cooldown starts at its full 3600.
    // The earlier try drew nothing and must not have started it.
    boxes.TriggerFreePullAdFlow(box);
    EXPECT_EQ(boxes.GetFreePullAdsCooldown("Small"), 3600);
    resources.SetResourceAmount("Gems", 10);
    boxes.TriggerFreePullAdFlow(box);  // a tap before the button has noticed
    // One of three prizes is gone. The second tap fell within the cooldown and drew nothing,
    // although there were Gems for it.
    EXPECT_EQ(boxes.GetPullsLeft("Small"), 2);
    // A last view that lies in the future must count as no cooldown, or the player would wait far
    // longer than 3600.
    boxes.GetGachaBox("Small")->lastFreePullAdViewedTimestamp += 1000000;  // by a clock that was wrong then
    EXPECT_LT(boxes.GetFreePullAdsCooldown("Small"), 1);
}

}  // namespace wendlow
