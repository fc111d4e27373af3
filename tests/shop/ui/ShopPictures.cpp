#include "BuildPaths.h"
#include "collection/CollectionDialogs.h"
#include "collection/GachaBoxManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/ui/ScrollView.h"
#include "platform/Platform.h"
#include "platform/ads/EmbeddedAds.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/ShopDialogs.h"
#include "tests/shop/ui/ShopFixture.h"

namespace wendlow {
namespace {

// Draws the market and its dialogs into the build folder.
class ShopPictures : public ShopFixture {
protected:
    void Shoot(const std::string& name) {
        Run(60);
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/shop-" + name + ".png"));
    }
};

TEST_F(ShopPictures, Shots) {
    game->GetApplication().Resize({1080, 1920});
    Give("Premium", 40);
    OpenMarket("TimeWarp");
    Shoot("covered");
    Views().UnloadActiveScreen();
    Run(60);
    Automate();
    Run(120);
    CloseDialogs();
    for (const auto& category : ShopManager::instance().GetShopCategoryConfigs()) {
        OpenMarket(category->name);
        Shoot(category->name);
    }
    Give("Premium", 500);
    ShopManager& shop = ShopManager::instance();
    for (const char* item : {"TimeWarp_3", "Crate_Rare", "Microboost_Both"}) {
        shop.PurchaseShopItem(shop.GetShopItemConfig(item), {}, "Test");
        Shoot(std::string("buy-") + item);
        Views().CloseAllDialogs();
        Run(20);
    }
    const ShopItems& sales = shop.GetShopItemConfigsInCategory(ShopCategory::DYNAMIC_SALE);
    if (!sales.empty()) {
        DialogHelper::DisplaySmartCategoryInterstitialDialog(sales.front(), "New in the market", "new_bundle", false);
        Shoot("sale");
        Views().CloseAllDialogs();
        Run(20);
    }
    const ShopItems& cards = shop.GetShopItemConfigsInCategory(ShopCategory::BLACK_MARKET_WORKERS);
    if (!cards.empty()) {
        shop.PurchaseShopItem(cards.front(), {}, "Test");
        Shoot("buy-portraits");
        Views().CloseAllDialogs();
        Run(20);
    }
    DialogHelper::DisplayStackableAdsDialog(false, true);
    Shoot("stackable-ads");
    Views().CloseAllDialogs();
    Run(20);
    Give("LootBoxToken", 60);
    DialogHelper::DisplayMysteryBoxDialog(GachaBoxManager::instance().GetGachaBoxConfig("MysteryBox"));
    Shoot("mystery-box");
    EmbeddedAds& ads = dynamic_cast<EmbeddedAds&>(*Platform::Current().ads);
    ads.SetUnavailable(true);
    Shoot("mystery-box-without-film");
    ads.SetUnavailable(false);
    Views().CloseAllDialogs();

    clock->Advance(86400);  // it is Saturday
    Run(120);
    CloseDialogs();
    OpenMarket("DynamicSale");
    Shoot("weekend");
    UserManager::instance().GetUser()->prestigeModel.prestigeLevel = 8;
    Views().UnloadActiveScreen();
    Run(60);
    CloseDialogs();
    OpenMarket("Subscription");
    Shoot("subscription");
    DialogHelper::DisplaySubscriptionCategoryInterstitialDialog({}, {}, true);
    Shoot("subscriptions");
    Views().CloseAllDialogs();
    SubscriptionManager::instance().StartSubscription("FullVIPMonthly");
    Shoot("subscribed");
    ads.SetOfferWall(0);
    Run(70);
    Views().activeScreen()->GetObject().GetComponentInChildren<ScrollView>()->SetVerticalPosition(0);
    Shoot("offer-wall");
}

}  // namespace
}  // namespace wendlow
