#include "collection/views/EventCraftingDialog.h"

#include <algorithm>

#include "backend/analytics/AnalyticsHelper.h"
#include "collection/CraftingManager.h"
#include "collection/MysteryBoxBlock.h"
#include "collection/views/CraftingRecipeCell.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardDialogs.h"
#include "leaderboards/views/LeaderboardPageScroller.h"

namespace wendlow {

WENDLOW_REGISTER(CraftingResourceCell)
WENDLOW_REGISTER(EventCraftingDialog)
WENDLOW_METHOD(EventCraftingDialog, OnChangeCraftAmountClick)
WENDLOW_METHOD(EventCraftingDialog, OnPreviousButtonClick)
WENDLOW_METHOD(EventCraftingDialog, OnNextButtonClick)

void CraftingResourceCell::Populate(std::shared_ptr<ResourceCellData> cellData) {
    ResourceCell::Populate(std::move(cellData));
    SetSprite(background, SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(
                              "CraftinResourceBackground_",  // tables name it so
                              EnumName(CraftingManager::instance().GetCraftResourceType(GetResourceName()))));
}

void EventCraftingDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections +=
        ResourceManager::resourceAmountModifiedEvent.Subscribe([this](auto&&...) { m_intervalTimer.MakeDue(); });
    connections += CraftingManager::recipeCraftedCallbacks.Subscribe([this](auto&&) { m_intervalTimer.MakeDue(); });
    connections += pageScroller->onSelectionChangeStartEvent.Subscribe([this] { OnPageChangeStart(); });
    connections += pageScroller->onSelectionChangeEndEvent.Subscribe([this](int page) { OnPageChangeEnd(page); });
}

void EventCraftingDialog::Populate(std::string_view origin) {
    SetDefaultTitleText();
    ResourceCellLayout::DataList resources;
    for (const CraftResourceConfig* resource : CraftingManager::instance().GetEnableCraftResources()) {
        auto cell = std::make_shared<ResourceCellData>();
        cell->resourceName = resource->resource;
        cell->clickListener = [this](ResourceCell& clicked) { OnCraftResourceIconClick(clicked); };
        cell->refreshAmountDelay = RESOURCE_TWEEN_DELAY_TIME;
        resources.push_back(std::move(cell));
    }
    resourceCellLayout->PopulateCells(resources, false);
    PopulateRecipes(*craftRecipeCellLayout, CraftRecipeType::Resource);
    PopulateRecipes(*abilityRecipeCellLayout, CraftRecipeType::Ability);
    const auto& upgrades = CraftingManager::instance().GetRecipeConfigsInType(CraftRecipeType::Ability);
    SetActive(moreText, !std::ranges::all_of(upgrades, &CraftingRecipeConfig::CheckPrerequisites));
    pageScroller->SetPages(pages);
    OnPageChangeEnd(0);
    AnalyticsHelper::TrackNavActionEvent(origin, ClassName(*this), {}, AnalyticsHelper::NAV_ACTION_IMPRESSION,
                                         UserEventManager::instance().GetActivatedScheduleName());
    Refresh();
}

void EventCraftingDialog::PopulateRecipes(CraftingRecipeCellLayout& layout, CraftRecipeType type) {
    CraftingRecipeCellLayout::DataList cells;
    for (const CraftingRecipeConfig* recipe : CraftingManager::instance().GetRecipeConfigsInType(type)) {
        cells.push_back(std::make_shared<CraftingRecipeCellData>());
        cells.back()->recipe = recipe;
    }
    layout.PopulateCells(cells, false);
}

Button* EventCraftingDialog::GetAvailableTradeButtonForRecipe(CraftRecipeType type) const {
    for (const CraftingRecipeCell* cell : craftRecipeCellLayout->GetCells()) {
        Button* button = cell->GetObject().GetComponentInChildren<Button>();
        if (cell->data->recipe->recipeType == type && button && button->IsInteractable())
            return button;
    }
    return nullptr;
}

void EventCraftingDialog::OnTick(float deltaTime) {
    if (m_intervalTimer.Passes(deltaTime))
        Refresh();
}

void EventCraftingDialog::Refresh() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const AmountStepper& amount = CraftingManager::instance().craftAmount;
    SetText(craftAmountLabel, texts.GetText(amount.IsAtMaximum() ? "MaxLabel" : "CraftAmountLabel",
                                            {{"amount", StringUtil::FormatInt(amount.GetAmount([] { return 1; }))}}));
    for (CraftingRecipeCellLayout* layout : {craftRecipeCellLayout.Get(), abilityRecipeCellLayout.Get()})
        layout->RefreshCells();
    mysteryBoxBlock->Refresh();
}

void EventCraftingDialog::OnChangeCraftAmountClick() {
    CraftingManager::instance().craftAmount.Step();
    Refresh();
}

// --- Pages ---

void EventCraftingDialog::OnPreviousButtonClick() {
    pageScroller->OnPreviousButtonClicked();
}

void EventCraftingDialog::OnNextButtonClick() {
    pageScroller->OnNextButtonClicked();
}

void EventCraftingDialog::OnPageChangeStart() {
    SetActive(previousPageButton, false);
    SetActive(nextPageButton, false);
}

void EventCraftingDialog::OnPageChangeEnd(int page) {
    SetActive(previousPageButton, page > 0);
    SetActive(nextPageButton, page < pageScroller->GetLastPageIndex());
}

void EventCraftingDialog::OnCraftResourceIconClick(ResourceCell& cell) {
    if (CraftingManager::instance().GetCraftResourceType(cell.GetResourceName()) == CraftRecipeType::Leaderboard)
        return DialogHelper::DisplayLeaderboardDialog(UserEventManager::instance().GetActivatedSchedule());
    pageScroller->ChangePage(resourceCellLayout->GetCellIndexOf(&cell));
}

const SceneObject* EventCraftingDialog::TryGetDooberTarget(std::string_view dooberName) const {
    const ResourceCell* cell = resourceCellLayout->GetCell(dooberName);
    return cell ? cell->GetDooberTarget() : nullptr;
}

}  // namespace wendlow
