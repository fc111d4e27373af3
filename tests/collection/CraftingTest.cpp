/*
 * Checks the crafting rules without any screens, on three recipes written by the fixture: one paid
 * in resources, one with tiers that raises an ability, and one that is closed. Configs are written
 * before the economy and the crafting manager start. Tests set an amount, craft by name and
 * compare the resources, counters and trait values that follow. The last test covers the amount
 * stepper, which needs none of this.
 */
#include <cmath>

#include "collection/AmountStepper.h"
#include "collection/CraftingManager.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "economy/resources/ResourceCost.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class CraftingTest : public SmallEconomy {
protected:
    CraftingTest() {
        WriteConfig("AbilitiesConfig", R"({"abilities": [{"name": "Wind", "permanent": true, "stack": "Effects",
            "effects": [{"$type": "MultiplyTraitEffect", "trait": "InvestmentSpeed_Mill", "multiple": 2}]}]})");
        // Tier 2 of Sails has a null cost and tier 4 has no entry, which leaves both to the price
        // of an earlier tier. Closed would give 1000 Gems, so a craft that slipped through would
        // show clearly.
        WriteConfig("CraftingConfig", R"({"recipes": [
            {"name": "Plank", "recipeType": "Resource",
             "costs": [{"$type": "ResourceCost", "resourceName": "Wood", "amount": 10}],
             "rewards": [{"$type": "ResourceReward", "resourceName": "Gems", "amount": 2}]},
            {"name": "Sails", "recipeType": "Ability", "maxTiers": 4, "useTierCosts": true,
             "tierCosts": {"1": [{"$type": "ResourceCost", "resourceName": "Gems", "amount": 1}], "2": null,
                           "3": [{"$type": "ResourceCost", "resourceName": "Gems", "amount": 5}]},
             "rewards": [{"$type": "AbilityReward", "abilityName": "Wind"}]},
            {"name": "Closed", "prereqs": [{"$type": "DisabledPrerequisite", "disabled": true}],
             "rewards": [{"$type": "ResourceReward", "resourceName": "Gems", "amount": 1000}]}]})");
        StartEconomy();
        RunRoutine(crafting, crafting.PreInitialize());
    }
    int Craft(const char* recipe, int count) {
        return crafting.CraftRecipe(crafting.GetCraftingRecipeConfig(recipe), count);
    }
    double Amount(const char* name) { return resources.GetResourceAmount(name); }
    double GetSpeed() {
        // A frame has to pass before the trait is read, so that the effect of a craft is in its
        // value.
        NextFrame();
        return traits.GetTraitValue("InvestmentSpeed_Mill");
    }

    CraftingManager& crafting = CraftingManager::instance();
};

TEST_F(CraftingTest, CostsArePaidForAllOrNothingHappens) {
    resources.SetResourceAmount("Wood", 35);
    EXPECT_EQ(Craft("Plank", 3), 3);
    EXPECT_EQ(Amount("Wood"), 5);
    EXPECT_EQ(Amount("Gems"), 6);

    const LogWatch log;
    // Too little wood, no amount, a negative amount, a closed recipe and an unknown one: each
    // returns 0 and leaves resources and counter alone.
    for (const auto& [recipe, count] : {std::pair("Plank", 1), {"Plank", 0}, {"Plank", -1}, {"Closed", 1}, {"None", 1}})
        EXPECT_EQ(Craft(recipe, count), 0) << recipe << count;
    EXPECT_EQ(Amount("Wood"), 5);
    EXPECT_EQ(Amount("Gems"), 6);
    EXPECT_EQ(crafting.GetCraftingRecipeCounter("Plank"), 3);
}

TEST_F(CraftingTest, TiersCostWhatTheySayAndEndAtTheLimit) {
    resources.SetResourceAmount("Gems", 100);
    EXPECT_EQ(Craft("Sails", 1), 1);
    EXPECT_EQ(Amount("Gems"), 99);
    // Tier 2 takes over the price of 1 from tier 1 and tier 3 costs 5, so 99 falls by 6 to 93.
    EXPECT_EQ(Craft("Sails", 2), 2);  // the second and the third tier
    EXPECT_EQ(Amount("Gems"), 93);

    const LogWatch log;
    EXPECT_EQ(Craft("Sails", 2), 0);  // only one is left
    EXPECT_EQ(Amount("Gems"), 93);
    // Tier 4 keeps the price of tier 3: 93 less 5 is 88. The refused pair before it did not craft
    // the one tier that was left.
    EXPECT_EQ(Craft("Sails", 1), 1);
    EXPECT_TRUE(crafting.IsCraftingRecipeMaxedOut("Sails"));
    EXPECT_EQ(Craft("Sails", 1), 0);
    EXPECT_EQ(Amount("Gems"), 88);
}

TEST_F(CraftingTest, AnUpgradeIsWorthWhatItPromises) {
    const CraftingRecipeConfig* sails = crafting.GetCraftingRecipeConfig("Sails");
    const auto promise = [&](int crafts) {
        return std::get<float>(sails->GetAbilityEffectsForUIDisplay(crafts).at(0)->GetValue(1));
    };
    resources.SetResourceAmount("Gems", 100);
    const double speed = GetSpeed();
    EXPECT_EQ(promise(0), 0);
    for (int tier = 1; tier <= 4; ++tier) {
        // Looks one craft ahead. The figure is a factor on the speed measured before the first
        // craft, not on that of the tier before.
        const float promised = promise(1);
        ASSERT_EQ(Craft("Sails", 1), 1);
        EXPECT_EQ(promise(0), promised);
        EXPECT_DOUBLE_EQ(GetSpeed(), speed * promised);
    }
    // At the last tier there is nothing more to promise, so looking ahead gives the present value.
    EXPECT_EQ(promise(1), promise(0));
}

TEST(AmountStepperTest, GoesRound) {
    // The fifth step is the maximum, whose amount comes from the callback, here 37. After it come
    // as many steps at 1 as the constructor was given, and then 5 again.
    for (const auto& [ones, expected] :
         {std::pair(1, std::vector{5, 50, 100, 500, 37, 1, 5, 50}), {2, std::vector{5, 50, 100, 500, 37, 1, 1, 5}}}) {
        AmountStepper stepper(ones);
        std::vector<int> amounts;
        for (int i = 0; i < 8; ++i) {
            stepper.Step();
            amounts.push_back(stepper.GetAmount([] { return 37; }));
            EXPECT_EQ(stepper.IsAtMaximum(), i == 4);
        }
        EXPECT_EQ(amounts, expected);
    }
}

}  // namespace wendlow
