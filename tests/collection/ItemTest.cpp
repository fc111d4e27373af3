#include "collection/ItemManager.h"
#include "collection/ItemsConfig.h"
#include "shop/store/IAPManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {
namespace {

class ItemTest : public SmallEconomy {
protected:
    ItemTest() {
        WriteConfig("ItemsConfig", R"({"items": [
            {"name": "Sail", "type": "Simple", "limit": 3, "applicationLimit": 2,
             "effects": [{"$type": "MultiplyTraitEffect", "trait": "InvestmentSpeed_Mill", "multiple": 2}]},
            {"name": "Axle", "type": "EventBadge",
             "effects": [{"$type": "ModifyTraitBaseEffect", "trait": "InvestmentSpeed_Forge", "delta": 5}]},
            {"name": "Charm", "type": "Crafted", "forceApplyOnly": true,
             "effects": [{"$type": "MultiplyTraitEffect", "trait": "InvestmentSpeed_Mill", "multiple": 10}]},
            {"name": "Closed", "type": "Simple", "prereqs": [{"$type": "DisabledPrerequisite", "disabled": true}]}]})");
        WriteConfig("IAPConfig", R"({"disabled": true, "bundlesFileNames": {"All": false}})");
        WriteConfig("iap_bundles/All", R"({"bundles": [{"name": "Month", "androidProductId": "month"}]})");
        WriteConfig("SubscriptionsConfig", R"({"subscriptions": [{"name": "Month", "shopItemConfigName": "Month",
            "duration": 2592000, "items": {"Sail": 1}}]})");
        StartEconomy();
        RunRoutine(IAPManager::instance(), IAPManager::instance().PreInitialize());
        RunRoutine(subscriptions, subscriptions.PreInitialize());
        RunRoutine(subscriptions, subscriptions.Initialize());
        RunRoutine(items, items.PreInitialize());
        RunRoutine(items, items.Initialize());
        InvestmentManager::instance().GetInvestment("Mill", true)->level = 1;
        InvestmentManager::instance().GetInvestment("Forge", true)->level = 1;
        Restart();
        m_mill = GetSpeed("Mill"), m_forge = GetSpeed("Forge");
    }
    // As a restart of the session does it: the traits are new, and then each feature begins anew.
    void Restart() {
        game.initialized = false;
        StartEconomy();
        RunRoutine(items, items.Reset(true));
        game.initialized = true;
    }
    double GetSpeed(const std::string& building) {
        NextFrame();
        return traits.GetTraitValue("InvestmentSpeed_" + building);
    }
    double GetMillFactor() { return GetSpeed("Mill") / m_mill; }
    double GetForgeGain() { return GetSpeed("Forge") - m_forge; }

    ItemManager& items = ItemManager::instance();
    SubscriptionManager& subscriptions = SubscriptionManager::instance();

private:
    double m_mill = 1, m_forge = 0;
};

TEST_F(ItemTest, ActsOnceForEachOneUpToItsLimit) {
    for (const auto& [count, factor] : {std::pair(1, 2), {2, 4}, {3, 4}, {2, 4}, {1, 2}, {0, 1}, {-5, 1}}) {
        items.SetItemCount("Sail", count);
        EXPECT_EQ(GetMillFactor(), factor) << count;
        Restart();
        EXPECT_EQ(GetMillFactor(), factor) << count << " after a restart";
        RunRoutine(items, items.Reset(false));
        EXPECT_EQ(GetMillFactor(), 1) << "between two places to play";
        RunRoutine(items, items.Reset(true));
        EXPECT_EQ(GetMillFactor(), factor) << count << " there";
    }
    EXPECT_TRUE(items.GetItems(GameMode::Default)->empty());

    items.AddItem("Axle", 1);
    const double gain = GetForgeGain();
    EXPECT_GT(gain, 0);
    Restart();
    Restart();
    EXPECT_EQ(GetForgeGain(), gain);
    items.SetItemCount("Axle", 0);
    EXPECT_EQ(GetForgeGain(), 0);
}

TEST_F(ItemTest, ASubscriptionLendsItsItemsForItsTerm) {
    subscriptions.StartSubscription("Month");
    EXPECT_EQ(GetMillFactor(), 2);
    EXPECT_EQ(items.GetItemCount("Sail"), 0);
    EXPECT_EQ(items.GetItemCount("Sail", true), 1);
    items.AddItem("Sail", 1);
    EXPECT_EQ(GetMillFactor(), 4);
    items.SetItemCount("Sail", 0);
    EXPECT_EQ(GetMillFactor(), 2) << "the lent one stays";
    items.AddItem("Sail", 1);
    subscriptions.CancelSubscription("Month");
    EXPECT_EQ(GetMillFactor(), 2) << "his own stays";
    Restart();
    EXPECT_EQ(GetMillFactor(), 2);
}

TEST_F(ItemTest, MoreThanThePlayerCanHaveIsRefused) {
    items.AddItem("Sail", 2);
    const LogWatch log;
    items.AddItem("Sail", 2);
    items.AddItem("Sail", std::numeric_limits<int>::max());
    items.AddItem("Nothing", 1);
    EXPECT_EQ(items.GetItemCount("Sail"), 2);
    items.AddItem("Sail", 1);
    EXPECT_EQ(items.GetItemCount("Sail"), 3);
}

TEST_F(ItemTest, WhatActsByForceAloneNeverActsByItself) {
    items.AddItem("Charm", 1);
    Restart();
    EXPECT_EQ(GetMillFactor(), 1);
    items.ApplyItemEffects("Charm", true);
    items.ApplyItemEffects("Charm", true);
    EXPECT_EQ(GetMillFactor(), 10);
}

TEST_F(ItemTest, IsNewUntilSeenAndAgainWithTheNextOne) {
    const std::vector<ItemType> shown{ItemType::Simple, ItemType::EventBadge};
    items.AddItem("Charm", 1);
    items.AddItem("Closed", 1);
    EXPECT_FALSE(items.IsAnyItemMarkedNew(shown));
    items.AddItem("Sail", 2);
    EXPECT_TRUE(items.IsAnyItemMarkedNew(shown));
    items.MarkItemAsOld(items.GetItemConfig("Sail"));
    EXPECT_FALSE(items.IsAnyItemMarkedNew(shown));
    items.SetItemCount("Sail", 1);
    items.SetItemCount("Sail", 2);
    EXPECT_FALSE(items.IsAnyItemMarkedNew(shown));
    items.AddItem("Sail", 1);
    EXPECT_TRUE(items.IsAnyItemMarkedNew(shown));
}

}  // namespace
}  // namespace wendlow
