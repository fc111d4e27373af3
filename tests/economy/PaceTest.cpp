#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <nlohmann/json.hpp>

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/CraftingConfig.h"
#include "collection/CraftingManager.h"
#include "collection/ItemManager.h"
#include "collection/ItemsConfig.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeConfig.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/base/Random.h"
#include "events/UserEventManager.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"
#include "tests/economy/BoardRules.h"
#include "tests/economy/EconomyWorld.h"
#include "tutorial/firsttime/FeatureSteps.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

using Habit = SimplePlayer::Habit;

// Plays the shipped game by its rules alone, village after village without a break. `tools/pace` prints what happens
// when, and a table of it.
class PaceTest : public testing::Test, protected EconomyWorld {
protected:
    explicit PaceTest(bool ownContent = false) : EconomyWorld(ownContent) {}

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
        m_playedBefore = 0;
        RunRoutine(m_cosmetics, m_cosmetics.PreInitialize());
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
        const int quests = prestige.GetActivePrestigeLevelQuestCompletionTarget();
        const auto isDone = [&] { return static_cast<int>(m_quests) >= quests; };
        while (!isDone() && m_played < longestMinutes * 60)
            PlayStep(board, pace);
        if (isDone())
            pace.movesOn = m_played / 60;
        pace.longestWithoutNews = std::max(pace.longestWithoutNews, (m_played - m_lastNews) / 60);
        pace.shareWithoutChoice = m_withoutChoice / m_free;
        m_playedBefore += m_played;
        PrintState();
        return pace;
    }

    void PlayStep(BoardRules& board, Pace& pace) {
        board.Tick(STEP);
        idle.ProcessIdle();
        NextFrame(STEP);
        m_played += STEP;
        if (m_played < m_nextTap)
            return;
        m_nextTap += 1;
        ++m_free;
        const auto affordable = m_player.GetAffordablePurchases();
        m_withoutChoice += affordable.empty();
        if (const auto purchase = m_player.Buy(affordable))
            Note(*purchase, pace);
        TrainWorkers();
        CollectQuests(pace);
        if (PrintsPace())
            m_cosmetics.ValidateEarnedCosmetics();
    }

    static bool PrintsPace() { return std::getenv("WENDLOW_PACE") != nullptr; }

    static constexpr double STEP = 0.1;
    // What dialogs take, in seconds.
    static constexpr double ARRIVAL = 20;
    static constexpr double QUEST_REWARD = 10;
    static constexpr double NEW_BUILDING = 4;

    void BeginVillage() {
        StartEconomy();
        RunRoutine(m_items, m_items.PreInitialize());
        RunRoutine(m_items, m_items.initialized ? m_items.Reset(true) : m_items.Initialize());
        RunRoutine(m_trophies, m_trophies.PreInitialize());
        RunRoutine(m_trophies, m_trophies.initialized ? m_trophies.Reset(true) : m_trophies.Initialize());
        BeginSession();
        if (PrintsPace())
            fmt::print("\nVillage {}: {}\n", prestige.GetTotalPrestigeLevel(), prestige.activeLevelConfig->name);
    }

    void BeginSession() {
        m_played = m_lastNews = m_free = m_withoutChoice = 0;
        m_nextTap = ARRIVAL;
        m_quests = 0;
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

    void NoteDress(const TieredCosmeticConfig& dress, int tier) const {
        if (PrintsPace())
            fmt::print("{:>8.1f} min  dress     {} {}, after {:.1f} hours\n", m_played / 60, dress.name, tier,
                       (m_playedBefore + m_played) / 3600);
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
    ItemManager& m_items = ItemManager::instance();
    CosmeticManager& m_cosmetics = CosmeticManager::instance();
    Connection m_onDress =
        CosmeticManager::CosmeticEarned.Subscribe([this](const auto& dress, int tier) { NoteDress(dress, tier); });
    SimplePlayer m_player{Habit::Attentive};
    double m_played = 0;        // seconds since the arrival
    double m_playedBefore = 0;  // in earlier villages
    double m_nextTap = 0;
    double m_lastNews = 0;
    double m_free = 0;  // seconds in which he could buy something
    double m_withoutChoice = 0;
    int m_quests = 0;
};

// Lives through the four days of a live event: comes at some hours of each day for ten minutes.
class EventPaceTest : public PaceTest, public testing::WithParamInterface<const char*> {
protected:
    static constexpr int DAYS = 4;
    static constexpr const char* EVENT = "001;event";

    EventPaceTest() : PaceTest(true) {
        std::filesystem::create_directories(platform.contentFolder);
        std::filesystem::copy(WENDLOW_SOURCE_DIR "/content/config", platform.contentFolder / "config",
                              std::filesystem::copy_options::recursive);
        WriteConfig("EventUnlockConfig", "{}");
    }

    void Travel(const std::string& place) {
        nlohmann::json config =
            nlohmann::json::parse(std::ifstream(platform.contentFolder / "config/UserEventsConfig.json"));
        config["schedules"] = {{{"name", EVENT},
                                {"templateName", place},
                                {"prereqs",
                                 {{{"$type", "StartPrerequisite"}, {"date", "2027-01-15 00:00"}},
                                  {{"$type", "EndPrerequisite"}, {"date", "2027-01-20 00:00"}}}}}};
        WriteConfig("UserEventsConfig", config.dump());
        StartNewGame(Habit::Attentive);
        UserManager::instance().SetFlag("tutorial_FTUETutorialIntroduction", true);
        RunRoutine(m_events, m_events.PreInitialize());
        RunRoutine(m_events, m_events.Initialize());
        ASSERT_TRUE(m_events.TryActivateEvent(EVENT));
        game.gameMode = GameMode::UserEvent;
        BeginVillage();
        RunRoutine(m_crafting, m_crafting.PreInitialize());
        RunRoutine(m_crafting, m_crafting.Initialize());
    }

    // How many workshops there are at the end of each day.
    std::vector<int> PlayDays(const std::vector<double>& hours) {
        std::vector<int> workshops;
        for (int day = 0; day < DAYS; ++day) {
            for (const double hour : hours) {
                NextFrame(START + (day * 24 + hour) * 3600 - TimeManager::instance().GetServerTime());
                idle.TryProcessOffline();
                PlaySession();
            }
            workshops.push_back(CountWorkshops());
        }
        if (PrintsPace())
            fmt::print("\n{}, {} times a day: {} of {} workshops\n", GetParam(), hours.size(),
                       fmt::join(workshops, ", "), CountAllWorkshops());
        return workshops;
    }
    int CountAllWorkshops() const {
        return static_cast<int>(investments.GetActiveGeneratorConfigsByBoardPosition().size());
    }

private:
    void PlaySession() {
        constexpr double SESSION = 600;
        BeginSession();
        if (PrintsPace())
            fmt::print("\nHour {:.0f}\n", (TimeManager::instance().GetServerTime() - START) / 3600.0);
        SpendTokens();
        Pace pace;
        for (BoardRules board; m_played < SESSION;) {
            PlayStep(board, pace);
            if (m_played > WELCOME && !std::exchange(m_isWelcomed, true))
                TakeWelcomePresent();
        }
        PrintState();
    }

    void TakeWelcomePresent() {
        resources.ModifyResourceAmount(ResourceName::CRAFTING_TOKEN, FTUECollectPersonalReward::TOKENS);
        SpendTokens();
    }

    // Half of what was made goes into better buildings.
    void SpendTokens() {
        const auto trade = [&](const CraftingRecipeConfig* recipe, int count) {
            return count > 0 && m_crafting.CraftRecipe(recipe, count) > 0;
        };
        for (const CraftingRecipeConfig* recipe : m_crafting.GetRecipeConfigsInType(CraftRecipeType::Resource))
            if (recipe->name.ends_with("UpgradeToken"))
                trade(recipe, recipe->GetPurchaseableCount() / 2);
        for (bool hasBought = true; std::exchange(hasBought, false);)
            for (const CraftingRecipeConfig* recipe : m_crafting.GetRecipeConfigsInType(CraftRecipeType::Ability))
                if (recipe->CheckPrerequisites() && !m_crafting.IsCraftingRecipeMaxedOut(recipe->name))
                    hasBought |= trade(recipe, std::min(recipe->GetPurchaseableCount(), 1));
        if (PrintsPace())
            fmt::print("{} of {} upgrades\n", CountUpgrades(false), CountUpgrades(true));
    }

    int CountUpgrades(bool all) const {
        int upgrades = 0;
        for (const CraftingRecipeConfig* recipe : m_crafting.GetRecipeConfigsInType(CraftRecipeType::Ability))
            upgrades += recipe->maxTiers - (all ? 0 : recipe->GetCraftsLeft());
        return upgrades;
    }

    int CountWorkshops() const {
        return static_cast<int>(std::ranges::count_if(
            investments.GetActiveGeneratorConfigsByBoardPosition(),
            [&](const auto* workshop) { return investments.IsInvestmentActive(workshop->name); }));
    }

    static constexpr double WELCOME = 60;  // seconds after the arrival

    bool m_isWelcomed = false;
    UserEventManager& m_events = UserEventManager::instance();
    CraftingManager& m_crafting = CraftingManager::instance();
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

// With as many of each item as do anything.
TEST_F(PaceTest, AFullChestHelpsAndLeavesEnoughToDo) {
    constexpr int ALL = 11;
    constexpr double WITHOUT = 250;
    double total = 0;
    StartNewGame(Habit::Attentive);
    for (int village = 1; village <= ALL; ++village) {
        if (village > 1)
            MoveOn();
        for (const auto& item : m_items.GetItemConfigs())
            m_items.SetItemCount(item.get(), ItemManager::GetItemApplicationLimit(item.get()));
        const Pace pace = PlayVillage(180);
        EXPECT_GE(pace.movesOn, 8) << village;
        total += pace.movesOn;
    }
    EXPECT_LT(total, WITHOUT * 0.8);
    if (PrintsPace())
        fmt::print("\nWith a full chest {} villages take {:.0f} minutes\n", ALL, total);
}

TEST_P(EventPaceTest, WhoeverIsKeenSeesTheLastWorkshopOnTheThirdDay) {
    Travel(GetParam());
    const std::vector<int> workshops = PlayDays({1, 6, 12});
    EXPECT_LT(workshops[1], CountAllWorkshops());
    EXPECT_EQ(workshops[2], CountAllWorkshops());
}

TEST_P(EventPaceTest, WhoeverComesOnceADaySeesTwoThirdsOfTheWorkshops) {
    Travel(GetParam());
    EXPECT_NEAR(PlayDays({12}).back(), CountAllWorkshops() * 2 / 3.0, 0.5);
}

INSTANTIATE_TEST_SUITE_P(Places, EventPaceTest, testing::Values("Frostmere", "Reedwater"));

}  // namespace wendlow
