#include "collection/views/CraftingRecipeCell.h"

#include <algorithm>

#include "collection/CraftingManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "leaderboards/LeaderboardManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/AbilityReward.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/TraitRewards.h"
#include "shop/ui/PriceCells.h"
#include "tutorial/Narrator.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(CraftItemCell)
WENDLOW_REGISTER(CraftItemCellLayout)
WENDLOW_REGISTER(CraftingRecipeCell)
WENDLOW_REGISTER(CraftingRecipeCellLayout)
WENDLOW_METHOD(CraftingRecipeCell, OnCraftClick)

static void AddItem(CraftItemCellLayout::DataList& items, const Sprite* icon,
                    std::function<std::string(int)> localizeAmount) {
    items.push_back(std::make_shared<CraftItemCellData>());
    items.back()->icon = icon;
    items.back()->localizeAmount = std::move(localizeAmount);
}

// Each for so many crafts at once.
template <class Items>
static std::string Localize(const Items& items, int crafts) {
    std::string text;
    for (const auto& item : items)
        text = StringUtil::AppendWithCommas(text, item->Localize(crafts));
    return text;
}

// --- Items ---

void CraftItemCell::Populate(std::shared_ptr<CraftItemCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetSprite(icon, data->icon);
    SetCraftAmount(1);
}

void CraftItemCell::SetCraftAmount(int craftAmount) {
    SetText(amountText, data->localizeAmount(craftAmount));
}

std::string CraftingRecipeCellData::GetId() const {
    return recipe->name;
}

// --- Recipes ---

void CraftingRecipeCell::Populate(std::shared_ptr<CraftingRecipeCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    SetText(nameText, data->recipe->LocalizeName());
    const Sprite* icon = data->recipe->GetIcon();
    SetActive(nameIcon, icon != nullptr);
    SetSprite(nameIcon, icon);
    costCraftItemCellLayout->PopulateCells(MakeCosts(), false);
    rewardCraftItemCellLayout->PopulateCells(MakeRewards(), false);
    Refresh();
}

CraftItemCellLayout::DataList CraftingRecipeCell::MakeCosts() const {
    CraftItemCellLayout::DataList items;
    if (data->recipe->recipeType == CraftRecipeType::Ability) {
        AddAbilityEffects(items, false);
        for (const auto& reward : RewardHelper::GetRewards<InvestmentTraitReward>(data->recipe->GetRewards()))
            AddItem(items, reward->GetIcon(), [reward](int) { return reward->LocalizeAmount(0); });
    } else {
        for (const auto& cost : data->recipe->GetCosts(1))
            AddItem(items, cost->GetIcon(), [cost](int crafts) { return cost->LocalizeAmount(crafts); });
    }
    return items;
}

CraftItemCellLayout::DataList CraftingRecipeCell::MakeRewards() const {
    CraftItemCellLayout::DataList items;
    AddAbilityEffects(items, true);
    for (const auto& reward : data->recipe->GetRewards())
        if (!std::dynamic_pointer_cast<AbilityReward>(reward))
            AddItem(items, reward->GetIcon(), [reward](int crafts) { return reward->LocalizeAmount(crafts); });
    return items;
}

void CraftingRecipeCell::AddAbilityEffects(CraftItemCellLayout::DataList& items, bool afterCrafts) const {
    const CraftingRecipeConfig* recipe = data->recipe;
    const auto abilities = RewardHelper::GetRewards<AbilityReward>(recipe->GetRewards());
    const size_t effects = abilities.empty() ? 0 : recipe->GetAbilityEffectsForUIDisplay(1).size();
    for (size_t i = 0; i < effects; ++i)
        AddItem(items, abilities.front()->GetIcon(), [recipe, i, afterCrafts](int crafts) {
            return recipe->LocalizeAbilityEffect(i, afterCrafts ? crafts : 0);
        });
}

void CraftingRecipeCell::Refresh() {
    if (!data)
        return;
    RefreshState();
    const bool isMaxed = m_state == CraftingRecipeState::Maxed;
    for (const CraftItemCellLayout* items : {costCraftItemCellLayout.Get(), rewardCraftItemCellLayout.Get()})
        for (CraftItemCell* item : items->GetCells())
            item->SetCraftAmount(std::max(m_craftAmount, 1));
    SetActive(arrowIcon, !isMaxed);
    SetActive(rewardCraftItemCellLayout, !isMaxed);
    RefreshButton();
    const CraftingRecipeConfig& recipe = *data->recipe;
    SetActive(currentCountLabel, recipe.HasLimit());
    if (recipe.HasLimit())
        SetText(currentCountLabel,
                LocalizationManager::instance().GetText(
                    "RecipeCountAndLimit", {{"count", StringUtil::FormatInt(recipe.maxTiers - recipe.GetCraftsLeft())},
                                            {"limit", StringUtil::FormatInt(recipe.maxTiers)}}));
}

void CraftingRecipeCell::RefreshState() {
    const CraftingRecipeConfig& recipe = *data->recipe;
    SetActive(recipe.CheckPrerequisites());
    m_craftAmount = 0;
    if (!recipe.CheckPrerequisites()) {
        m_state = CraftingRecipeState::PrereqsNotMet;
        return;
    }
    const int wanted = CraftingManager::instance().craftAmount.GetAmount([&] { return recipe.GetPurchaseableCount(); });
    if (RewardHelper::WithinRewardLimits(recipe.GetRewards(), wanted))
        m_craftAmount = std::min(wanted, recipe.GetCraftsLeft());
    m_state = m_craftAmount < 1                                        ? CraftingRecipeState::Maxed
              : CostHelper::CheckCosts(recipe.GetCosts(m_craftAmount)) ? CraftingRecipeState::Craftable
                                                                       : CraftingRecipeState::CannotCoverCost;
}

void CraftingRecipeCell::RefreshButton() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const bool isCraftable = m_state == CraftingRecipeState::Craftable;
    SetInteractable(craftButton, isCraftable && !data->recipe->GetRewards().empty() && !WaitsForLeaderboards());
    const Costs costs = data->recipe->GetCosts(std::max(m_craftAmount, 1));
    const bool showsPrice = data->recipe->recipeType == CraftRecipeType::Ability && m_craftAmount > 0 && !costs.empty();
    SetActive(craftButtonIcon, showsPrice);
    SetColor(craftButtonLabel, isCraftable || !showsPrice ? textColorHasEnoughResources : textColorNotEnoughResources);
    if (showsPrice) {
        SetSprite(craftButtonIcon, costs.front()->GetIcon());
        SetText(craftButtonLabel, texts.GetText("CraftRecipe_Ability", {{"amount", costs.front()->LocalizeAmount(1)}}));
    } else if (m_craftAmount < 1) {
        SetText(craftButtonLabel, texts.GetText("Investment_Max"));
    } else {
        SetText(craftButtonLabel,
                texts.GetText("CraftRecipe_Resource", {{"amount", StringUtil::FormatInt(m_craftAmount)}}));
    }
}

// What counts on the backend can only be told now and then.
bool CraftingRecipeCell::WaitsForLeaderboards() const {
    const auto isTracked = [](const std::shared_ptr<ResourceReward>& reward) {
        return ResourceManager::instance().HasResourceTag(reward->resourceName, ResourceTag::SERVER_TRACKED);
    };
    return std::ranges::any_of(RewardHelper::GetRewards<ResourceReward>(data->recipe->rewards), isTracked) &&
           !LeaderboardManager::instance().CanUpdateLeaderboards();
}

// Asks first when it takes Sunstones, or as much as the player has.
void CraftingRecipeCell::OnCraftClick() {
    if (m_state != CraftingRecipeState::Craftable)
        return;
    const Costs costs = data->recipe->GetCosts(m_craftAmount);
    const bool takesPremium = CostHelper::GetResourceCost(costs, ResourceName::PREMIUM) != nullptr;
    if (!takesPremium && !CraftingManager::instance().craftAmount.IsAtMaximum())
        return Craft(m_craftAmount);
    auto options = std::make_shared<NarratorConfirmDialogOptions>();
    options->messageText = LocalizationManager::instance().GetText(
        takesPremium ? "ConfirmMessage_CraftWithPremium" : "ConfirmMessage_CraftMax",
        {{"recipe", data->recipe->LocalizeName()},
         {"amount", StringUtil::FormatInt(m_craftAmount)},
         {"costs", costs.empty() ? LocalizationManager::instance().GetText("Free") : Localize(costs, 1)},
         {"rewards", Localize(data->recipe->GetRewards(), m_craftAmount)}});
    options->disableBackgroundClick = true;
    options->narratorOptions =
        takesPremium ? std::optional(CommonNarrator::YARRICK_NEUTRAL) : CraftingManager::instance().config->narrator;
    ShowPrice(*options, costs.empty() ? nullptr : costs.front().get());
    options->acceptButtonCallback = [cell = Ref<CraftingRecipeCell>(this), amount = m_craftAmount] {
        if (cell)
            cell->Craft(amount);
    };
    DialogHelper::DisplayNarratorConfirmDialog(std::move(options), true);
}

void CraftingRecipeCell::Craft(int amount) const {
    CraftingManager::instance().CraftRecipe(data->recipe, amount);
}

}  // namespace wendlow
