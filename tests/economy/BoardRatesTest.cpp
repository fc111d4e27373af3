#include <gtest/gtest.h>

#include "app/GameDriver.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeModel.h"
#include "tests/economy/BoardRules.h"
#include "tests/economy/EconomyWorld.h"

namespace wendlow {

// The shipped villages, with everything automated.
class BoardRatesTest : public testing::Test, protected EconomyWorld {
protected:
    BoardRatesTest() : EconomyWorld(false) {}

    void StartVillage(int prestigeLevel, int workshops, int collector, int seller) {
        SessionManager::instance().config = ConfigManager::instance().GetConfig<SessionConfig>("config");
        auto player = SessionManager::instance().GetDefaultUser();
        player->prestigeModel.prestigeLevel = prestigeLevel;
        SetPlayer(std::move(player));
        StartEconomy();
        for (const InvestmentConfig* investment : investments.enabledInvestmentConfigs) {
            if (investment->type == InvestmentType::Decorative)
                continue;
            InvestmentModel& model = *investments.GetInvestment(investment->name, true);
            model.level = investment->type == InvestmentType::Collector ? collector
                          : investment->type == InvestmentType::Seller  ? seller
                                                                        : workshops;
            model.automated = true;
        }
        StartEconomy();
    }

    double Play(double seconds) {
        constexpr double STEP = 0.02;
        const double before = resources.GetResourceAmount(ResourceName::POINTS);
        for (double played = 0; played < seconds; played += STEP) {
            NextFrame(STEP);
            idle.ProcessIdle();
            m_board->Tick(STEP);
        }
        return resources.GetResourceAmount(ResourceName::POINTS) - before;
    }

    std::optional<BoardRules> m_board;
};

TEST_F(BoardRatesTest, SkippedTimePaysWhatPlayingDoes) {
    constexpr int PERIOD = 1200;
    const struct {
        int workshops, collector, seller;
    } cases[] = {{5, 5, 5}, {20, 20, 20}, {60, 60, 60}, {30, 60, 60}, {30, 30, 150}, {60, 10, 150}, {50, 150, 20}};
    for (const int village : {1, 2, 8})
        for (const auto& [workshops, collector, seller] : cases) {
            SCOPED_TRACE(testing::Message()
                         << "village " << village << ", levels " << workshops << ", " << collector << ", " << seller);
            StartVillage(village, workshops, collector, seller);
            m_board.emplace();
            Play(60);
            const double skipped = idle.CalculateTimeWarpResourcesGained(PERIOD).Get("Points");
            const double played = Play(PERIOD);
            EXPECT_NEAR(skipped / played, 1, 0.07);
        }
}

// The running game, whose porter and airship are slow.
TEST(BoardInTheGame, PaysWhatItsRulesSay) {
    constexpr int PERIOD = 600;
    constexpr int LEVEL = 20;
    Log::SetConsoleLevel(LogKind::Error);
    const TemporaryFolder folder;
    GameDriver driver{{folder.path}};
    for (const char* command : {"ready", "skip-tutorials", "run 1"})
        ASSERT_TRUE(driver.Execute(command).ok) << command;
    const InvestmentManager& investments = InvestmentManager::instance();
    ResourceManager& resources = ResourceManager::instance();
    for (const std::string& name : investments.enabledInvestmentNames) {
        resources.SetResourceAmount(ResourceName::POINTS, 1e12);
        for (const std::string& worker : investments.GetWorkersForAutomation(name))
            WorkerManager::instance().SetWorkerLevel(worker, 1);
        if (InvestmentManager::instance().PurchaseInvestment(name, LEVEL))
            InvestmentManager::instance().UnlockAutomation(name);
    }
    resources.SetResourceAmount(ResourceName::POINTS, 0);
    driver.Execute("run 60");
    const double before = resources.GetResourceAmount(ResourceName::POINTS);
    const double skipped = IdleManager::instance().CalculateTimeWarpResourcesGained(PERIOD).Get("Points");
    driver.Execute("run " + std::to_string(PERIOD));
    EXPECT_NEAR(skipped / (resources.GetResourceAmount(ResourceName::POINTS) - before), 1, 0.07);
    Log::SetConsoleLevel(LogKind::Warning);
}

}  // namespace wendlow
