#include "BuildPaths.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ads/AdHocAdGameboardButton.h"
#include "shop/ads/AdHocOfferDialogs.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/ads/AdHocTradeGameboardButton.h"
#include "shop/store/IAPManager.h"
#include "shop/ui/InteractableDoober.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseDialog.h"
#include "workers/WorkerManager.h"

namespace wendlow {

// Draws the dialogs of offers and of the store into offer-*.png in the build folder, for the eye.
class OfferPictures : public ShellFixture {
protected:
    void Shoot(const std::string& name, int frames = 60) {
        Run(frames);
        ASSERT_NE(Views().activeDialog(), nullptr) << name;
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/offer-" + name + ".png"));
    }
    void ShootDialog(const std::string& name) {
        Shoot(name);
        Views().CloseAllDialogs();
        Settle();
    }
    template <class Button, class Offer>
    void TapOffer(const Offer* offer) {
        Button& button = SceneObject::Create("button").AddComponent<Button>();
        button.Populate(offer);
        button.OnClick();
    }
};

TEST_F(OfferPictures, Draw) {
    const AdHocRewardManager& offers = AdHocRewardManager::instance();
    TapOffer<AdHocAdGameboardButton>(dynamic_cast<const IVideoOfferConfig*>(offers.GetOffer("AdHocUpgradeCurrencyAd")));
    ShootDialog("Showman");
    WorkerManager::instance().SetWorkerLevel("Greta", 1);
    WorkerManager::instance().SetWorkerCards("Greta", 50);
    TapOffer<AdHocTradeGameboardButton>(
        dynamic_cast<const AdHocTradeOfferConfig*>(offers.GetOffer("TradeWorkerCardsForWorkers")));
    ShootDialog("Pedlar");

    auto* doober = ViewLibrary::Create<InteractableDoober>("AdHoc_LargeBalloon", nullptr);
    auto* balloon = Views().StackDialog<AdHocSoftCurrencyConfirmDialog>(true);
    ASSERT_NE(balloon, nullptr);
    balloon->Populate(VideoOfferOptions::Create("What a catch!"), {std::make_shared<ResourceReward>("Workers", 12)},
                      dynamic_cast<const IVideoOfferConfig*>(offers.GetOffer("BalloonBonusOffer")), doober);
    Shoot("Balloon");
    Tap(*Find("acceptButton"));
    Shoot("Film1", 120);
    Shoot("Film2", 240);
    Shoot("Film3", 240);
    Shoot("Film4", 150);
    Tap(*Find("doneButton"));
    ShootDialog("BalloonMultiplied");

    IAPManager::instance().Purchase("Premium_3", "Test", {});
    ShootDialog("Store");
}

}  // namespace wendlow
