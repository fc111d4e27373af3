#include "economy/idle/IdleManager.h"

#include "core/configuration/ConfigManager.h"
#include "economy/idle/IdleConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/resources/ResourceGeneratorModel.h"
#include "progression/statistics/StatisticManager.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

// All automated. Per second the Mill makes 10 goods in a cycle of 11 seconds; the carriers walk too.
class IdleTest : public SmallEconomy {
protected:
    IdleTest() {
        UserModel& player = *UserManager::instance().GetUser();
        for (const char* name : {"Ship", "Cart", "Mill"}) {
            player.investments[name].level = 1;
            player.investments[name].automated = true;
        }
        player.resourceGenerators["Wood"].generatorTime = 50;
        player.timers["lastIdle"] = START;
        StartEconomy();
    }
    double StorageOf(const char* name) const { return investments.GetInvestmentStorage(name); }
    double Held(const char* name) const { return resources.GetResourceAmount(name); }
};

TEST_F(IdleTest, RatesCountProductionAndWalking) {
    EXPECT_DOUBLE_EQ(idle.CalculateInvestmentStoragePerSecond("Mill"), 10.0 / 11);
    EXPECT_DOUBLE_EQ(idle.CalculateInvestmentStoragePerSecond("Cart"), 10.0 / 12);
    EXPECT_EQ(idle.CalculateInvestmentStoragePerSecond("Forge"), 0);
    // The cart passes by the idle Forge on its way to nothing, so only the Mill counts.
    EXPECT_DOUBLE_EQ(idle.CalculateCollectorStorageRate(), 10.0 / 12);
}

TEST_F(IdleTest, SkippedTimeMovesGoodsDownTheLine) {
    const ResourceAmounts preview = idle.CalculateTimeWarpResourcesGained(3600);
    EXPECT_EQ(Held("Points"), 0);
    EXPECT_EQ(StorageOf("Mill"), 0);
    idle.ProcessTimeWarp(3600, false);
    EXPECT_EQ(StorageOf("Mill"), 272);  // 3272.7 made, 3000 carried off
    EXPECT_EQ(StorageOf("Cart"), 0);
    EXPECT_EQ(Held("Points"), 3000);
    EXPECT_EQ(Held("Wood"), 180);  // 36 whole intervals of 3650 seconds
    EXPECT_FLOAT_EQ(resources.GetResourceGeneratorTime("Wood"), 50);
    EXPECT_EQ(preview, (ResourceAmounts{{"Points", 3000}, {"Wood", 180}}));
    EXPECT_EQ(StatisticManager::instance().GetStatisticCareerValue("InvestmentCollect_Mill"), 3000);
    EXPECT_EQ(StatisticManager::instance().GetStatisticCareerValue("GameTime"), 3600);
}

TEST_F(IdleTest, AnAbsenceIsPaidOnceAndUpToItsCap) {
    ConfigManager::instance().GetConfig<IdleConfig>("config")->offlineTimeCap = 7200;
    ConfigManager::instance().GetConfig<IdleConfig>("config")->offlineTimeMultiplier = 0.5f;
    NextFrame(4);
    EXPECT_FALSE(idle.TryProcessOffline());
    NextFrame(1'000'000);
    EXPECT_TRUE(idle.TryProcessOffline());
    EXPECT_EQ(Held("Points"), 3000);
    EXPECT_EQ(Held("Wood"), 360);
    EXPECT_FALSE(idle.TryProcessOffline());
    EXPECT_EQ(idle.GetLastIdleTime(0), START + 1'000'004);
}

TEST_F(IdleTest, OnlyRunningGeneratorsGainTime) {
    idle.lastIdleProcessTime = clock.GetRealTime();
    investments.SetInvestmentGeneratorState("Mill", InvestmentGeneratorState::Generating);
    resources.SetResourceAmount("Points", 10);
    investments.PurchaseInvestment("Forge", 1);
    NextFrame(2.5);
    idle.ProcessIdle();
    EXPECT_EQ(investments.GetInvestmentProgress("Mill"), 2.5);
    EXPECT_EQ(investments.GetInvestmentProgress("Forge"), 0);
    // Skipped time wraps the cycle of an automated generator, and leaves a manual one ready.
    IdleManager::onAccelerateProductionByTimePeriod.Raise(17);
    EXPECT_EQ(investments.GetInvestmentProgress("Mill"), 9.5);
    EXPECT_EQ(investments.GetInvestmentProgress("Forge"), 10);
}

}  // namespace wendlow
