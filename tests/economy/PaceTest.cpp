#include "tests/economy/PaceTest.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "collection/CraftingConfig.h"
#include "collection/CraftingManager.h"
#include "collection/ItemsConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "events/UserEventManager.h"
#include "progression/statistics/StatisticManager.h"
#include "tutorial/firsttime/FeatureSteps.h"

namespace wendlow {

namespace {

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
                NextFrame(START + (day * 24 + hour) * 3600 - Now());
                idle.TryProcessOffline();
                PlaySession();
            }
            workshops.push_back(CountWorkshops());
            if (PrintsPace())
                fmt::print("Day {}: {:.1e} earned, {} of {} milestones\n", day + 1, GetEarned(), CountMilestones(),
                           GetMilestones().GetMaxTier());
        }
        if (PrintsPace())
            fmt::print("\n{}, {} times a day: {} of {} workshops\n", GetParam(), hours.size(),
                       fmt::join(workshops, ", "), CountAllWorkshops());
        return workshops;
    }
    int CountAllWorkshops() const {
        return static_cast<int>(investments.GetActiveGeneratorConfigsByBoardPosition().size());
    }

    const ITrophyConfig& GetMilestones() const {
        return *m_trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT).front();
    }
    int CountMilestones() const {
        int reached = 0;
        while (reached < GetMilestones().GetMaxTier() && GetMilestones().GetObjective(reached + 1, nullptr)->Check())
            ++reached;
        return reached;
    }

private:
    static double GetEarned() {
        return StatisticManager::instance().GetStatisticCareerValue("Resource_Points_Earned", GameMode::UserEvent);
    }

    void PlaySession() {
        constexpr double SESSION = 600;
        BeginSession();
        if (PrintsPace())
            fmt::print("\nHour {:.0f}\n", (Now() - START) / 3600.0);
        SpendTokens();
        for (BoardRules board; m_played < SESSION;) {
            PlayStep(board);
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

TEST_F(PaceTest, TheFirstEveningNeverWaitsLong) {
    constexpr int VILLAGES = 3;
    std::string table = "\nplayer     village  moves on  first helper  nothing affordable  longest without news\n";
    for (const auto& [habit, name] : {std::pair(Habit::Attentive, "attentive"), {Habit::CheapestFirst, "cheapest"}}) {
        StartNewGame(habit);
        for (int village = 1; village <= VILLAGES; ++village) {
            SCOPED_TRACE(testing::Message() << name << " player, village " << village);
            if (village > 1)
                MoveOn();
            const Pace pace = PlayVillage(180);
            table +=
                fmt::format("{:<10} {:>7} {:>5.1f} min {:>9.1f} min {:>17.0f} % {:>17.1f} min\n", name, village,
                            pace.movesOn, pace.firstAutomation, pace.shareWithoutChoice * 100, pace.longestWithoutNews);
            EXPECT_GE(pace.movesOn, 15);
            EXPECT_LE(pace.movesOn, 30);
            EXPECT_LE(pace.shareWithoutChoice, 0.2);
            EXPECT_LE(pace.longestWithoutNews, 10);
        }
    }
    if (PrintsPace())
        fmt::print("{}", table);
}

// With as many of each item as do anything.
TEST_F(PaceTest, AFullChestHelpsAndLeavesEnoughToDo) {
    constexpr int VILLAGES = 4;
    double minutes[2] = {};
    for (const bool isFull : {false, true}) {
        StartNewGame(Habit::Attentive);
        for (int village = 1; village <= VILLAGES; ++village) {
            if (village > 1)
                MoveOn();
            for (const auto& item : m_items.GetItemConfigs())
                m_items.SetItemCount(item.get(), isFull ? ItemManager::GetItemApplicationLimit(item.get()) : 0);
            const Pace pace = PlayVillage(180);
            EXPECT_GE(pace.movesOn, 7) << village;
            minutes[isFull] += pace.movesOn;
        }
    }
    EXPECT_LT(minutes[true], minutes[false] * 0.8);
    if (PrintsPace())
        fmt::print("\n{} villages take {:.0f} minutes, with a full chest {:.0f}\n", VILLAGES, minutes[false],
                   minutes[true]);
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
