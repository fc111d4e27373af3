#include "workers/views/WorkerScreen.h"

#include <algorithm>

#include "collection/CosmeticDialogs.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerCell.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerScreen)
WENDLOW_METHOD(WorkerScreen, OnCosmeticsScreenButtonClick)

void WorkerScreen::OnCreated() {
    connections += WorkerManager::workerCardModifiedEvent.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += WorkerManager::workerLevelUpEvent.Subscribe([this](auto&&...) { RefreshCellLayout(); });
    connections += ViewManager::screenLoadedEvent.Subscribe(
        [this](const BaseScreen& screen) { OnActiveScreenChanged(&screen == this); });
    connections += ViewManager::activeScreenUnloadedEvent.Subscribe(
        [this] { OnActiveScreenChanged(ViewManager::instance().activeScreen() == this); });
    AddToggleListener(sortByInvestmentToggle, [this](bool isOn) { OnSortByInvestmentToggleChanged(isOn); });
    AddToggleListener(sortByRarityToggle, [this](bool isOn) { OnSortByRarityToggleChanged(isOn); });
}

// The screen is kept while it is hidden.
void WorkerScreen::OnEnabled() {
    if (workerResource)
        workerResource->Refresh();
    SetActive(shopLinkPanel, DeepLinkHelper::CanLinkToShop());
    RefreshCellLayout();
}

Routine WorkerScreen::Populate() {
    if (workerResource) {
        auto resource = std::make_shared<ResourceCellData>();
        resource->resourceName = "Workers";
        workerResource->Populate(std::move(resource));
    }
    if (cellLayout) {
        const WorkerConfigs& workers = WorkerManager::instance().GetWorkerConfigsByType(WorkerType::Base);
        cellLayout->PopulateCells(WorkerCellLayout::Share(workers));
        RefreshCellLayout();
    }
    if (shopLinkPanel)
        shopLinkPanel->Populate("WorkerScreen", [] { DeepLinkHelper::LoadShopScreen("WorkerCrates"); });
    co_await NextFrame();
}

void WorkerScreen::RefreshCellLayout() {
    if (!cellLayout)
        return;
    if (m_sortByInvestment)
        cellLayout->SortCells(WorkerCellLayout::SortByInvestmentComparer());
    else
        cellLayout->SortCells(WorkerCellLayout::SortByRarityComparer());
    cellLayout->RefreshCells();
    for (const std::string& name : WorkerManager::instance().news.GetUnseen()) {
        WorkerCell* cell = cellLayout->GetCell(name);
        if (!cell || !cell->workerPanel)
            continue;
        cell->workerPanel->SetNewImageVisible(true);
        if (!std::ranges::count(m_unseenWorkerCells, cell, &Ref<WorkerCell>::Get))
            m_unseenWorkerCells.push_back(cell);
    }
}

void WorkerScreen::OnSortByInvestmentToggleChanged(bool isOn) {
    if (m_sortByInvestment == isOn)
        return;  // the other one of the two has said so already
    m_sortByInvestment = isOn;
    RefreshCellLayout();
}

void WorkerScreen::OnCosmeticsScreenButtonClick() {
    DialogHelper::LoadCosmeticsScreen();
}

void WorkerScreen::OnActiveScreenChanged(bool isActive) {
    if (m_isActiveScreen && !isActive)
        ClearUnseenWorkerCells();
    m_isActiveScreen = isActive;
}

void WorkerScreen::ClearUnseenWorkerCells() {
    for (const Ref<WorkerCell>& cell : m_unseenWorkerCells)
        if (cell && cell->workerPanel)
            cell->workerPanel->SetNewImageVisible(false);
    m_unseenWorkerCells.clear();
    WorkerManager::instance().news.ClearUnseen();
}

}  // namespace wendlow
