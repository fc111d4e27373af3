/*
 * Buys from a store whose purchases lie in a file, and reads from a customer's log what it was
 * told. Each purchase is delivered through the dispatcher and stays pending until it is confirmed,
 * so tests reopen the store on the same file to see what is left. Faults set on the dispatcher
 * play declined payments and lost answers, and a manual clock moves subscriptions on.
 */
#include "platform/store/EmbeddedStore.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/time/Clock.h"
#include "tests/platform/PumpUntil.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {
namespace {

struct Customer : Object, StoreListener {
    void OnInitialized() override { log += "ready;"; }
    void OnInitializeFailed(const std::string& reason) override { log += "no store: " + reason + ";"; }
    void ProcessPurchase(const StoreProduct& product) override { log += "got " + product.definition.id + ";"; }
    void OnPurchaseFailed(const std::string& productId, const std::string& reason) override {
        log += productId + ": " + reason + ";";
    }
    std::string log;
};

class EmbeddedStoreTest : public testing::Test {
protected:
    static constexpr int MONTH = 2592000;

    EmbeddedStoreTest() { Open(); }
    // As after a new start of the program.
    void Open() {
        // The former store is destroyed before the new one opens the same file. The log is cleared
        // after that, so it holds only what the new one tells.
        store.emplace(folder.path / "store.db", dispatcher);
        customer.log.clear();
        store->Initialize({{"pebbles", StoreProductKind::Consumable, 99},
                           {"friend", StoreProductKind::Subscription, 499, MONTH},
                           {"patron", StoreProductKind::Subscription, 999, MONTH}},
                          customer);
        Wait();
    }
    // Returns at once if the log holds something already, so it has to be cleared before each
    // action. The last pump lets a second message come in, which would show a double delivery.
    void Wait() {
        PumpUntil(dispatcher, [&] { return !customer.log.empty(); });
        dispatcher.Pump();
    }
    std::string Buy(const std::string& product) {
        customer.log.clear();
        store->InitiatePurchase(product, "");
        Wait();
        return customer.log;
    }

    // Tests move the time by hand, so that terms of a month end without waiting.
    std::shared_ptr<ManualTimeSource> time = std::make_shared<ManualTimeSource>(1'800'000'000);
    Clock clock{time};
    TemporaryFolder folder;
    Dispatcher dispatcher;
    Customer customer;
    // Comes last so that it is destroyed before the dispatcher and the customer it was given.
    std::optional<EmbeddedStore> store;
};

TEST_F(EmbeddedStoreTest, DeliversAPurchaseUntilItIsConfirmed) {
    EXPECT_EQ(Buy("pebbles"), "got pebbles;");
    EXPECT_EQ(Buy("pebbles"), "got pebbles;") << "it is paid already";
    Open();
    EXPECT_EQ(customer.log, "ready;got pebbles;");
    store->ConfirmPendingPurchase("pebbles");
    EXPECT_EQ(Buy("pebbles"), "got pebbles;") << "it can be bought again";
    store->ConfirmPendingPurchase("pebbles");
    Open();
    EXPECT_EQ(customer.log, "ready;");
}

TEST_F(EmbeddedStoreTest, TellsWhyAPurchaseFailed) {
    dispatcher.SetFault("store/Purchase", {Fault::Kind::Fail, {1, "PaymentDeclined", ""}});
    EXPECT_EQ(Buy("pebbles"), "pebbles: PaymentDeclined;");
    EXPECT_EQ(Buy("moon"), "moon: ProductUnavailable;");
    store->SetPurchaseSheet([](const StoreProduct&, std::function<void(bool)> answer) { answer(false); });
    EXPECT_EQ(Buy("pebbles"), "pebbles: UserCancelled;");
    Open();
    EXPECT_EQ(customer.log, "ready;") << "nothing was bought";
}

TEST_F(EmbeddedStoreTest, RestoresWhatWasPaidAndNeverDelivered) {
    // The purchase goes through and only its answer is lost: the customer hears of an error, but
    // the store has something to restore.
    dispatcher.SetFault("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(Buy("pebbles"), "pebbles: ConnectionError;");
    customer.log.clear();
    store->RestoreTransactions([](bool, const std::string&) {});
    Wait();
    EXPECT_EQ(customer.log, "got pebbles;");
}

TEST_F(EmbeddedStoreTest, WhatIsChargedIsDeliveredAlsoWithoutRoomForABackup) {
    // A directory now takes the name, so no file can be written there. The purchase must be
    // delivered all the same.
    std::filesystem::create_directories(folder.path / ("store.db.new-" + std::to_string(getpid())));
    EXPECT_EQ(Buy("pebbles"), "got pebbles;");
}

// The player pays, hears of a failure, and tries again: he gets one for his money, and pays for one.
TEST_F(EmbeddedStoreTest, NeverChargesTwiceForALostAnswer) {
    dispatcher.SetFault("store/Purchase", {Fault::Kind::LoseReply});
    EXPECT_EQ(Buy("pebbles"), "pebbles: ConnectionError;");
    EXPECT_EQ(Buy("pebbles"), "got pebbles;");
    // One confirmation has to settle everything. Had the second try bought another, it could turn
    // up after the restart.
    store->ConfirmPendingPurchase("pebbles");
    Open();
    EXPECT_EQ(customer.log, "ready;");
}

TEST_F(EmbeddedStoreTest, ASubscriptionRunsForItsTerm) {
    EXPECT_EQ(Buy("friend"), "got friend;");
    store->ConfirmPendingPurchase("friend");
    EXPECT_EQ(store->GetSubscriptionInfo("friend")->expireDate, 1'800'000'000 + MONTH);
    customer.log.clear();
    store->RestoreTransactions(
        [&](bool started, const std::string&) { customer.log += started ? "restoring;" : "no"; });
    Wait();
    EXPECT_EQ(customer.log, "restoring;got friend;");

    time->Advance(10);
    EXPECT_EQ(Buy("friend"), "got friend;");
    store->ConfirmPendingPurchase("friend");
    // The second month is added to the end of the first, not to the time of the purchase ten
    // seconds in: 1,800,000,000 + 2 * 2,592,000 = 1,805,184,000.
    EXPECT_EQ(store->GetSubscriptionInfo("friend")->expireDate, 1'800'000'000 + 2 * MONTH) << "it is prolonged";
    customer.log.clear();
    store->ChangeSubscription("friend", "patron");
    Wait();
    EXPECT_EQ(customer.log, "got patron;");
    EXPECT_FALSE(store->GetSubscriptionInfo("friend"));
    store->ConfirmPendingPurchase("patron");
    // Five seconds before the change to "patron", when "friend" still had its term ahead.
    time->SetUtc(1'800'000'005);
    customer.log.clear();
    store->RestoreTransactions([](bool, const std::string&) {});
    Wait();
    EXPECT_EQ(customer.log, "got patron;") << "what was replaced doesn't run again when the clock is set back";
    time->SetUtc(1'800'000'010);
    // "patron" began at 1,800,000,010, so this is one second past its month.
    time->Advance(MONTH + 1);
    EXPECT_FALSE(store->GetSubscriptionInfo("patron")->isSubscribed);
}

}  // namespace
}  // namespace wendlow
