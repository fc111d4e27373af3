#include "economy/investments/InvestmentModel.h"
#include "rewards/kinds/QuantityRewards.h"
#include "shop/PurchaseLimits.h"
#include "tests/shop/ShopWorld.h"

namespace wendlow {

class PurchaseTest : public ShopWorld {
protected:
    PurchaseTest() {
        OpenShop(R"({"name": "Workers"})", R"({
            "commonValues": {"$type": "RewardShopItemConfig", "category": "Workers", "resourceCostName": "Premium",
                             "rewardSetOverride": "Purse"},
            "items": [
                {"$type": "RewardShopItemConfig", "name": "Purse", "resourceCostAmount": 10},
                {"$type": "RewardShopItemConfig", "name": "Barrel", "resourceCostAmount": 50, "rewardSetOverride": "Barrel"},
                {"$type": "RewardShopItemConfig", "name": "Hollow", "resourceCostAmount": 5, "rewardSetOverride": "Void"},
                {"$type": "RewardShopItemConfig", "name": "Crate", "resourceCostAmount": 5, "rewardSetOverride": "Crate"},
                {"$type": "RewardShopItemConfig", "name": "Cheaper", "resourceCostAmount": 10, "canRebuy": true,
                 "costTierModifiers": [0.75, 0.5]},
                {"$type": "RewardShopItemConfig", "name": "Daily",
                 "purchaseCountReset": {"purchaseCountRefillLimit": 1, "refillPeriod": 86400}},
                {"$type": "RewardShopItemConfig", "name": "Once", "resourceCostAmount": 1,
                 "purchaseCountReset": {"purchaseCountLimit": 1}}]})");
        Give("Premium", 100);
    }
};

TEST_F(PurchaseTest, PaysAndGetsOrNeither) {
    EXPECT_EQ(Buy("Purse"), 1);
    EXPECT_EQ(Amount("Premium"), 90);
    EXPECT_EQ(Amount("Workers"), 100);
    EXPECT_EQ(UserManager::instance().GetCounter("Purchase_Purse"), 1);

    LogWatch log;
    Give("Premium", -50);
    EXPECT_EQ(Buy("Barrel"), 0) << "the player has 40 and the barrel costs 50";
    EXPECT_EQ(Buy("Hollow"), 0) << "its reward set is missing, so nobody may pay for it";
    EXPECT_EQ(Buy("Crate"), 0) << "its loot table is missing";
    EXPECT_EQ(Amount("Premium"), 40);
    EXPECT_EQ(Amount("Workers"), 100);
}

TEST_F(PurchaseTest, TheLastOneIsSoldOnceThoughTwoQuestionsWereOpen) {
    LogWatch log;
    const ShopItem once = shop.GetShopItemConfig("Once");
    int granted = 0;
    for (int question = 0; question < 2; ++question)
        shop.PurchaseNoConfirmation(once, "Test", [&](const ShopItem&, const auto&) { ++granted; });
    EXPECT_EQ(granted, 1);
    EXPECT_EQ(Amount("Premium"), 99);
    EXPECT_FALSE(shop.IsShopItemActive(once.get()));
}

TEST_F(PurchaseTest, TheDailyGiftComesBackADayAfterItWasTaken) {
    LogWatch log;
    EXPECT_EQ(Buy("Daily"), 1);
    Pass(86390);
    EXPECT_EQ(Buy("Daily"), 0);
    Pass(20);
    EXPECT_EQ(Buy("Daily"), 1);
    EXPECT_EQ(Amount("Premium"), 100);

    // A clock that is set back neither brings a gift nor takes those of the following days.
    TimeManager::instance().SetServerTime(START);
    Pass(1);
    EXPECT_EQ(Buy("Daily"), 0);
    Pass(86401);
    EXPECT_EQ(Buy("Daily"), 1);
}

TEST_F(PurchaseTest, PurchasesInARowGetCheaperUntilThePlayerStops) {
    const double prices[] = {10, 7, 5, 5};
    for (const double price : prices) {
        const double before = Amount("Premium");
        ASSERT_EQ(Buy("Cheaper"), 1);
        EXPECT_EQ(before - Amount("Premium"), price);
    }
    ShopManager::CancelRebuy(shop.GetShopItemConfig("Cheaper").get());
    Buy("Cheaper");
    EXPECT_EQ(Amount("Premium"), 100 - 27 - 10);
}

// The market that ships, for a player who has just come to a village.
class ShippedMarketTest : public testing::Test, protected EconomyWorld {
protected:
    static constexpr const char* BUILDINGS[] = {"SkyHarbour", "Porter", "HoneyTerrace"};

    ShippedMarketTest() : EconomyWorld(false) { OpenIn(1); }

    void OpenIn(int prestigeLevel) {
        auto player = std::make_unique<UserModel>();
        player->prestigeModel.prestigeLevel = prestigeLevel;
        for (const char* name : BUILDINGS)
            player->investments[name].level = 10;
        SetPlayer(std::move(player));
        StartEconomy();
        RunRoutine(m_shop, m_shop.PreInitialize());
        RunRoutine(m_shop, m_shop.Initialize());
    }

    ShopManager& m_shop = ShopManager::instance();
};

TEST_F(ShippedMarketTest, NobodyPaysForCoinsThatWouldNotCome) {
    for (const char* name : BUILDINGS) {
        EXPECT_FALSE(m_shop.IsActiveShopCategory("Points")) << "before " << name << " works by itself";
        investments.GetInvestment(name)->automated = true;
    }
    ASSERT_TRUE(m_shop.IsActiveShopCategory("Points"));
    for (const ShopItem& item : m_shop.GetShopItemConfigsInCategory("Points"))
        for (const auto& reward : item->GetRewards())
            if (const auto* time = dynamic_cast<const TimeWarpReward*>(reward.get())) {
                EXPECT_GT(time->GetPotentialResources().Get("Points"), 0) << item->GetName();
            }
}

TEST_F(ShippedMarketTest, NobodyPaysForCoinsThatTheNextCycleTakesAway) {
    OpenIn(prestige.GetMaxLevels());
    for (const char* name : BUILDINGS)
        investments.GetInvestment(name)->automated = true;
    prestige.RefreshCycle();
    resources.SetResourceAmount("Premium", 1000);
    const auto buy = [this](const char* name) {
        const double before = resources.GetResourceAmount("Premium");
        m_shop.PurchaseShopItem(m_shop.GetShopItemConfig(name), nullptr, "Test", false);
        return resources.GetResourceAmount("Premium") < before;
    };
    EXPECT_TRUE(buy("Points_3"));
    NextFrame(prestige.GetCyclePeriod(1) - 590);
    LogWatch log;
    EXPECT_FALSE(buy("Points_3"));
    EXPECT_FALSE(buy("TimeWarp_1"));
    EXPECT_TRUE(buy("Workers_1"));
}

}  // namespace wendlow
