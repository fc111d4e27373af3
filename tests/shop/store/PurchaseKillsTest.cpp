#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <random>

#include "economy/resources/ResourceManager.h"
#include "platform/Database.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ShopItemKinds.h"
#include "shop/ShopManager.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/store/IAPManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {
namespace {

// Games that buy all the time, with a store and a backend that fail, and are killed at any moment. What the store has
// charged is then what the player has. WENDLOW_PURCHASE_KILLS=300 makes it thorough.
class PurchaseKillsTest : public ShellFixture {
protected:
    struct Wish {
        const char* sale;  // null for stones at their usual price
        double stones;
    };
    static constexpr Wish WISHES[] = {{nullptr, 60}, {"Bargain", 1000}, {"Treasure", 10000}};  // sales of one price

    static int GetKills() {
        const char* kills = std::getenv("WENDLOW_PURCHASE_KILLS");
        return kills ? std::atoi(kills) : 6;
    }
    static double GetStones() { return ResourceManager::instance().GetResourceAmount("Premium"); }
    int Roll(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }

    void BreakSomething() {
        static constexpr const char* SERVICES[] = {"store/Purchase", "store/Confirm", "store/Restore",
                                                   "backend/UpdateUserData", "backend/UpdateUserData"};
        static constexpr Fault::Kind KINDS[] = {Fault::Kind::Fail, Fault::Kind::LoseReply, Fault::Kind::Stall,
                                                Fault::Kind::Late};
        Fault fault;
        fault.kind = KINDS[Roll(4)];
        fault.frames = Roll(200);
        Platform::Current().dispatcher.SetFault(SERVICES[Roll(5)], fault);
    }

    static void Want(const Wish& wish) {
        if (!wish.sale)
            return IAPManager::instance().Purchase("Premium_1", "Test", nullptr);
        const auto sale = std::make_shared<DynamicRewardsShopItemConfig>();
        sale->name = wish.sale;
        sale->category = ShopCategory::HIDDEN;
        sale->AddBaseRewards({std::make_shared<ResourceReward>("Premium", wish.stones)});
        IAPShopItemConverterConfig price;
        price.minRealMoneyValue = 199;
        const auto item = price.ConvertToIAP(sale, 1);
        IAPManager::instance().Purchase(item->GetIAPBundleName(), "Test", nullptr, item);
    }

    // Notes what the player agrees to pay for, and when.
    [[noreturn]] void BuyUntilKilled(int ready) {
        Start();
        TutorialManager::instance().SkipAllTutorials();
        if (write(ready, "!", 1) != 1)
            _exit(1);
        while (true) {
            Run(60);  // a payment a second at most, so that each has its own time
            if (Roll(2) == 0)
                BreakSomething();
            if (Roll(8) == 0)
                IAPManager::instance().RestoreTransactions([](bool) {});
            Want(WISHES[Roll(std::size(WISHES))]);
            if (RunUntil([] { return GetDialog() == "StorePurchaseDialog"; }, 200)) {
                const auto stones =
                    RewardHelper::GetReward<ResourceReward>(IAPManager::instance().GetPendingItem()->GetRewards());
                std::ofstream(folder.path / "wishes", std::ios::app)
                    << static_cast<int64_t>(Clock::Current().GetUtcTime()) << ' ' << stones->amount << std::endl;
                dynamic_cast<ConfirmDialog&>(*Views().activeDialog()).OnAcceptButtonClick();
                usleep(
                    10000);  // the store notes the time in a thread of its own, and a quick game is far ahead by then
            }
            Run(Roll(200));
            Views().CloseAllDialogs();
        }
    }

    // Of all that the store has charged.
    double GetPaidStones() {
        std::map<int64_t, double> wishes;
        std::ifstream file(folder.path / "wishes");
        for (double time, stones; file >> time >> stones;)
            wishes[static_cast<int64_t>(time)] = stones;
        Database store(folder.path / "store.db", {});
        auto purchases = store.Select("SELECT time FROM purchases");
        double paid = 0;
        while (purchases.Next()) {
            const auto wish = wishes.upper_bound(purchases.Int(0));
            EXPECT_NE(wish, wishes.begin());
            paid += std::prev(wish)->second;
            ++charges;
        }
        return paid;
    }

    std::mt19937 random{7};
    int charges = 0;
};

TEST_F(PurchaseKillsTest, WhatWasPaidIsThereOnce) {
    const double before = GetStones();
    for (int kill = 1; kill <= GetKills(); ++kill) {
        clock->Advance(100);
        game.reset();
        int ready[2];
        ASSERT_EQ(pipe(ready), 0);
        random.seed(static_cast<unsigned>(kill));
        const pid_t child = fork();
        if (child == 0)
            BuyUntilKilled(ready[1]);
        close(ready[1]);
        char mark = 0;
        EXPECT_EQ(read(ready[0], &mark, 1), 1);
        close(ready[0]);
        usleep(static_cast<useconds_t>(Roll(2000000)));
        ::kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        clock->Advance(100000);  // longer than the other game had, however quick it was
        Start();
        Run(300);
        charges = 0;
        ASSERT_EQ(GetStones() - before, GetPaidStones()) << "after kill " << kill;
    }
    RecordProperty("charges", charges);
    EXPECT_GT(charges, GetKills() / 6);
}

}  // namespace
}  // namespace wendlow
