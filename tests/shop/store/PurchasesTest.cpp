#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/resources/ResourceManager.h"
#include "platform/Platform.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/store/IAPManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {

// Purchases in the running game, with its own store and its own saves.
class PurchasesTest : public ShellFixture {
protected:
    void SetUp() override {
        ShellFixture::SetUp();
        before = GetPremium();
    }
    // As after a crash.
    void StartAnew() {
        Start();
        Run(60);
    }
    // How it ended; "nothing" when nobody heard of it.
    std::string Buy(const std::string& bundle, const std::string& button = "acceptButton") {
        std::string result = "nothing";
        IAPManager::instance().Purchase(bundle, "Test", [&](const IAPPurchase& purchase) {
            result = purchase.error.empty() ? "ok" : purchase.error;
        });
        for (int i = 0; i < 600 && !Views().IsActiveDialog("StorePurchaseDialog"); ++i)
            Run();
        Settle();
        Tap(*Find("StorePurchaseDialog")->FindDescendant(button));
        Run(60);
        return result;
    }
    static double GetPremium() { return ResourceManager::instance().GetResourceAmount("Premium"); }
    static void Break(const char* service, Fault fault) { Platform::Current().dispatcher.SetFault(service, fault); }

    double before = 0;
};

TEST_F(PurchasesTest, APurchaseIsGrantedRecordedAndKept) {
    EXPECT_EQ(Buy("Premium_1"), "ok");
    EXPECT_EQ(Buy("Premium_1"), "ok");
    const IAPManager& store = IAPManager::instance();
    EXPECT_EQ(GetPremium(), before + 120);
    EXPECT_EQ(store.GetBundlePurchaseCounter("Premium_1", GameMode::Default), 2);
    EXPECT_EQ(store.GetRealMoneySpentCounter(GameMode::Default), 198);
    EXPECT_FALSE(store.HasPendingPurchase());
    StartAnew();
    EXPECT_EQ(GetPremium(), before + 120);
}

TEST_F(PurchasesTest, WhoDoesNotPayGetsNothing) {
    EXPECT_EQ(Buy("Premium_1", "cancelButton"), "Purchase failed: UserCancelled");
    Break("store/Purchase", {Fault::Kind::Fail, {1, "PaymentDeclined", ""}});
    EXPECT_EQ(Buy("Premium_1"), "Purchase failed: PaymentDeclined");
    EXPECT_EQ(GetPremium(), before);
    EXPECT_EQ(Buy("Premium_1"), "ok");
}

// The store took the money and the game never heard of it; then the store never hears that the game has delivered.
TEST_F(PurchasesTest, WhatWasPaidIsGrantedOnceWhateverIsLost) {
    Break("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(Buy("Premium_1"), "Purchase failed: ConnectionError");
    EXPECT_EQ(GetPremium(), before);
    game.reset();
    game = std::make_unique<Game>(Game::Options{folder.path, {540, 960}, clock});
    Break("store/Confirm", {Fault::Kind::Fail});
    for (int i = 0; i < 3000 && !game->IsReady(); ++i)
        Run();
    Run(60);
    EXPECT_EQ(GetPremium(), before + 60);
    for (int i = 0; i < 2; ++i) {
        StartAnew();
        EXPECT_EQ(GetPremium(), before + 60);
    }
}

TEST_F(PurchasesTest, ASubscriptionIsGrantedOnceWheneverTheGameEnds) {
    for (int frames = 0; frames < 4; ++frames) {
        IAPManager::instance().Purchase("FullVIPMonthly", "Test", nullptr);
        Settle();
        Tap(*Find("StorePurchaseDialog")->FindDescendant("acceptButton"));
        for (int i = 0; i < 600 && !SubscriptionManager::IsVip(); ++i)
            Run();
        Run(frames);
        StartAnew();
        Run(120);
        EXPECT_EQ(GetPremium(), before + 100) << "killed " << frames << " frames after the grant";
        StartAnew();
        EXPECT_EQ(GetPremium(), before + 100);

        game.reset();
        std::filesystem::remove_all(folder.path);
        StartAnew();
    }
}

TEST_F(PurchasesTest, ASubscriptionIsRenewedOnItsLastDay) {
    const ShopManager& shop = ShopManager::instance();
    const auto isForSale = [&] {
        return ShopItemUIHelper::IsInteractable(shop.GetShopItemConfig("FullVIPMonthly").get());
    };
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    EXPECT_FALSE(isForSale());
    clock->Advance(29 * 86400);
    Run(120);
    Views().CloseAllDialogs();
    Settle();
    EXPECT_TRUE(isForSale());
    const double gifts = GetPremium();
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    EXPECT_EQ(GetPremium(), gifts + 100);
    EXPECT_FALSE(isForSale());
    clock->Advance(2 * 86400);
    StartAnew();
    EXPECT_TRUE(SubscriptionManager::IsVip());

    // Once it is over, its player hears of it when he is back.
    UserManager::instance().GetUser()->prestigeModel.prestigeLevel = 8;
    clock->Advance(31 * 86400);
    bool isTold = false;
    for (int i = 0; i < 3000 && !isTold; ++i) {
        Views().Announce(Announcement::Sale, [] { return false; });  // the market always has something to say
        Run();
        isTold = GetDialog() == "SubscriptionCategoryInterstitialDialog";
        if (!isTold)
            Views().CloseAllDialogs();
    }
    EXPECT_TRUE(isTold);
    EXPECT_FALSE(SubscriptionManager::IsVip());
    Run(60);
    EXPECT_EQ(GetDialog(), "SubscriptionCategoryInterstitialDialog") << "it has something to offer";
}

// The player pays for what he has seen, though the game ends before the store delivers and the sale is over by then.
TEST_F(PurchasesTest, ASaleIsDeliveredAsItWasPaid) {
    const auto sale = std::make_shared<DynamicRewardsShopItemConfig>();
    sale->name = "Bargain";
    sale->category = ShopCategory::HIDDEN;
    sale->AddBaseRewards({std::make_shared<ResourceReward>("Premium", 77)});
    IAPShopItemConverterConfig price;
    price.minRealMoneyValue = 199;
    const auto item = price.ConvertToIAP(sale, 1);
    ASSERT_TRUE(item);
    ShopManager::instance().AddShopItemConfig(item);
    Break("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(Buy(item->GetIAPBundleName()), "Purchase failed: ConnectionError");
    for (int i = 0; i < 2; ++i) {
        StartAnew();
        EXPECT_EQ(GetPremium(), before + 77);
    }
}

}  // namespace wendlow
