#include <fmt/format.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>

#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeConfig.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/base/Random.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"
#include "tests/economy/BoardRules.h"
#include "tests/economy/EconomyWorld.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

using Habit = SimplePlayer::Habit;

// Plays the shipped game by its rules alone, village after village without a break. `tools/pace` prints what happens
// when, and a table of it.
class PaceTest : public testing::Test, protected EconomyWorld {
protected:
    PaceTest() : EconomyWorld(false) {}

    // Of one village, in minutes since the arrival.
    struct Pace {
        double movesOn = INFINITY;
        double firstAutomation = INFINITY;
        double longestWithoutNews = 0;  // no new building, no helper at work, no quest done
        double shareWithoutChoice = 0;  // of the time in which nothing is affordable
    };

    void StartNewGame(Habit habit) {
        Random::Seed(1);  // milestones bring surprises
        SessionManager::instance().config = ConfigManager::instance().GetConfig<SessionConfig>("config");
        auto player = SessionManager::instance().GetDefaultUser();
        ASSERT_TRUE(player);
        SetPlayer(std::move(player));
        m_player = SimplePlayer(habit);
        BeginVillage();
    }

    void MoveOn() {
        RewardHelper::ApplyRewards(LootManager::instance().GetOnPrestigeReward(prestige.GetTotalPrestigeLevel()));
        prestige.GetPrestigeModel()->LevelUp(1);
        resources.ResetResourceCounts(prestige.config->resourcesToReset);
        investments.ResetInvestments();
        prestige.RemoveQuests(false);
        StatisticManager::instance().ResetPrestigeStatistics();
        BeginVillage();
    }

    // Until all quests are done and the next village calls.
    Pace PlayVillage(double longestMinutes) {
        Pace pace;
        BoardRules board;
        double withoutChoice = 0;
        double free = 0;
        const int quests = prestige.GetActivePrestigeLevelQuestCompletionTarget();
        const auto isDone = [&] { return static_cast<int>(m_quests) >= quests; };
        while (!isDone() && m_played < longestMinutes * 60) {
            board.Tick(STEP);
            idle.ProcessIdle();
            NextFrame(STEP);
            m_played += STEP;
            if (m_played < m_nextTap)
                continue;
            m_nextTap += 1;
            ++free;
            const auto affordable = m_player.GetAffordablePurchases();
            withoutChoice += affordable.empty();
            if (const auto purchase = m_player.Buy(affordable))
                Note(*purchase, pace);
            TrainWorkers();
            CollectQuests(pace);
        }
        if (isDone())
            pace.movesOn = m_played / 60;
        pace.longestWithoutNews = std::max(pace.longestWithoutNews, (m_played - m_lastNews) / 60);
        pace.shareWithoutChoice = withoutChoice / free;
        PrintState();
        return pace;
    }

    static bool PrintsPace() { return std::getenv("WENDLOW_PACE") != nullptr; }

private:
    static constexpr double STEP = 0.1;
    // What dialogs take, in seconds.
    static constexpr double ARRIVAL = 20;
    static constexpr double QUEST_REWARD = 10;
    static constexpr double NEW_BUILDING = 4;

    void BeginVillage() {
        StartEconomy();
        RunRoutine(m_trophies, m_trophies.PreInitialize());
        RunRoutine(m_trophies, m_trophies.initialized ? m_trophies.Reset(true) : m_trophies.Initialize());
        m_played = m_lastNews = 0;
        m_nextTap = ARRIVAL;
        m_quests = 0;
        if (PrintsPace())
            fmt::print("\nVillage {}: {}\n", prestige.GetTotalPrestigeLevel(), prestige.activeLevelConfig->name);
    }

    void NoteNews(Pace& pace) {
        pace.longestWithoutNews = std::max(pace.longestWithoutNews, (m_played - m_lastNews) / 60);
        m_lastNews = m_played;
    }

    void Note(const SimplePlayer::Purchase& purchase, Pace& pace) {
        const bool automates = purchase.levels == 0;
        if (!automates && !purchase.opens)
            return;
        if (automates)
            pace.firstAutomation = std::min(pace.firstAutomation, m_played / 60);
        else
            m_nextTap += NEW_BUILDING;
        NoteNews(pace);
        if (PrintsPace())
            fmt::print("{:>8.1f} min  {:<9} {:<15} {:>10.3g}\n", m_played / 60, automates ? "automates" : "opens",
                       purchase.name, purchase.price);
    }

    void TrainWorkers() {
        if (m_workers.CanCardsBeOpened())
            for (const WorkerConfig* worker : m_workers.GetAllWorkerConfigs())
                if (m_workers.CanLevelUpWorker(worker))
                    m_workers.LevelUpWorker(worker);
    }

    void CollectQuests(Pace& pace) {
        for (const std::string& name : m_trophies.GetInProgressTrophies(TrophyType::QUEST)) {
            if (!m_trophies.HasUnclaimedRewards(name, TrophyType::QUEST))
                continue;
            prestige.SkipNextQuestRewardsDisplay();
            m_trophies.TryClaimTrophy(m_trophies.GetTrophyConfig(name).get(), 1);
            ++m_quests;
            m_nextTap += QUEST_REWARD;
            NoteNews(pace);
            if (PrintsPace())
                fmt::print("{:>8.1f} min  quest {:>2}  {}\n", m_played / 60, m_quests, name);
        }
    }

    void PrintState() const {
        if (!PrintsPace())
            return;
        std::string levels;
        for (const std::string& name : investments.enabledInvestmentNames)
            levels += fmt::format(" {} {}", name, investments.GetInvestmentLevel(name));
        for (const auto& [name, worker] : *m_workers.GetWorkers())
            levels += fmt::format(" {} {}", name, worker.level);
        fmt::print("{:>8.1f} min  holds {:.3g}; levels:{}\n", m_played / 60,
                   resources.GetResourceAmount(ResourceName::POINTS), levels);
    }

    WorkerManager& m_workers = WorkerManager::instance();
    TrophyManager& m_trophies = TrophyManager::instance();
    SimplePlayer m_player{Habit::Attentive};
    double m_played = 0;  // seconds since the arrival
    double m_nextTap = 0;
    double m_lastNews = 0;
    int m_quests = 0;
};

}  // namespace

TEST_F(PaceTest, WhoeverPlaysMovesOnSoonAndNeverWaitsLong) {
    constexpr int FIRST_EVENINGS = 5;
    constexpr int ALL = 11;  // nobody moves on from the summit
    std::string table = "\nplayer     village  moves on  first helper  nothing affordable  longest without news\n";
    for (const auto& [habit, name] : {std::pair(Habit::Attentive, "attentive"), {Habit::CheapestFirst, "cheapest"}}) {
        StartNewGame(habit);
        for (int village = 1; village <= ALL; ++village) {
            SCOPED_TRACE(testing::Message() << name << " player, village " << village);
            if (village > 1)
                MoveOn();
            const Pace pace = PlayVillage(180);
            table +=
                fmt::format("{:<10} {:>7} {:>5.1f} min {:>9.1f} min {:>17.0f} % {:>17.1f} min\n", name, village,
                            pace.movesOn, pace.firstAutomation, pace.shareWithoutChoice * 100, pace.longestWithoutNews);
            const bool isEarly = village <= FIRST_EVENINGS;
            EXPECT_GE(pace.movesOn, 15);
            EXPECT_LE(pace.movesOn, isEarly ? 25 : 90);
            EXPECT_LE(pace.shareWithoutChoice, isEarly ? 0.2 : 0.5);
            EXPECT_LE(pace.longestWithoutNews, isEarly ? 10 : 15);
        }
    }
    if (PrintsPace())
        fmt::print("{}", table);
}

}  // namespace wendlow
