/*
 * Plays purchases through the whole running game: a test asks for a bundle, taps a button in the
 * store's dialog, lets frames pass and then reads the Premium balance, the counters or the
 * subscriptions. Trouble is arranged beforehand as a fault on one of the store's services, such as
 * a lost reply or a refusal. Starting the game anew over the same folder shows whether a grant was
 * saved, and whether it is given out a second time. Expected balances are sums on top of what the
 * player had at the start.
 */
#include <fstream>

#include "content/localization/LocalizationManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/app/Application.h"
#include "platform/Database.h"
#include "platform/Platform.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IAPPlatformManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// Purchases in the running game, with its own store and its own saves.
class PurchasesTest : public ShellFixture {
protected:
    // The balance comes from the running ResourceManager, so it can only be read after the base
    // has set up the game.
    void SetUp() override {
        ShellFixture::SetUp();
        before = GetPremium();
    }
    // As after a crash.
    void StartAnew() {
        // The 60 frames leave time for what the new game still has to fetch from the store, so a
        // balance read right after this call already counts it.
        Start();
        Run(60);
    }
    // How it ended; "nothing" when nobody heard of it.
    std::string Buy(const std::string& bundle, const std::string& button = "acceptButton",
                    const ShopItem& item = nullptr) {
        const auto result = std::make_shared<std::string>("nothing");  // the store may answer later
        // The callback holds its own share of the string, so an answer that comes after Buy has
        // returned still writes to living memory.
        const auto onEnd = [result](const IAPPurchase& purchase) {
            *result = purchase.error.empty() ? "ok" : purchase.error;
        };
        IAPManager::instance().Purchase(bundle, "Test", onEnd, item);
        // Gives the purchase up to 600 frames to open the store's dialog. If an earlier purchase
        // has already opened one, the loop ends at once and the tap below goes to that one.
        for (int i = 0; i < 600 && !Views().IsActiveDialog("StorePurchaseDialog"); ++i)
            Run();
        Settle();
        Tap(*Find("StorePurchaseDialog")->FindDescendant(button));
        Run(60);
        return *result;
    }
    // The store takes the money, and the game doesn't hear of it.
    void BuyUnheard(const std::string& bundle) {
        Break("store/Purchase", {Fault::Kind::LoseReply});
        // A lost reply looks like a failed call to the game, so the buyer hears of a
        // ConnectionError although he has paid. The dialogs are closed afterwards so that the next
        // purchase starts with a clear screen.
        EXPECT_EQ(Buy(bundle), "Purchase failed: ConnectionError");
        Views().CloseAllDialogs();
    }
    // For $1.99, like others.
    static std::shared_ptr<IAPShopItemConfig> MakeSale(const char* name, double premium) {
        const auto sale = std::make_shared<DynamicRewardsShopItemConfig>();
        sale->name = name;
        sale->category = ShopCategory::HIDDEN;
        sale->AddBaseRewards({std::make_shared<ResourceReward>("Premium", premium)});
        IAPShopItemConverterConfig price;
        // In cents. All sales made here cost the same, so a price can't tell two of them apart;
        // their names and rewards can.
        price.minRealMoneyValue = 199;
        return price.ConvertToIAP(sale, 1);
    }
    // Hands over the item along with its bundle, so that the purchase is tied to this very sale
    // and not just to its price.
    std::string BuySale(const std::shared_ptr<IAPShopItemConfig>& sale) {
        return Buy(sale->GetIAPBundleName(), "acceptButton", sale);
    }
    static double GetPremium() { return ResourceManager::instance().GetResourceAmount("Premium"); }
    // Must be called before the request that it is to hit. A fault is used up by one call unless
    // its `times` says otherwise.
    static void Break(const char* service, Fault fault) { Platform::Current().dispatcher.SetFault(service, fault); }

    // What expected balances are counted from. A test may move it forward, as the one about a
    // renewal and a change does when the gifts of the first term are in.
    double before = 0;
};

TEST_F(PurchasesTest, APurchaseIsGrantedRecordedAndKept) {
    EXPECT_EQ(Buy("Premium_1"), "ok");
    EXPECT_EQ(Buy("Premium_1"), "ok");
    const IAPManager& store = IAPManager::instance();
    // Each purchase brings 60 Premium for 99 cents, so two make 120 and 198. The balance after the
    // restart shows that both were saved and neither is granted again.
    EXPECT_EQ(GetPremium(), before + 120);
    EXPECT_EQ(store.GetBundlePurchaseCounter("Premium_1", GameMode::Default), 2);
    EXPECT_EQ(store.GetRealMoneySpentCounter(GameMode::Default), 198);
    EXPECT_FALSE(store.HasPendingPurchase());
    StartAnew();
    EXPECT_EQ(GetPremium(), before + 120);
}

TEST_F(PurchasesTest, WhoTapsTwicePaysOnceAndIsNotAskedToWaitAfterwards) {
    IAPManager::instance().Purchase("Premium_1", "Test", nullptr);
    // The second request is turned away without a call to its callback, hence "nothing". Buy then
    // taps the dialog that the first request opened, and the 60 of that one arrive.
    EXPECT_EQ(Buy("Premium_1"), "nothing");
    EXPECT_EQ(GetPremium(), before + 60);
    // A request made during another can bring up the PurchasePending message; it must not outlast
    // the purchase that it was about.
    EXPECT_EQ(GetDialog(), "none");
}

TEST_F(PurchasesTest, WhoDoesNotPayGetsNothing) {
    EXPECT_EQ(Buy("Premium_1", "cancelButton"), "Purchase failed: UserCancelled");
    Break("store/Purchase", {Fault::Kind::Fail, {1, "PaymentDeclined", ""}});
    EXPECT_EQ(Buy("Premium_1"), "Purchase failed: PaymentDeclined");
    EXPECT_EQ(GetPremium(), before);
    // Succeeds because the fault was used up by the purchase before, and neither the cancelled nor
    // the declined one is left pending to block it.
    EXPECT_EQ(Buy("Premium_1"), "ok");
}

// The store took the money and the game never heard of it; then the store never hears that the game has delivered.
TEST_F(PurchasesTest, WhatWasPaidIsGrantedOnceWhateverIsLost) {
    Break("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(Buy("Premium_1"), "Purchase failed: ConnectionError");
    EXPECT_EQ(GetPremium(), before);
    // Built by hand and not by StartAnew, which runs frames at once: the fault on store/Confirm
    // has to be in place before the first frame in which the new game could deliver.
    game.reset();
    game = std::make_unique<Game>(Game::Options{folder.path, {540, 960}, clock});
    Break("store/Confirm", {Fault::Kind::Fail});
    for (int i = 0; i < 3000 && !game->IsReady(); ++i)
        Run();
    Run(60);
    EXPECT_EQ(GetPremium(), before + 60);
    // The store has not heard of the delivery and may offer the purchase again at each start. The
    // game has to recognise it as delivered, so the gain stays at 60 and doesn't become 120.
    for (int i = 0; i < 2; ++i) {
        StartAnew();
        EXPECT_EQ(GetPremium(), before + 60);
    }
}

// The store answers while the game logs in anew, and the state of the player is about to be replaced.
TEST_F(PurchasesTest, WhatComesDuringARestartOfTheSessionIsKept) {
    IAPManager::instance().Purchase("Premium_1", "Test", nullptr);
    Settle();
    Tap(*Find("StorePurchaseDialog")->FindDescendant("acceptButton"));
    // No frames are run between the tap and the restart, so that the answer falls into the new
    // login.
    SessionManager::instance().RestartSession(false, false);
    // IsReady is asked first, so the balance is not read while the state is still being loaded.
    // The later restart shows that the grant went into the state that is kept, not into the one
    // that was replaced.
    EXPECT_TRUE(RunUntil([&] { return GameManager::IsReady() && GetPremium() == before + 60; }));
    Run(60);
    StartAnew();
    EXPECT_EQ(GetPremium(), before + 60);
}

// A tablet saves the same player while the store on the phone takes its time, so the phone takes up that state.
TEST_F(PurchasesTest, WhatIsPaidArrivesAlsoWhenAnotherDeviceHasSavedMeanwhile) {
    const auto other = UserManager::instance().GetUser(GameMode::Default)->Clone();
    const auto sale = MakeSale("SaleOfToday", 70);
    for (const bool isPaid : {true, false}) {
        Break("store/Purchase", {isPaid ? Fault::Kind::Late : Fault::Kind::Fail, {1, "PaymentDeclined", ""}, 60});
        IAPManager::instance().Purchase(sale->GetIAPBundleName(), "Test", nullptr, sale);
        ASSERT_TRUE(RunUntil([&] { return Views().IsActiveDialog("StorePurchaseDialog"); }));
        Settle();
        Tap(*Find("StorePurchaseDialog")->FindDescendant("acceptButton"));
        // Takes the state from before both rounds, with a balance of `before`. That is why the
        // second round expects a gain of 0, though the first one had brought 70. A clone goes in
        // each time, so `other` itself stays unchanged.
        UserManager::instance().SetUser(other->Clone());
        Run(120);
        EXPECT_FALSE(IAPManager::instance().HasPendingPurchase());
        EXPECT_EQ(GetPremium(), before + (isPaid ? 70 : 0));
    }
}

TEST_F(PurchasesTest, ASubscriptionBoughtOnAnotherDeviceHoldsAtOnce) {
    // Writes the subscription into the player's state as soon as it is loaded, as if the other
    // device had saved it. The restart below is what triggers this.
    const Connection login = SessionManager::userLoadedEvent.Subscribe([] {
        SubscriptionModel& model = UserManager::instance().GetUser(GameMode::Default)->subscriptions["FullVIPMonthly"];
        model.isActive = true;
        model.startTime = Now();
        model.expireDate = Now() + 30 * 86400;
        // One entry for each of the 30 days. Zero means that the day hasn't been collected, so the
        // gift of the first day is still due.
        model.collectionTimes.assign(30, 0);
    });
    SessionManager::instance().RestartSession(false, false);
    ASSERT_TRUE(RunUntil([] { return GameManager::IsReady(); }));
    Run(120);
    EXPECT_TRUE(SubscriptionManager::IsVip());
    EXPECT_EQ(GetPremium(), before + 100) << "the first day's gift";
}

TEST_F(PurchasesTest, ASubscriptionIsGrantedOnceWheneverTheGameEnds) {
    // Ends the game 0 to 3 frames after the subscription became active, when saving, gift and
    // confirmation may have got to different points. Wherever it stops, the first 100 must be
    // there exactly once.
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

        // The game goes first because it works on files in this folder. With the saves gone, the
        // next round has a new player without a subscription, whose balance is `before` again.
        game.reset();
        std::filesystem::remove_all(folder.path);
        StartAnew();
    }
}

TEST_F(PurchasesTest, ASubscriptionThatEndedByAClockThatWasAheadGoesOn) {
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    // The steps add up: 40 days ahead is past the 30 days of the term, the second step leads back
    // to the start, and the third to 1.1 days after it. Setting the clock back doesn't revive the
    // subscription by itself; it is active again after the third step.
    for (const auto& [days, isVip] : {std::pair{40.0, false}, {-40.0, false}, {1.1, true}}) {
        // The clock jumps while the game is paused, as it would in the background, and the game
        // finds out after it resumes.
        Application::Current().SetPaused(true);
        Run(60);
        clock->SetUtc(clock->GetUtcSeconds() + days * 86400);
        Application::Current().SetPaused(false);
        Run(200);
        EXPECT_EQ(SubscriptionManager::IsVip(), isVip) << days;
    }
    // 100 for the first day and 20 for each of the other 29, which makes 680. All of it was due
    // when the clock was 40 days ahead, so the same days must pay nothing when they come again.
    EXPECT_EQ(GetPremium(), before + 100 + 29 * 20) << "each day was paid once";
}

TEST_F(PurchasesTest, ASubscriptionIsRenewedOnItsLastDay) {
    const ShopManager& shop = ShopManager::instance();
    const auto isForSale = [&] {
        return ShopItemUIHelper::IsInteractable(shop.GetShopItemConfig("FullVIPMonthly").get());
    };
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    EXPECT_FALSE(isForSale());
    // Leads to the last of the 30 days, when the shop offers the subscription again.
    clock->Advance(29 * 86400);
    Run(120);
    Views().CloseAllDialogs();
    Settle();
    EXPECT_TRUE(isForSale());
    // Read after the gifts of the days gone by, so that the difference is the renewal's alone:
    // another first day, for 100.
    const double gifts = GetPremium();
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    EXPECT_EQ(GetPremium(), gifts + 100);
    EXPECT_FALSE(isForSale());
    // 29 + 2 = 31 days after the first purchase, so only the second term can keep the subscription
    // active.
    clock->Advance(2 * 86400);
    StartAnew();
    EXPECT_TRUE(SubscriptionManager::IsVip());
}

// The game asks what is open with the store while the player is asked to pay for the next term: the store then delivers
// the running term, too.
TEST_F(PurchasesTest, ARenewalIsAskedForOnce) {
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    clock->Advance(29 * 86400);
    Run(120);
    Views().CloseAllDialogs();
    Settle();
    IAPManager::instance().Purchase("FullVIPMonthly", "Test", nullptr);
    ASSERT_TRUE(RunUntil([&] { return Views().IsActiveDialog("StorePurchaseDialog"); }));
    // The delivery that this brings is of the same product as the renewal in the open dialog. It
    // must not pass for the answer to it: the dialog stays, and once cancelled it neither returns
    // nor leaves a pending purchase.
    IAPPlatformManager::instance().RestoreTransactions([](bool) {});
    Run(120);
    ASSERT_TRUE(Views().IsActiveDialog("StorePurchaseDialog"));
    Tap(*Find("StorePurchaseDialog")->FindDescendant("cancelButton"));
    Run(120);
    EXPECT_NE(GetDialog(), "StorePurchaseDialog");
    EXPECT_FALSE(IAPManager::instance().HasPendingPurchase());
}

// The player pays for what he has seen, though the game ends before the store delivers and the sale is over by then.
TEST_F(PurchasesTest, ASaleIsDeliveredAsItWasPaid) {
    Break("store/Purchase", {Fault::Kind::LoseReply});
    // The sale is not added to ShopManager, so after the restart the 77 have to come from what was
    // saved with the purchase.
    EXPECT_EQ(BuySale(MakeSale("Bargain", 77)), "Purchase failed: ConnectionError");
    for (int i = 0; i < 2; ++i) {
        StartAnew();
        EXPECT_EQ(GetPremium(), before + 77);
    }
}

// Its dialog was left open, and the market has another one for that price by now.
TEST_F(PurchasesTest, ASaleThatHasLeftTheMarketIsDeliveredAsItWasShown) {
    // The shop knows only this sale of the two. If the delivery were looked up by price, it would
    // bring 5 instead of 77.
    ShopManager::instance().AddShopItemConfig(MakeSale("Newer", 5));
    EXPECT_EQ(BuySale(MakeSale("Bargain", 77)), "ok");
    EXPECT_EQ(GetPremium(), before + 77);
}

// Whether the first one was paid isn't known when he wants the second. He gets it, and can then buy the other.
TEST_F(PurchasesTest, SalesOfOnePriceAreNotMixedUp) {
    Break("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(BuySale(MakeSale("Bargain", 77)), "Purchase failed: ConnectionError");
    Views().CloseAllDialogs();
    const auto other = MakeSale("Other", 5);
    // Asking for the second sale brings in the 77 of the first, but not yet its own 5. Those come
    // when it is bought for itself, which makes 82 in all.
    IAPManager::instance().Purchase(other->GetIAPBundleName(), "Test", nullptr, other);
    Run(120);
    EXPECT_EQ(GetPremium(), before + 77);
    Views().CloseAllDialogs();
    EXPECT_EQ(BuySale(other), "ok");
    EXPECT_EQ(GetPremium(), before + 77 + 5);
}

TEST_F(PurchasesTest, AfterALostConfirmationTheNextPurchaseIsANewOne) {
    // The first purchase stays unconfirmed in the store, so the second could be mistaken for its
    // repetition and bring nothing. Two grants of 60 show that it isn't.
    Break("store/Confirm", {Fault::Kind::Fail});
    EXPECT_EQ(Buy("Premium_1"), "ok");
    EXPECT_EQ(Buy("Premium_1"), "ok");
    EXPECT_EQ(GetPremium(), before + 120);
}

TEST_F(PurchasesTest, WhatWasPaidUnheardComesByItself) {
    Break("store/Purchase", {Fault::Kind::LoseReply});
    Fault unreachable;
    // Five requests to restore are hit in a row, so one early try is not enough. The game has to
    // keep asking on its own, without a restart or a tap.
    unreachable.times = 5;
    Break("store/Restore", unreachable);
    EXPECT_EQ(Buy("Premium_1"), "Purchase failed: ConnectionError");
    EXPECT_TRUE(RunUntil([&] { return GetPremium() == before + 60; }, 70 * 60));
}

TEST_F(PurchasesTest, APaymentThatTakesHoursComesToAGameThatWasLeftOpen) {
    const std::string product = IAPManager::instance().GetBundleConfig("Premium_1")->productId();
    for (const int payment : {1, 2}) {
        // Without an error of its own the fault ends in ConnectionError, which, unlike
        // PaymentDeclined, leaves open whether the player has paid.
        Break("store/Purchase", {Fault::Kind::Fail});
        EXPECT_EQ(Buy("Premium_1"), "Purchase failed: ConnectionError");
        Views().CloseAllDialogs();
        // Nothing is in the store during these frames, so inquiries made soon after the failure
        // find no payment.
        Run(20 * 60);
        // Puts the payment straight into the store's database, behind the game's back. "late1" and
        // "late2" keep the two rounds apart as two purchases.
        Database(folder.path / "store.db", {})
            .Run("INSERT INTO purchases VALUES (?, ?, 0, 99, 1, 0, 0)", "late" + std::to_string(payment), product);
        Application::Current().SetPaused(true);
        Run(60);
        clock->Advance(3 * 3600);
        Application::Current().SetPaused(false);
        if (payment == 2)  // as when another device has saved meanwhile
            SessionManager::instance().RestartSession(false, false);
        // Balances add up over the rounds: 60 after the first and 120 after the second.
        EXPECT_TRUE(RunUntil([&] { return GetPremium() == before + 60 * payment; }, 20 * 60)) << payment;
        Run(60);
        Views().CloseAllDialogs();
    }
}

// He has bought another one of the group before it came. The store goes on with both.
TEST_F(PurchasesTest, ASubscriptionThatArrivesLateEndsNoNewerOne) {
    // First days bring 10 for SkipAdsMonthly and 100 for FullVIPMonthly, so a gain of 110 means
    // that each was delivered once.
    const auto hasBoth = [this] {
        const SubscriptionManager& subscriptions = SubscriptionManager::instance();
        return subscriptions.IsSubscriptionActive("SkipAdsMonthly") &&
               subscriptions.IsSubscriptionActive("FullVIPMonthly") && GetPremium() == before + 10 + 100;
    };
    for (const bool isKilled : {false, true}) {
        BuyUnheard("SkipAdsMonthly");
        EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
        if (isKilled)
            StartAnew();
        EXPECT_TRUE(RunUntil(hasBoth, 20 * 60)) << isKilled << GetPremium() - before;
        for (int i = 0; i < 2; ++i) {
            StartAnew();
            EXPECT_TRUE(hasBoth()) << isKilled << GetPremium() - before;
        }
        game.reset();
        std::filesystem::remove_all(folder.path);
        StartAnew();
    }
}

TEST_F(PurchasesTest, ASubscriptionThatTakesTheOthersPlaceEndsItWhateverIsLost) {
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    // Here the unheard purchase is the newer one, so it ends the other when it is delivered. In
    // the test above it was the older one and had to leave the newer one alone.
    BuyUnheard("SkipAdsWeekly");
    for (int i = 0; i < 3; ++i)
        StartAnew();
    EXPECT_TRUE(SubscriptionManager::instance().IsSubscriptionActive("SkipAdsWeekly"));
    EXPECT_FALSE(SubscriptionManager::instance().IsSubscriptionActive("FullVIPMonthly"));
}

// The next term of a subscription is paid for, and another one takes its place before that is known.
TEST_F(PurchasesTest, ARenewalThatWasPaidUnheardOutlivesAChange) {
    EXPECT_EQ(Buy("FullVIPMonthly"), "ok");
    clock->Advance(29 * 86400);
    Run(120);
    Views().CloseAllDialogs();
    // Moved past the gifts of the first term. What follows is 10 for the first day of
    // SkipAdsMonthly and 100 for the first day of the renewed term.
    before = GetPremium();
    BuyUnheard("FullVIPMonthly");
    EXPECT_EQ(Buy("SkipAdsMonthly"), "ok");
    EXPECT_TRUE(RunUntil([&] { return GetPremium() == before + 10 + 100; }, 20 * 60)) << GetPremium() - before;
    StartAnew();
    EXPECT_EQ(GetPremium(), before + 10 + 100);
    EXPECT_TRUE(SubscriptionManager::instance().IsSubscriptionActive("FullVIPMonthly"));
}

// The store holds up nobody, and none of its failures ends in silence.
TEST_F(PurchasesTest, ThePlayerIsToldWhenAPurchaseFails) {
    const auto text = [] {
        // The cast gives null both when no dialog is open and when it is of another kind; the text
        // is then empty and matches no message.
        const auto* dialog = dynamic_cast<const ConfirmDialog*>(Views().activeDialog());
        return dialog && dialog->options() ? dialog->options()->messageText : std::string();
    };
    const auto told = [](const char* key) {
        return LocalizationManager::instance().GetPrefixedText("AlertMessage_", key);
    };
    // Whoever cancels knows it himself, so no message follows.
    Buy("Premium_1", "cancelButton");
    EXPECT_EQ(GetDialog(), "none");
    Break("store/Purchase", {Fault::Kind::Fail, {1, "PaymentDeclined", ""}});
    Buy("Premium_1");
    EXPECT_EQ(text(), told("PurchaseFailed"));
    Views().CloseAllDialogs();
    // A stalled store gives no answer at all, so the callback stays silent and a request for
    // another bundle is refused as pending. Later the player is told that the purchase is still
    // open, and from then on he can buy again.
    Break("store/Purchase", {Fault::Kind::Stall});
    EXPECT_EQ(Buy("Premium_1"), "nothing");
    IAPManager::instance().Purchase("Premium_2", "Test", nullptr);
    EXPECT_EQ(text(), told("PurchasePending"));
    Views().CloseAllDialogs();
    EXPECT_TRUE(RunUntil([&] { return text() == told("PurchaseOpen"); }, 2400));
    Views().CloseAllDialogs();
    EXPECT_EQ(Buy("Premium_1"), "ok");
    EXPECT_EQ(GetPremium(), before + 60);
}

TEST_F(PurchasesTest, APurchaseSurvivesDamageToThePlayersFile) {
    EXPECT_EQ(Buy("Premium_1"), "ok");
    game.reset();
    // Opened for reading and writing, the file keeps its length and only its first 8192 bytes are
    // overwritten; opened for writing alone, it would be emptied. The temporary stream is closed
    // at the end of this statement, before the game starts again.
    std::fstream(folder.path / "backend.db", std::ios::in | std::ios::out | std::ios::binary) << std::string(8192, 'x');
    StartAnew();
    EXPECT_EQ(GetPremium(), before + 60);
}

}  // namespace wendlow
