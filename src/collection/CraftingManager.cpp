#include "collection/CraftingManager.h"

#include <fmt/format.h>

#include <cmath>
#include <optional>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/GameModeConfig.h"
#include "economy/resources/ResourceCost.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(CraftingManager)

namespace {

// What counts on the board can be traded for without end, as long as it has a price.
int GetAllowedCrafts(const CraftingRecipeConfig& recipe) {
    return recipe.FeedsLeaderboard() && !recipe.useTierCosts ? CraftingRecipeConfig::UNLIMITED : recipe.GetCraftsLeft();
}

}  // namespace

Routine CraftingManager::PreInitialize() {
    m_recipesByName.clear();
    m_recipesByType.clear();
    craftAmount.Reset();
    config = GetGameModeConfig(&UserEventTemplateConfig::GetCraftingConfig<>);
    co_await NextFrame();
    if (!config)
        co_return;
    for (const auto& recipe : config->recipes) {
        if (!recipe)
            continue;
        if (m_recipesByName.try_emplace(recipe->name, recipe.get()).second)
            m_recipesByType[recipe->recipeType].push_back(recipe.get());
        else
            Log::Warning(fmt::format("Duplicate crafting recipe {}", recipe->name));
    }
}

Routine CraftingManager::Initialize() {
    if (BeginInitialize())
        co_await NextFrame();
}

bool CraftingManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

// --- Recipes ---

const CraftingRecipeConfig* CraftingManager::GetCraftingRecipeConfig(std::string_view recipeName) const {
    const CraftingRecipeConfig* recipe = m_recipesByName.Get(recipeName);
    if (!recipe)
        Log::Warning(fmt::format("Cannot find crafting recipe config for {}.", recipeName));
    return recipe;
}

const std::vector<const CraftingRecipeConfig*>& CraftingManager::GetRecipeConfigsInType(
    CraftRecipeType recipeType) const {
    static const std::vector<const CraftingRecipeConfig*> NONE;
    const auto* recipes = m_recipesByType.Find(recipeType);
    return recipes ? *recipes : NONE;
}

int CraftingManager::GetCraftingRecipeCounter(std::string_view recipeName) const {
    return UserManager::instance().GetCounter(fmt::format("{}{}", COUNTER_KEY_PREFIX, recipeName));
}

void CraftingManager::ModifyCraftingRecipeCounter(const CraftingRecipeConfig& recipeConfig, int delta) {
    UserManager::instance().SetCounter(fmt::format("{}{}", COUNTER_KEY_PREFIX, recipeConfig.name),
                                       GetCraftingRecipeCounter(recipeConfig.name) + delta);
}

bool CraftingManager::IsCraftingRecipeMaxedOut(std::string_view recipeName) const {
    const CraftingRecipeConfig* recipe = GetCraftingRecipeConfig(recipeName);
    return recipe && recipe->GetCraftsLeft() == 0;
}

int CraftingManager::CraftRecipe(const CraftingRecipeConfig* recipe, int count) {
    const Costs costs = recipe ? recipe->GetCosts(count) : Costs();
    const std::string_view problem = !recipe                         ? "Unable to craft recipe, recipe is null."
                                     : !recipe->CheckPrerequisites() ? "Unable to craft recipe, recipe is not active."
                                     : count < 1                     ? "Unable to craft recipe, count is <= 0."
                                     : count > GetAllowedCrafts(*recipe)
                                         ? "Unable to craft recipe, its limit is reached."
                                     : !CostHelper::CheckCosts(costs) ? "Unable to cover recipe costs."
                                                                      : "";
    if (!problem.empty()) {
        Log::Warning(fmt::format("CraftingManager: {}", problem));
        return 0;
    }
    std::optional<EconomyAnalyticsEvent> event;  // remembers what the player has before
    const UserEventManager& events = UserEventManager::instance();
    if (GameManager::instance().gameMode == GameMode::UserEvent && events.HasActivatedEvent()) {
        event.emplace();
        event->type = "EventCrafting";
        event->summary = fmt::format("{} {}", recipe->name, count);
        event->context = events.GetActivatedScheduleName();
    }
    CostHelper::DeductCosts(costs);
    RewardHelper::ApplyRewards(recipe->GetRewards(), count, true);
    ModifyCraftingRecipeCounter(*recipe, count);
    SessionManager::instance().SaveUser();
    if (event)
        AnalyticsHelper::TrackEvent(*event);
    StatisticManager::instance().UpdateCraftingStatistics(recipe, count);
    recipeCraftedCallbacks.Raise(recipe->name);
    return count;
}

std::string CraftingManager::LocalizeMissing(std::string_view resourceName, double amount) {
    const LocalizationManager& texts = LocalizationManager::instance();
    return texts.GetText("Crafting_Missing", {{"resource", texts.GetResourceName(resourceName)},
                                              {"amount", StringUtil::Abbreviate(std::ceil(amount))}});
}

// --- Resources ---

std::vector<const CraftResourceConfig*> CraftingManager::GetEnableCraftResources() const {
    std::vector<const CraftResourceConfig*> enabled;
    if (config)
        for (const auto& entry : config->craftOrder)
            if (entry && !entry->resource.empty() && PrerequisiteHelper::CheckPrerequisites(entry->prereqs))
                enabled.push_back(entry.get());
    return enabled;
}

CraftRecipeType CraftingManager::GetCraftResourceType(std::string_view resourceName) const {
    if (config && !resourceName.empty())
        for (const auto& entry : config->craftOrder)
            if (entry && entry->resource == resourceName)
                return entry->craftRecipeType;
    return CraftRecipeType::None;
}

}  // namespace wendlow
