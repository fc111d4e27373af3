#include "collection/views/AbilityUpgradePanel.h"

#include <fmt/format.h>

#include "collection/CraftingManager.h"
#include "content/localization/LocalizationManager.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/PulseAnimations.h"

namespace wendlow {

WENDLOW_REGISTER(AbilityCraftHeader)
WENDLOW_REGISTER(AbilityUpgradePanel)
WENDLOW_METHOD(AbilityUpgradePanel, OnCraftClick)

static float GetNumber(const IEffect& effect) {
    return static_cast<float>(ToDouble(effect.GetValue(1)));
}

void AbilityCraftHeader::Populate(const Sprite* investmentIconSprite, std::string_view investmentName) {
    SetSprite(investmentIcon, investmentIconSprite);
    SetText(investmentNameText, investmentName);
}

void AbilityUpgradePanel::Populate(const CraftingRecipeConfig* recipe) {
    m_recipeConfig = recipe;
    SetText(titleText, recipe->LocalizeName());
    if (!recipe->rewards.empty())
        SetSprite(titleIcon, recipe->rewards.front()->GetIcon());
    RefreshPanel();
}

void AbilityUpgradePanel::OnEnabled() {
    m_crafts = CraftingManager::recipeCraftedCallbacks.Subscribe([this](const std::string&) { RefreshPanel(); });
    RefreshPanel();
}

void AbilityUpgradePanel::OnTick(float deltaTime) {
    if (m_refreshTimer.Passes(deltaTime))
        RefreshPanel();
}

void AbilityUpgradePanel::RefreshPanel() {
    if (!m_recipeConfig)
        return;
    const Effects now = m_recipeConfig->GetAbilityEffectsForUIDisplay(0);
    const Effects next = m_recipeConfig->GetAbilityEffectsForUIDisplay(1);
    if (!now.empty() && !next.empty()) {
        SetText(currentLevelText, now.front()->GetFormattedValue(1));
        SetText(nextLevelText, next.front()->GetFormattedValue(1));
        SetText(totalUpgradeText, fmt::format("{}/{}", GetNumber(*now.front()), GetNumber(*next.front())));
    }
    RefreshCost();
}

void AbilityUpgradePanel::RefreshCost() {
    const bool isComplete = m_recipeConfig->GetCraftsLeft() == 0;
    const Costs costs = m_recipeConfig->GetCosts(1);
    const bool isAffordable = CostHelper::CheckCosts(costs);
    SetInteractable(craftButton, isAffordable && !isComplete);
    SetColor(costText, isAffordable || isComplete ? textColorHasEnoughResources : textColorNotEnoughResources);
    SetActive(missingText, !isAffordable && !isComplete);
    if (!costs.empty())
        SetSprite(craftResourceImage, costs.front()->GetIcon());
    if (isComplete || costs.empty())
        return SetText(costText, LocalizationManager::instance().GetText(isComplete ? "Investment_Max" : "Free"));
    SetText(costText, costs.front()->LocalizeAmount(1));
    if (const auto* price = dynamic_cast<const ResourceCost*>(costs.front().get()); price && !isAffordable) {
        const double held = ResourceManager::instance().GetResourceAmount(price->resourceName);
        SetText(missingText, CraftingManager::LocalizeMissing(price->resourceName, price->GetAmount() - held));
    }
}

void AbilityUpgradePanel::OnCraftClick() {
    if (CraftingManager::instance().CraftRecipe(m_recipeConfig, 1) > 0)
        Pulse(titleIcon->GetObject(), 1.25f, 0.12f);
    else
        RefreshPanel();
}

}  // namespace wendlow
