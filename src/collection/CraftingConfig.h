#pragma once

#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "economy/effects/IEffect.h"
#include "economy/resources/CostHelper.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "tutorial/Narrator.h"

namespace wendlow {

// What a recipe is for: trading tokens, or raising a building's power. A token itself may also pay for boxes of prizes,
// or count on the leaderboard.
enum class CraftRecipeType { None, Resource, Ability, LootBox, Leaderboard };
WENDLOW_DESCRIBE_ENUM(CraftRecipeType, None, Resource, Ability, LootBox, Leaderboard)

// A resource that is crafted with or for.
class CraftResourceConfig : public Object {
public:
    std::string resource;
    CraftRecipeType craftRecipeType = CraftRecipeType::None;
    Prerequisites prereqs;

    WENDLOW_DESCRIBE(CraftResourceConfig, (), (resource, craftRecipeType, prereqs))
};

// Turns costs into rewards. Both may differ from tier to tier; the next tier is the number of crafts so far, plus one.
class CraftingRecipeConfig : public Object, public ICellData {
public:
    static constexpr int UNLIMITED = std::numeric_limits<int>::max();

    std::string name;  // unique; the player's crafts are counted under it
    CraftRecipeType recipeType = CraftRecipeType::None;
    Prerequisites prereqs;
    Costs costs;
    Rewards rewards;  // with tiers, too: the first one gives the recipe its icon
    std::string localizationKey;
    OrderedMap<std::string, std::string> replacementLocKeys;  // placeholders of the name, and the texts for them
    int maxTiers = UNLIMITED;                                 // how often it can be crafted at all
    bool useTierCosts = false;
    std::map<int, Costs> tierCosts;  // from that tier on, until the next one that is named
    bool useTierRewards = false;
    std::map<int, Rewards> tierRewards;

    std::string GetId() const override { return name; }
    bool CheckPrerequisites() const;
    std::string LocalizeName() const;
    const Sprite* GetIcon() const;
    bool HasLimit() const { return maxTiers >= 1 && maxTiers != UNLIMITED; }
    int GetCraftsLeft() const;
    bool FeedsLeaderboard() const;  // it gives the token that counts there

    // What so many crafts cost, from the next tier on.
    Costs GetCosts(int count) const;
    // How many crafts can be bought in a row. With tiers never more than there are tiers, whatever the limit leaves.
    int GetPurchaseableCount() const;
    // Of one craft; 0 stands for the next tier.
    const Rewards& GetRewards(int tier = 0) const;
    // What the abilities add up to after so many more crafts: one effect for each trait.
    Effects GetAbilityEffectsForUIDisplay(int count) const;
    // One of them; or, where the reward wants it so, all that its trait comes to then.
    std::string LocalizeAbilityEffect(size_t index, int count) const;

    WENDLOW_DESCRIBE(CraftingRecipeConfig, (),
                     (name, recipeType, prereqs, costs, rewards, localizationKey, replacementLocKeys, maxTiers,
                      useTierCosts, tierCosts, useTierRewards, tierRewards))

private:
    int GetCounter() const;
    void ReportMissing(std::string_view what) const;
};

class CraftingConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<CraftResourceConfig>> craftOrder;
    std::vector<std::shared_ptr<CraftingRecipeConfig>> recipes;
    std::string lootBoxName;                  // the box of prizes that belongs to the workbench
    std::optional<NarratorOptions> narrator;  // asks before all that the player has is crafted

    WENDLOW_DESCRIBE(CraftingConfig, (), (prereqs, craftOrder, recipes, lootBoxName, narrator))
};

}  // namespace wendlow
