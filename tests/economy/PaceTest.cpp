#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/base/Random.h"
#include "progression/trophies/TrophyManager.h"
#include "tests/economy/BoardRules.h"
#include "tests/economy/EconomyWorld.h"
#include "tests/support/LogWatch.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

// Plays the shipped game by its rules alone. `tools/pace` prints what happens when.
class PaceTest : public testing::Test, protected EconomyWorld {
protected:
    PaceTest() : EconomyWorld(false) {}

    struct Pace {
        double firstIncome = INFINITY;
        double firstAutomation = INFINITY;
        std::vector<double> workshops;  // when each was bought
        double longestWait = 0;         // between purchases, until the last workshop
        std::vector<double> quests;     // when each was collected
    };

    void StartNewGame(int prestigeLevel) {
        Random::Seed(1);  // milestones bring surprises
        SessionManager::instance().config = ConfigManager::instance().GetConfig<SessionConfig>("config");
        auto player = SessionManager::instance().GetDefaultUser();
        ASSERT_TRUE(player);
        player->prestigeModel.prestigeLevel = prestigeLevel;
        if (prestigeLevel > 1)  // the first level has brought the workers together
            for (const auto& investment : ConfigManager::instance().GetConfig<InvestmentsConfig>("config")->investments)
                for (const std::string& worker : investment.workers)
                    player->workers[worker].level = prestigeLevel;
        SetPlayer(std::move(player));
        StartEconomy();
        RunRoutine(trophies, trophies.PreInitialize());
        RunRoutine(trophies, trophies.initialized ? trophies.Reset(true) : trophies.Initialize());
        pace = {};
        m_buyer = {};
        m_played = m_lastPurchase = 0;
        if (PrintsPace())
            fmt::print("\nPrestige level {}: {}\n", prestigeLevel, prestige.activeLevelConfig->name);
    }

    void Play(double minutes) {
        BoardRules board;
        const double end = m_played + minutes * 60;
        while (m_played < end) {
            m_played += STEP;
            NextFrame(STEP);
            idle.ProcessIdle();
            board.Tick(STEP);
            const double points = resources.GetResourceAmount(ResourceName::POINTS);
            if (points > 0)
                pace.firstIncome = std::min(pace.firstIncome, m_played);
            for (const SimpleBuyer::Purchase& purchase : m_buyer.Buy())
                Note(purchase);
            if (prestige.GetTotalPrestigeLevel() > 1)  // in the first village their cards can't be opened
                for (const WorkerConfig* worker : workers.GetAllWorkerConfigs())
                    if (workers.CanLevelUpWorker(worker))
                        workers.LevelUpWorker(worker);
            CollectQuests();
        }
        PrintState();
    }

    void StayAway(double hours) {
        NextFrame(hours * 3600);
        EXPECT_TRUE(idle.TryProcessOffline());
        idle.lastIdleProcessTime = clock.GetRealTime();
        m_played += hours * 3600;
        m_lastPurchase = m_played;
        PrintState();
    }

    WorkerManager& workers = WorkerManager::instance();
    TrophyManager& trophies = TrophyManager::instance();
    Pace pace;

private:
    static constexpr double STEP = 0.1;

    static bool PrintsPace() { return std::getenv("WENDLOW_PACE") != nullptr; }

    void Note(const SimpleBuyer::Purchase& purchase) {
        const size_t all = investments.GetActiveGeneratorConfigsByBoardPosition().size();
        if (pace.workshops.size() < all)
            pace.longestWait = std::max(pace.longestWait, m_played - m_lastPurchase);
        m_lastPurchase = m_played;
        if (purchase.level == 0)
            pace.firstAutomation = std::min(pace.firstAutomation, m_played);
        else if (purchase.level == 1 &&
                 investments.GetInvestmentConfig(purchase.name)->type == InvestmentType::Generator)
            pace.workshops.push_back(m_played);
        if (PrintsPace() && purchase.level <= 1)
            fmt::print("{:>8.1f} min  {:<9} {:<15} {:>10.3g}\n", m_played / 60,
                       purchase.level == 0 ? "automates" : "opens", purchase.name, purchase.price);
    }

    void CollectQuests() {
        for (const std::string& name : trophies.GetInProgressTrophies(TrophyType::QUEST)) {
            if (!trophies.HasUnclaimedRewards(name, TrophyType::QUEST))
                continue;
            prestige.SkipNextQuestRewardsDisplay();
            trophies.TryClaimTrophy(trophies.GetTrophyConfig(name).get(), 1);
            pace.quests.push_back(m_played);
            if (PrintsPace())
                fmt::print("{:>8.1f} min  quest {:>2}  {}\n", m_played / 60, pace.quests.size(), name);
        }
    }

    void PrintState() const {
        if (!PrintsPace())
            return;
        std::string levels;
        for (const std::string& name : investments.enabledInvestmentNames)
            levels += fmt::format(" {} {}", name, investments.GetInvestmentLevel(name));
        for (const auto& [name, worker] : *workers.GetWorkers())
            levels += fmt::format(" {} {}", name, worker.level);
        fmt::print("{:>8.1f} min  holds {:.3g}; levels:{}; longest wait so far {:.0f} s\n", m_played / 60,
                   resources.GetResourceAmount(ResourceName::POINTS), levels, pace.longestWait);
    }

    SimpleBuyer m_buyer;
    double m_played = 0;
    double m_lastPurchase = 0;
};

}  // namespace

TEST_F(PaceTest, ADayOfTheFirstLevelKeepsASimplePlayerBusy) {
    StartNewGame(1);
    Play(30);
    EXPECT_LE(pace.firstIncome, 5);
    ASSERT_EQ(pace.workshops.size(), 4u);
    EXPECT_LE(pace.workshops[1], 60);
    EXPECT_LE(pace.firstAutomation, 5 * 60);
    EXPECT_LE(pace.workshops[3], 25 * 60);
    EXPECT_LE(pace.longestWait, 30);
    ASSERT_EQ(pace.quests.size(), 8u);  // all that the next village asks
    EXPECT_GE(pace.quests.back(), 15 * 60);

    StayAway(6);
    Play(20);
    StayAway(16);
    Play(10);
    EXPECT_TRUE(std::isfinite(resources.GetResourceAmount(ResourceName::POINTS)));
    for (const std::string& name : investments.enabledInvestmentNames) {
        if (investments.GetInvestmentConfig(name)->type == InvestmentType::Decorative)
            continue;
        EXPECT_GT(investments.GetInvestmentLevel(name), 40) << name;
        EXPECT_TRUE(investments.IsAutomationUnlocked(name)) << name;
    }
}

TEST_F(PaceTest, LaterLevelsOpenAllTheirWorkshopsInAFewHours) {
    for (const int level : {2, 3}) {
        StartNewGame(level);
        Play(level == 2 ? 60 : 30);
        EXPECT_GE(pace.workshops.size(), 6u);
        EXPECT_LE(pace.longestWait, 60);
        EXPECT_GE(pace.quests.size(), 10u);
    }
}

}  // namespace wendlow
