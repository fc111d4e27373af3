#include "shop/SmartShopItemModels.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/smart/SmartShopSystemHelper.h"
#include "tests/shop/ShopWorld.h"

namespace wendlow {

class SmartShopTest : public ShopWorld {
protected:
    void OpenSales() {
        OpenShop(R"({"$type": "DynamicShopCategoryConfig", "name": "DynamicSale", "lootModifier": 0.5,
            "staticBundleItems": [{"shopItem": {"$type": "RewardShopItemConfig", "name": "Fair", "rewardSetOverride": "Purse",
                "prereqs": [{"$type": "FlagPrerequisite", "key": "Fair", "value": true}]}}],
            "dynamicBundleItems": [{"name": "MarketDay", "duration": 86400, "smartShopSaleConfigs": [
                {"$type": "DynamicPriceSmartShopSaleConfig", "name": "Early", "rewardSet": "Barrel", "offerValue": 3,
                 "resourceNameCost": "Premium", "durationTime": 3600, "cooldownTime": 600},
                {"$type": "DynamicPriceSmartShopSaleConfig", "name": "Empty", "rewardSet": "Void", "durationTime": 60},
                {"$type": "DynamicPriceSmartShopSaleConfig", "name": "Late", "rewardSet": "Purse",
                 "resourceNameCost": "Premium", "durationTime": 7200}]}]})",
                 "{}");
    }
    // Runs the shop's clock up to that many seconds after the start.
    std::string GetSaleAt(int64_t seconds) {
        while (Now() < m_start + seconds)
            Pass(std::min<int64_t>(600, m_start + seconds - Now()));
        Pass(0);
        const ShopItems& items = shop.GetShopItemConfigsInCategory("DynamicSale");
        return items.empty() ? "" : items.front()->GetName();
    }
    void OpenTrader(int places) {
        WriteConfig("WorkersConfig", R"({"workerFileNames": {"People": false}, "levels": {"cardCosts": [1, 5, 10]}})");
        WriteConfig("workers/People", R"([{"name": "Ann", "rarity": "Common"}, {"name": "Ben", "rarity": "Rare"},
                                          {"name": "Cat", "rarity": "Epic"}])");
        WriteConfig("prestige/Levels",
                    R"([{"name": "One", "maxWorkerLevel": 9, "investments": [{"name": "Ship"}, {"name": "Cart"},
            {"name": "Mill", "automation": {"workerLevels": {"Ben": 1}}},
            {"name": "Forge", "automation": {"workerLevels": {"Ann": 2, "Cat": 1}}}]}])");
        OpenShop(R"({"$type": "SmartWorkerCardShopCategoryConfig", "name": "BlackMarket", "maxItems": )" +
                     std::to_string(places) + R"(, "canRebuy": true,
            "rarityToRewardAmount": [{"rarity": "Common", "value": 2}, {"rarity": "Rare", "value": 1}],
            "maxPurchaseCountFallback": 3, "resourceCostAmountFallback": 30, "costModifierFallback": 15})",
                 "{}");
    }
    std::string GetHelpersForSale() {
        std::string names;
        for (const ShopItem& item : shop.GetShopItemConfigsInCategory("BlackMarket"))
            names += item->GetName() + " ";
        return names;
    }

    int64_t m_start = Now();
};

TEST_F(SmartShopTest, SalesTakeTurnsAndTheLastOneRepeats) {
    LogWatch log;
    OpenSales();
    EXPECT_EQ(GetSaleAt(0), "Early");
    EXPECT_EQ(GetSaleAt(3590), "Early");
    EXPECT_EQ(GetSaleAt(4210), "Late") << "the empty one is passed over";
    EXPECT_EQ(GetSaleAt(40000), "Late");
    EXPECT_EQ(GetSaleAt(95000), "Early") << "a new day at the market";
}

TEST_F(SmartShopTest, WhatHasAFixedTimeGoesBeforeAllSales) {
    LogWatch log;
    OpenSales();
    EXPECT_EQ(GetSaleAt(600), "Early");
    UserManager::instance().SetFlag("Fair", true);
    EXPECT_EQ(GetSaleAt(3000), "Early") << "until the stall is filled anew";
    Finish(shop.Reset(true));
    EXPECT_EQ(GetSaleAt(3001), "Fair");

    UserManager::instance().SetFlag("Fair", false);
    EXPECT_EQ(GetSaleAt(3610), "Early");
    UserManager::instance().SetFlag("Fair", true);
    EXPECT_EQ(GetSaleAt(8000), "Fair") << "once that sale has left";
}

TEST_F(SmartShopTest, AClockThatWasSetBackDoesNotProlongASale) {
    LogWatch log;
    OpenSales();
    m_start -= 1'000'000;
    TimeManager::instance().SetServerTime(m_start);
    EXPECT_EQ(GetSaleAt(0), "Early");
    EXPECT_EQ(GetSaleAt(4210), "Late");
    EXPECT_EQ(GetSaleAt(95000), "Early");
}

TEST_F(SmartShopTest, ASaleIsSoldOnceAtItsPart) {
    LogWatch log;
    OpenSales();
    Give("Premium", 1000);
    const ShopItem sale = shop.GetShopItemConfig("Early");
    ASSERT_TRUE(sale);
    NextFrame(5);
    EXPECT_EQ(Buy(sale), 1);
    EXPECT_EQ(Buy(sale), 0);
    EXPECT_EQ(Amount("Premium"), 1000 - 34) << "a third of 100, in whole sunstones";
    EXPECT_EQ(Amount("Workers"), 1000);
    EXPECT_EQ(SmartShopSystemHelper::GetSmartLootOddModifierForReward("Points"), 1);
}

TEST_F(SmartShopTest, ThePortraitTraderOffersThePlayersOwnHelpers) {
    LogWatch log;
    OpenTrader(4);
    Give("Premium", 100);
    Give("Workers", 1000);
    EXPECT_EQ(GetHelpersForSale(), "Ann Ben ") << "no epic ones are set up";

    // A new helper costs sunstones, further portraits tea, and more each time.
    EXPECT_EQ(Buy("Ann"), 1);
    EXPECT_EQ(Amount("Premium"), 100 - 2 * 2);
    EXPECT_EQ(Buy("Ann"), 1);
    EXPECT_EQ(Amount("Workers"), 1000 - 45);

    // It remembers over a restart how many were sold, and begins anew with the day.
    Finish(shop.PreInitialize());
    Finish(shop.Reset(true));
    EXPECT_EQ(GetHelpersForSale(), "Ann Ben ");
    EXPECT_EQ(Buy("Ann"), 1);
    EXPECT_EQ(Buy("Ann"), 0);
    StatisticManager::dailyStatisticsResetEvent.Raise();
    EXPECT_EQ(Buy("Ann"), 1);
    EXPECT_EQ(UserManager::instance().GetCounter("Purchase_Ann"), 4);
}

// The player has gone on with another device, whose trader has somebody else today.
TEST_F(SmartShopTest, ThePortraitTraderPacksUpWithThePlayersState) {
    LogWatch log;
    OpenTrader(1);
    const std::string here = GetHelpersForSale();
    const std::string there = here == "Ann " ? "Ben" : "Ann";
    UserManager::instance().ResetSmartShopCategory("BlackMarket");
    auto model = std::make_shared<PurchaseCounterShopItemModel>();
    model->name = there;
    SmartShopSystemHelper::RecordSmartShopItem("BlackMarket", model, true);
    Finish(shop.Reset(true));
    EXPECT_EQ(GetHelpersForSale(), there + " ");
}

TEST_F(SmartShopTest, RewardsAreWorthWholeAmountsOfTheirPrice) {
    LogWatch log;
    EXPECT_EQ(RewardCostConfig::ConvertCost(7, 2.5), 17);
    EXPECT_EQ(RewardCostConfig::RevertCost(17, 2.5), 6);
    EXPECT_EQ(RewardCostConfig::ConvertCost(7, 0), 7) << "what has no price counts as it is";
}

}  // namespace wendlow
