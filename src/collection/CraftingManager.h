#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "collection/AmountStepper.h"
#include "collection/CraftingConfig.h"
#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"

namespace wendlow {

// The workbench of a live event, where tokens become other tokens and stronger buildings.
class CraftingManager : public BaseManager<CraftingManager> {
public:
    static constexpr std::string_view COUNTER_KEY_PREFIX = "CraftingRecipe_";

    static inline Event<const std::string&> recipeCraftedCallbacks;  // the recipe's name

    const CraftingConfig* config = nullptr;
    bool CraftingAllowed = true;  // tutorials hold it back
    AmountStepper craftAmount;    // of the older workbench, for all recipes

    Routine PreInitialize();
    Routine Initialize();

    // Whether the mode has recipes.
    virtual bool IsEnabled() const;
    const CraftingRecipeConfig* GetCraftingRecipeConfig(std::string_view recipeName) const;
    const std::vector<const CraftingRecipeConfig*>& GetRecipeConfigsInType(CraftRecipeType recipeType) const;
    std::string GetLootBoxName() const { return config ? config->lootBoxName : std::string(); }

    int GetCraftingRecipeCounter(std::string_view recipeName) const;
    bool IsCraftingRecipeMaxedOut(std::string_view recipeName) const;
    // How many were crafted: all, or none when it can't be.
    int CraftRecipe(const CraftingRecipeConfig* recipeConfig, int count);
    // Why it can't be.
    static std::string LocalizeMissing(std::string_view resourceName, double amount);

    // In the order in which they are shown, without those that aren't open yet.
    std::vector<const CraftResourceConfig*> GetEnableCraftResources() const;
    CraftRecipeType GetCraftResourceType(std::string_view resourceName) const;

private:
    void ModifyCraftingRecipeCounter(const CraftingRecipeConfig& recipeConfig, int delta);

    OrderedMap<std::string, const CraftingRecipeConfig*> m_recipesByName;
    OrderedMap<CraftRecipeType, std::vector<const CraftingRecipeConfig*>> m_recipesByType;
};

}  // namespace wendlow
