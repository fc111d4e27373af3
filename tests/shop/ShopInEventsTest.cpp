#include "core/time/TimeManager.h"
#include "economy/resources/ResourceManager.h"
#include "events/EventPassManager.h"
#include "events/UserEventConfigs.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/loot/LootManager.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/IAPConfig.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/ShopDialogs.h"
#include "tests/events/UserEventPlay.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

// What is sold while the player is in a live event.
class ShopInEventsTest : public UserEventPlayTest {
protected:
    static double GetTeaAtHome() { return ResourceManager::instance().GetResourceAmount("Workers", GameMode::Default); }
};

TEST_F(ShopInEventsTest, ASubscribersTeaGoesHome) {
    SubscriptionManager::instance().StartSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    Travel(FIRST);
    const double before = GetTeaAtHome();
    Do("away 86500");
    Do("run 3");
    EXPECT_EQ(GetTeaAtHome(), before + 60);

    ResourceReward tea("Workers", 60);
    tea.gameMode = GameMode::Default;
    const std::string inEvent = tea.Localize(1);
    Return();
    EXPECT_EQ(inEvent, tea.Localize(1)) << "it isn't called by what the event has instead";
}

// By the calendar alone he would take today's gift as who never subscribed, and lose the subscriber's.
TEST_F(ShopInEventsTest, ASubscriptionThatEndsMeanwhilePaysItsLastGiftsAtHome) {
    SubscriptionManager& subscriptions = SubscriptionManager::instance();
    subscriptions.StartSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    Travel(FIRST);
    subscriptions.GetSubscription(SubscriptionManager::FULL_VIP_MONTHLY)->expireDate = Now() + 10;
    Do("run 20");
    ASSERT_FALSE(DailyRewardManager::instance().IsPremium());
    Return();
    Do("run 2");
    const auto letter = std::ranges::find_if(
        Village().inboxItems, [](const auto& item) { return item->HasTag(DailyRewardManager::UNCLAIMED_TAG); });
    ASSERT_NE(letter, Village().inboxItems.end());
    EXPECT_EQ((*letter)->unclaimedPremiumRewardsCount, 1);
}

TEST_F(ShopInEventsTest, WhatIsSoldOnceIsSoldOnceInBothPlaces) {
    using Limits = ResetPurchasableShopItemConfigHelper;
    IAPBundleConfig bundle;
    bundle.name = "Welcome";
    bundle.purchaseCountReset = std::make_shared<PurchaseItemLimitResetConfig>();
    bundle.purchaseCountReset->purchaseCountLimit = 1;
    bundle.GetPrerequisites();
    Travel(FIRST);
    EXPECT_TRUE(Limits::CanBePurchase(&bundle));
    Limits::TryIncrementPurchaseCounters(&bundle);
    EXPECT_FALSE(Limits::CanBePurchase(&bundle));
    Return();
    EXPECT_FALSE(Limits::CanBePurchase(&bundle));
}

TEST_F(ShopInEventsTest, TheTravelPassBringsCratesThatPileUp) {
    const ShopManager& shop = ShopManager::instance();
    const auto getCrate = [&] {
        return std::dynamic_pointer_cast<StackablePackRewardsShopItemConfig>(shop.GetShopItemConfig("Crate_Travel"));
    };
    const auto isThere = [&] { return shop.IsShopItemActive(getCrate().get()); };
    EXPECT_FALSE(isThere());
    Travel(FIRST);
    EXPECT_FALSE(isThere());
    EventPassManager::instance().TakePass();
    ASSERT_TRUE(isThere());
    EXPECT_EQ(getCrate()->GetStackSize(), 1);
    ShopManager::instance().PurchaseShopItem(getCrate(), {}, "Test", false);
    EXPECT_EQ(getCrate()->GetStackSize(), 0);
    Return();
    Do("away " + std::to_string(2 * getCrate()->refillPeriod));
    Travel(FIRST);
    Do("run 3");
    EXPECT_EQ(getCrate()->GetStackSize(), 2);
}

TEST_F(ShopInEventsTest, NoFilmPaysWhatTheEndTakesAway) {
    Travel(FIRST);
    for (const int secondsLeft : {86400, 240}) {
        const int64_t left = UserEventManager::instance().GetActivatedSchedule()->GetTimeLeftToEnd();
        Do("away " + std::to_string(left - secondsLeft));
        EXPECT_EQ(RewardVideoManager::instance().IsRewardVideoAllowed("TeaForAVideo_1"), secondsLeft > 240);
    }
    ViewManager::instance().CloseAllDialogs();
    Do("run 2");
    DialogHelper::DisplayStackableAdsDialog(false, true);  // may have been open since before
    Do("run 2");
    Do("tap acceptButton");
    Do("run 2");
    EXPECT_TRUE(ViewManager::instance().activeDialog()) << "nobody says why";
}

// Both places have the same stalls, but not the same things on them.
TEST_F(ShopInEventsTest, EachPlaceSellsWhatItHas) {
    const auto getCoins = [] { return ShopManager::instance().GetShopItemConfig("Points_1")->GetRewards(); };
    const auto getCrate = [] {
        return dynamic_cast<const PackRewardsShopItemConfig&>(*ShopManager::instance().GetShopItemConfig("Crate_Rare"))
            .GetPackRewards();
    };
    const Rewards coinsAtHome = getCoins();
    const auto crateAtHome = getCrate();
    Travel(FIRST);
    EXPECT_EQ(getCoins(), *RewardHelper::GetRewardsFromRewardSet("Points_1"));
    EXPECT_EQ(getCrate(), LootManager::instance().GetPackRewardsWithName("Crate_Rare"));
    Return();
    EXPECT_EQ(getCoins(), coinsAtHome);
    EXPECT_EQ(getCrate(), crateAtHome);
}

// A live event's own level is always the first.
TEST_F(ShopInEventsTest, WhatTheVillageHasUnlockedIsSoldThereToo) {
    const auto isSold = [] {
        const ShopManager& shop = ShopManager::instance();
        return shop.IsShopItemActive(shop.GetShopItemConfig("Crate_Epic").get());
    };
    EXPECT_FALSE(isSold());
    Village().prestigeModel.prestigeLevel = 2;
    Travel(FIRST);
    EXPECT_TRUE(isSold());
}

}  // namespace wendlow
