#include "collection/views/CosmeticsScreen.h"

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/views/CosmeticCell.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(CosmeticsScreen)
WENDLOW_METHOD(CosmeticsScreen, OnWorkerScreenButtonClick)

void CosmeticsScreen::OnCreated() {
    connections += CosmeticManager::CosmeticEarned.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::CosmeticActivated.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += CosmeticManager::NewCosmeticSeen.Subscribe([this] { RefreshCellLayout(); });
    AddToggleListener(sortByUnlockedToggle, [this](bool isOn) { SetSortType(SortType::Name, isOn); });
    AddToggleListener(sortByProgressToggle, [this](bool isOn) { SetSortType(SortType::Progress, isOn); });
    AddToggleListener(sortByTypeToggle, [this](bool isOn) { SetSortType(SortType::Type, isOn); });
    AddToggleListener(sortByEventToggle, [this](bool isOn) { SetSortType(SortType::Event, isOn); });
}

// The screen is kept while it is hidden.
void CosmeticsScreen::OnEnabled() {
    RefreshCellLayout();
    SetActive(shopLinkPanel, DeepLinkHelper::CanLinkToShop());
}

Routine CosmeticsScreen::Populate() {
    if (cellLayout)
        cellLayout->PopulateForPlayer(CosmeticManager::instance().cosmeticConfigs);
    shopLinkPanel->Populate("WorkerScreen", [] { DeepLinkHelper::LoadShopScreen("WorkerCrates"); });
    co_await NextFrame();
}

void CosmeticsScreen::RefreshCellLayout() {
    if (!cellLayout || !IsActive())
        return;
    switch (m_sortType) {
        case SortType::Name:
            cellLayout->SortCells(CosmeticCellLayout::SortByNameComparer());
            break;
        case SortType::Progress:
            cellLayout->SortCells(CosmeticCellLayout::SortByProgressComparer());
            break;
        case SortType::Type:
            cellLayout->SortCells(CosmeticCellLayout::SortByTypeComparer());
            break;
        case SortType::Event:
            cellLayout->SortCells(CosmeticCellLayout::SortByEventComparer());
            break;
    }
    cellLayout->RefreshCells();
}

void CosmeticsScreen::SetSortType(SortType sortType, bool isOn) {
    if (!isOn || m_sortType == sortType)
        return;
    m_sortType = sortType;
    RefreshCellLayout();
    if (scrollRect)
        scrollRect->SetVerticalPosition(1);
}

void CosmeticsScreen::ScrollToCosmeticCell(const TieredCosmeticConfig& cosmetic, int tier) {
    StartRoutine(ShowCell(cosmetic.GetLocalizationKey(tier)));
}

// Scrolls to the cell once the cells stand in their new order.
Routine CosmeticsScreen::ShowCell(std::string cellId) {
    co_await NextFrame();
    co_await NextFrame();
    const CosmeticCell* cell = cellLayout ? cellLayout->GetCell(cellId) : nullptr;
    if (!cell || !scrollRect)
        co_return;
    scrollRect->SetVerticalPosition(0);
    scrollRect->Reveal(cell->GetObject());  // from below: it comes to the upper edge
}

void CosmeticsScreen::OnWorkerScreenButtonClick() {
    ViewManager::instance().LoadScreen("WorkerScreen");
}

}  // namespace wendlow
