#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "BuildPaths.h"
#include "app/GameDriver.h"
#include "collection/CraftingManager.h"
#include "collection/GachaBoxManager.h"
#include "core/startup/GameManager.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/effects/Effects.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/TraitManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/AbilityReward.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {
namespace {

namespace fs = std::filesystem;

// The workbench of each shipped place, while its event runs.
class CraftingPlayTest : public testing::TestWithParam<const char*> {
protected:
    static constexpr const char* EVENT = "001;some_event";

    CraftingPlayTest() {
        const fs::path shipped = WENDLOW_SOURCE_DIR "/content";
        for (const char* part : {"config", "data", "texts", "backend"})
            fs::copy(shipped / part, content.path / part, fs::copy_options::recursive);
        const fs::path file = content.path / "config/UserEventsConfig.json";
        nlohmann::json events = nlohmann::json::parse(std::ifstream(file));
        events["schedules"] = {{{"name", EVENT},
                                {"templateName", GetParam()},
                                {"progressionLeaderboardIndex", 1},
                                {"prereqs",
                                 {{{"$type", "StartPrerequisite"}, {"date", "2027-01-14 15:00"}},
                                  {{"$type", "EndPrerequisite"}, {"date", "2027-01-18 15:00"}}}}}};
        std::ofstream(file) << events;
        std::ofstream(content.path / "config/EventUnlockConfig.json") << R"({"unlockLevel": 0})";
        driver =
            std::make_unique<GameDriver>(GameDriver::Options{folder.path, {540, 960}, 1'800'000'000, content.path});
        Do("ready");
        Do("skip-tutorials");
    }
    void Travel() {
        GameManager::instance().SwitchModeToUserEvent(EVENT);
        Do("run 1");
        Do("ready");
        Do("skip-tutorials");
        ASSERT_EQ(Do("value event active"), "1");
    }
    std::string Do(const std::string& command) {
        const GameDriver::Answer answer = driver->Execute(command);
        EXPECT_TRUE(answer.ok) << command << ": " << answer.text;
        return answer.text;
    }
    // All that multiplies what the ability touches.
    static double GetStrength(const AbilityConfig& ability) {
        double strength = 1;
        for (const auto& effect : ability.effects)
            if (const Trait* trait =
                    TraitManager::instance().GetTrait(dynamic_cast<const BaseSingleTraitEffect&>(*effect).trait))
                strength *= trait->GetTotalMultiplierValue();
        return strength;
    }
    static CraftingManager& Crafting() { return CraftingManager::instance(); }
    static double Amount(std::string_view token) { return ResourceManager::instance().GetResourceAmount(token); }

    TemporaryFolder folder;
    TemporaryFolder content;
    std::unique_ptr<GameDriver> driver;
};

TEST_P(CraftingPlayTest, TokensAreTradedAndSpentInOnePlace) {
    EXPECT_FALSE(Crafting().IsEnabled());  // in the village
    Travel();
    ResourceManager::instance().ModifyResourceAmount("CraftingToken", 100 - Amount("CraftingToken"));
    Do("run 1");
    Do("tap eventCraftingButton");
    Do("run 1");
    const double scores = Amount("LeaderboardToken");
    Do("tap leaderboardPage/Column/tradingBlock/Column/Row/tradeButton");
    EXPECT_GT(Amount("LeaderboardToken"), scores);
    const double left = Amount("CraftingToken");
    EXPECT_LT(left, 100);
    for (int i = 0; i < 3; ++i)
        Do("tap leaderboardPage/Column/tradingBlock/Column/Row/toggle");
    EXPECT_FALSE(driver->Execute("tap leaderboardPage/Column/tradingBlock/Column/Row/tradeButton").ok);  // too dear
    EXPECT_EQ(Amount("CraftingToken"), left);
    Do("back");
    Do("run 1");
    Do("tap eventCraftingButton");  // the board's buttons are there again
}

TEST_P(CraftingPlayTest, EveryUpgradeStrengthensItsBuildingToTheLastTier) {
    Travel();
    EXPECT_TRUE(GachaBoxManager::instance().GetGachaBoxConfig(Crafting().GetLootBoxName()));
    const auto& upgrades = Crafting().GetRecipieConfigsInType(CraftRecipeType::Ability);
    EXPECT_GE(upgrades.size(), 6u);
    ResourceManager::instance().ModifyResourceAmount("UpgradeToken", 1e9);
    ResourceManager::instance().ModifyResourceAmount("Points", 1e30);
    for (const CraftingRecipeConfig* recipe : upgrades) {
        SCOPED_TRACE(recipe->name);
        const auto reward = RewardHelper::GetReward<AbilityReward>(recipe->rewards);
        ASSERT_TRUE(reward);
        const AbilityConfig* ability = AbilityManager::instance().GetAbilityConfig(reward->abilityName);
        ASSERT_TRUE(ability);
        ASSERT_TRUE(InvestmentManager::instance().PurchaseInvestment(recipe->name, 1));
        double strength = GetStrength(*ability);
        for (int tier = 1; tier <= recipe->maxTiers; ++tier) {
            ASSERT_EQ(Crafting().CraftRecipe(recipe, 1), 1);
            EXPECT_GT(GetStrength(*ability), strength);
            strength = GetStrength(*ability);
        }
        EXPECT_EQ(Crafting().CraftRecipe(recipe, 1), 0);
    }
}

INSTANTIATE_TEST_SUITE_P(Places, CraftingPlayTest, testing::Values("Frostmere", "Reedwater"));

}  // namespace
}  // namespace wendlow
