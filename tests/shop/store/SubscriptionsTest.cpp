/*
 * Drives SubscriptionManager in a small economy with purchases disabled, moving the time and
 * calling its ticks by hand, and judges it by the Gems it pays. Where the store has a say, a test
 * writes its answer straight into the infos of IAPPlatformManager, and UpdateSubscriptionModels or
 * StartSubscription takes it up. Most expectations come down to one sum: 15 for the first day and
 * 10 for each of the other 29, so 305 for a full term.
 */
#include "core/time/TimeManager.h"
#include "progression/prerequisites/GamePrerequisites.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/ShopItemKinds.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IAPPlatformManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

// Subscriptions that the store knows nothing of.
class SubscriptionsTest : public SmallEconomy {
protected:
    // The configs have to be written before the managers start, since that is when they are read.
    SubscriptionsTest() {
        WriteConfig("IAPConfig", R"({"disabled": true, "bundlesFileNames": {"All": false}})");
        WriteConfig("iap_bundles/All", R"({"bundles": [{"name": "Week", "androidProductId": "week"},
                                                      {"name": "Month", "androidProductId": "month"}]})");
        // The monthly one lasts 2592000 / 86400 = 30 days and pays 10 Gems for each, with 5 more
        // for day 0. The weekly one pays nothing, so when it takes over, any further Gems are what
        // the monthly one still owed.
        WriteConfig("SubscriptionsConfig", R"({"subscriptions": [
            {"name": "SkipAdsWeekly", "subscriptionGroup": "VIP", "shopItemConfigName": "Week", "duration": 604800},
            {"name": "SkipAdsMonthly", "subscriptionGroup": "VIP", "shopItemConfigName": "Month", "duration": 2592000,
             "collectionPeriod": 86400, "items": {"Hat": 2},
             "periodicRewards": [{"$type": "ResourceReward", "resourceName": "Gems", "amount": 10}],
             "collectionPeriodRewards": {"0": [{"$type": "ResourceReward", "resourceName": "Gems", "amount": 5}]}}]})");
        StartEconomy();
        StartSubscriptions();
    }
    void StartSubscriptions() {
        RunRoutine(IAPManager::instance(), IAPManager::instance().PreInitialize());
        RunRoutine(subscriptions, subscriptions.PreInitialize());
        // The manager is a singleton and remembers that it was initialized; without this, a second
        // call would not count as a new start. Called in the middle of a test, the method stands
        // for a restart with the same player.
        subscriptions.initialized = false;
        RunRoutine(subscriptions, subscriptions.Initialize());
    }
    double GetGems() const { return resources.GetResourceAmount("Gems"); }

    SubscriptionManager& subscriptions = SubscriptionManager::instance();
};

TEST_F(SubscriptionsTest, OneOfAGroupIsActiveUntilItsTermIsOver) {
    std::string changes;
    const Connection connection = SubscriptionManager::subscriptionModifiedEvent.Subscribe(
        [&](const SubscriptionConfig& changed) { changes += changed.name + ";"; });
    EXPECT_FALSE(subscriptions.IsSubscriptionInGroupActive("VIP"));
    subscriptions.StartSubscription("SkipAdsWeekly");
    subscriptions.StartSubscription("SkipAdsMonthly");
    // The weekly one is named twice: when it starts, and when the monthly one of the same group
    // ends it. That end is told before the new start.
    EXPECT_EQ(changes, "SkipAdsWeekly;SkipAdsWeekly;SkipAdsMonthly;");
    EXPECT_FALSE(subscriptions.IsSubscriptionActive("SkipAdsWeekly"));
    EXPECT_TRUE(subscriptions.IsSubscriptionInGroupActive("VIP"));
    EXPECT_EQ(subscriptions.GetActiveSubscriptionItemCount("Hat"), 2);

    // 1000 seconds before the end of the term; the next step, of 1001, leads one second past it.
    NextFrame(2591000);
    StartSubscriptions();
    EXPECT_TRUE(subscriptions.IsAnySkipAdsSubscriptionActive());
    NextFrame(1001);
    StartSubscriptions();
    EXPECT_FALSE(subscriptions.IsAnySkipAdsSubscriptionActive());
    EXPECT_FALSE(subscriptions.IsSubscriptionInGroupActive("VIP"));
}

TEST_F(SubscriptionsTest, PaysForEachDayOnce) {
    subscriptions.StartSubscription("SkipAdsMonthly");
    EXPECT_EQ(GetGems(), 15);
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15);
    // Two days later 15 + 2 * 10 = 35 are due. The first tick pays for both days and the other two
    // find nothing left.
    NextFrame(2 * 86400);
    for (int i = 0; i < 3; ++i)
        subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 35) << "the day that he missed too";
    const SubscriptionConfig* month = subscriptions.GetSubscriptionConfig("SkipAdsMonthly");
    EXPECT_FALSE(subscriptions.CanStartSubscription(month));
    // Day 29 counted from 0 is the last one: all 305 are paid, and from now on it can be bought
    // again.
    NextFrame(27 * 86400);
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
    EXPECT_TRUE(subscriptions.CanStartSubscription(month));

    // Moves the end to 31 days after the start. At 30 days and one hour it is still active, with
    // 23 hours left but no day left to pay for.
    subscriptions.GetSubscription(month)->expireDate.seconds += 86400;
    NextFrame(86400 + 3600);
    subscriptions.OnTick(1);
    EXPECT_TRUE(subscriptions.IsSubscriptionActive(month));
    EXPECT_TRUE(subscriptions.CanStartSubscription(month)) << "bought again a day early, it outlasts its pay by a day";
}

TEST_F(SubscriptionsTest, PaysTheRestWhenAnotherOneTakesItsPlace) {
    subscriptions.StartSubscription("SkipAdsMonthly");
    NextFrame(2 * 86400);
    // The days still to come are not lost with the change: the player ends up with all 305 after
    // only two days. The two starts after it must not pay them again.
    subscriptions.StartSubscription("SkipAdsWeekly");
    for (int start = 0; start < 2; ++start)
        StartSubscriptions();
    EXPECT_FALSE(subscriptions.IsSubscriptionActive("SkipAdsMonthly"));
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
}

TEST_F(SubscriptionsTest, PaysItsLastDaysToWhoeverReturnsAfterItsEnd) {
    subscriptions.StartSubscription("SkipAdsMonthly");
    // Ten days past the end, without a tick in between, so the next start has to pay the 29 days
    // that are owed although the subscription is over. The second start adds nothing.
    NextFrame(40 * 86400);
    for (int i = 0; i < 2; ++i)
        StartSubscriptions();
    EXPECT_FALSE(subscriptions.IsSubscriptionActive("SkipAdsMonthly"));
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
}

TEST_F(SubscriptionsTest, OneThatOnlyTheStoreKnowsPaysForEachDayOnce) {
    const std::string product = subscriptions.GetSubscriptionConfig("SkipAdsMonthly")->GetProductId();
    // With 28 of 30 days left, it must have begun two days ago. Today is its third day, which
    // makes 15 + 2 * 10 = 35.
    const int64_t end = Now() + 28 * 86400;
    IAPPlatformManager::instance().currentSubscriptionInfosByProductId[product] = {true, false, end, 0};
    subscriptions.UpdateSubscriptionModels();
    for (int i = 0; i < 3; ++i)
        subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15 + 2 * 10) << "it has run for two days";
    // Must be taken for the term that the store has already told of, not for a new one, which
    // would pay another first day.
    subscriptions.StartSubscription("SkipAdsMonthly");
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15 + 2 * 10) << "its purchase is delivered after the store has told of it";
}

// The game had ended between the payment and the delivery, and its player was away for long.
TEST_F(SubscriptionsTest, OneThatIsDeliveredAfterItsTermPaysForAllOfIt) {
    const std::string product = subscriptions.GetSubscriptionConfig("SkipAdsMonthly")->GetProductId();
    const int64_t end = Now() - 86400;
    // The store gives a term that ended a day ago. Starting it pays the full 305 at once but must
    // not leave it active.
    IAPPlatformManager::instance().currentSubscriptionInfosByProductId[product] = {false, false, end, 0};
    subscriptions.StartSubscription("SkipAdsMonthly");
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
    EXPECT_FALSE(subscriptions.IsSubscriptionInGroupActive("VIP"));
}

TEST_F(SubscriptionsTest, OneThatWasSavedWithoutAStartPaysFromDayToDay) {
    const SubscriptionConfig* month = subscriptions.GetSubscriptionConfig("SkipAdsMonthly");
    const int64_t end = Now() + 2592000;
    // Only the end is set, neither a start nor collected days. Since the end is one whole term
    // away, the first day has to be today: 15 now and 25 tomorrow.
    SubscriptionModel* model = subscriptions.GetSubscription(month, true);
    model->isActive = true;
    model->expireDate = end;
    IAPPlatformManager::instance().currentSubscriptionInfosByProductId[month->GetProductId()] = {true, false, end, 0};
    subscriptions.UpdateSubscriptionModels();
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15);
    NextFrame(86400);
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 25);
}

TEST_F(SubscriptionsTest, OneThatWasOftenRenewedEarlyPaysForItsFirstDayOnce) {
    const std::string product = subscriptions.GetSubscriptionConfig("SkipAdsMonthly")->GetProductId();
    // The end is 20 + 30 = 50 days away. Counted back by one term, the start would lie 20 days in
    // the future; even so the first day is paid now, and only once over both rounds.
    const int64_t paidAhead = 20 * 86400, end = Now() + paidAhead + 2592000;
    IAPPlatformManager::instance().currentSubscriptionInfosByProductId[product] = {true, false, end, 0};
    subscriptions.StartSubscription("SkipAdsMonthly");
    for (int start = 0; start < 2; ++start) {
        subscriptions.UpdateSubscriptionModels();
        subscriptions.OnTick(1);
    }
    EXPECT_EQ(GetGems(), 15);
}

TEST_F(SubscriptionsTest, AClockThatWasAheadDoesNotBringItsPayAgain) {
    const std::string product = subscriptions.GetSubscriptionConfig("SkipAdsMonthly")->GetProductId();
    const int64_t now = Now(), end = now + 2592000;
    auto& infos = IAPPlatformManager::instance().currentSubscriptionInfosByProductId;
    infos[product] = {true, false, end, 0};
    subscriptions.StartSubscription("SkipAdsMonthly");
    // One second past the end, with the store's infos gone: the tick pays all that is left of the
    // term.
    TimeManager::instance().SetServerTime(end + 1);
    infos.clear();
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
    // Back on the second day, and the store reports the term as running. The subscription becomes
    // active again, but its days have been paid and must stay so.
    TimeManager::instance().SetServerTime(now + 86400);
    infos[product] = {true, false, end, 0};
    subscriptions.UpdateSubscriptionModels();
    subscriptions.OnTick(1);
    EXPECT_TRUE(subscriptions.IsSubscriptionActive("SkipAdsMonthly"));
    EXPECT_EQ(GetGems(), 15 + 29 * 10);
}

TEST_F(SubscriptionsTest, OneThatWasBoughtWithAClockAheadPaysFromDayToDay) {
    const int64_t now = Now();
    // Bought with the clock 300 days ahead, so after it is set back the recorded times lie in the
    // future. That must neither hold up the coming days nor pay the first one twice.
    TimeManager::instance().SetServerTime(now + 300 * 86400);
    subscriptions.StartSubscription("SkipAdsMonthly");
    TimeManager::instance().SetServerTime(now);
    subscriptions.OnTick(1);
    EXPECT_EQ(GetGems(), 15);
    for (int day = 0; day < 40; ++day) {
        NextFrame(86400);
        subscriptions.OnTick(1);
        // Rises by 10 a day, from 25 after the first step to 305 after the 29th, and stays there
        // for the rest of the 40 days.
        EXPECT_EQ(GetGems(), 15 + std::min(day + 1, 29) * 10);
    }
}

// On the last day; and the game may end between the payment and the delivery, so that the store tells of it first.
TEST_F(SubscriptionsTest, CanBeRenewedAndPaysForEachDayOfBothTerms) {
    const std::string product = subscriptions.GetSubscriptionConfig("SkipAdsMonthly")->GetProductId();
    for (const bool storeTellsFirst : {false, true}) {
        // Gems carry over from one round to the next, so each round counts from its own start.
        const double before = GetGems();
        const int64_t end = Now() + 2592000;
        auto& info = IAPPlatformManager::instance().currentSubscriptionInfosByProductId[product];
        info = {true, false, end, 0};
        subscriptions.StartSubscription("SkipAdsMonthly");
        NextFrame(29 * 86400 + 10);
        // `info` refers to the entry in the map, so the manager sees the new end: 60 days after
        // the start.
        info.expireDate = end + 2592000;
        if (storeTellsFirst)
            subscriptions.UpdateSubscriptionModels();
        subscriptions.OnTick(1);
        subscriptions.StartSubscription("SkipAdsMonthly");
        // Ten seconds into the last day of the first term: its 305 and the 15 for the first day of
        // the second make 320, whichever came first, the store's word or the purchase.
        EXPECT_EQ(GetGems() - before, 2 * 15 + 29 * 10) << storeTellsFirst;
        // 59 days after the start is the last day of the second term, so both are paid in full:
        // 610.
        NextFrame(30 * 86400);
        subscriptions.OnTick(1);
        EXPECT_EQ(GetGems() - before, 2 * (15 + 29 * 10)) << storeTellsFirst;
        EXPECT_TRUE(subscriptions.IsSubscriptionActive("SkipAdsMonthly"));
        // Without this, the next round would begin with a renewal instead of a first term.
        subscriptions.CancelSubscription("SkipAdsMonthly");
    }
}

TEST_F(SubscriptionsTest, OneThatWasRenewedOnAnotherDeviceGoesOn) {
    const SubscriptionConfig* month = subscriptions.GetSubscriptionConfig("SkipAdsMonthly");
    auto& info = IAPPlatformManager::instance().currentSubscriptionInfosByProductId[month->GetProductId()];
    info = {true, false, Now() + 2592000, 0};
    subscriptions.StartSubscription("SkipAdsMonthly");
    subscriptions.GetSubscription(month)->expireDate.seconds += 2592000;  // as the other one has saved it
    // The saved end is 60 days away, the store's only 30. After 30 days and a second the saved one
    // must still count, so the update may not cut it back; after another such step it is past as
    // well.
    for (const bool isActive : {true, false}) {
        subscriptions.UpdateSubscriptionModels();
        NextFrame(2592001);
        subscriptions.OnTick(1);
        EXPECT_EQ(subscriptions.IsSubscriptionActive(month), isActive);
    }
}

TEST_F(SubscriptionsTest, EndsWhileTheGameRuns) {
    subscriptions.StartSubscription("SkipAdsMonthly");
    // One second past the end in a single step, so this tick has to pay for the 29 open days
    // before it ends the subscription.
    NextFrame(2592001);
    subscriptions.OnTick(1);
    EXPECT_FALSE(subscriptions.IsSubscriptionInGroupActive("VIP"));
    EXPECT_EQ(GetGems(), 15 + 29 * 10) << "all days were paid before";
}

TEST_F(SubscriptionsTest, ItsConditionsHoldForWhatSellsIt) {
    // The condition is set on the subscription, while the items below have nothing but a name.
    // "Week" is what sells this one, so it is barred; "Month" sells the other and passes.
    subscriptions.GetSubscriptionConfig("SkipAdsWeekly")->prereqs = {std::make_shared<DisabledPrerequisite>()};
    for (const char* name : {"Week", "Month"}) {
        IAPRewardShopItemConfig item;
        item.name = name;
        EXPECT_EQ(PrerequisiteHelper::CheckPrerequisites(item.GetPrerequisites()), item.name == "Month");
    }
}

}  // namespace wendlow
