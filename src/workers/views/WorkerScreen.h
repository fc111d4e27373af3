#pragma once

#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseScreen.h"

namespace wendlow {

class DeepLinkPanel;
class ResourceCell;
class Toggle;
class WorkerCell;
class WorkerCellLayout;

// All workers of the game as cards. Those who are new carry a mark until the player leaves.
class WorkerScreen : public BaseScreen {
public:
    Routine Populate() override;
    void RefreshCellLayout();
    void ClearUnseenWorkerCells();
    void OnSortByInvestmentToggleChanged(bool isOn);
    void OnSortByRarityToggleChanged(bool isOn) { OnSortByInvestmentToggleChanged(!isOn); }
    void OnCosmeticsScreenButtonClick();
    Button* GetCosmeticsScreenButton() const { return cosmeticsScreenButton; }

    void OnCreated() override;
    void OnEnabled() override;

private:
    WENDLOW_DESCRIBE(WorkerScreen, (BaseScreen),
                     (workerResource, cellLayout, shopLinkPanel, sortByInvestmentToggle, sortByRarityToggle,
                      cosmeticsScreenButton))

    void OnActiveScreenChanged(bool isActive);

    Ref<ResourceCell> workerResource;
    Ref<WorkerCellLayout> cellLayout;
    OptionalRef<DeepLinkPanel> shopLinkPanel;
    Ref<Toggle> sortByInvestmentToggle;
    Ref<Toggle> sortByRarityToggle;
    Ref<Button> cosmeticsScreenButton;

    bool m_sortByInvestment = true;
    bool m_isActiveScreen = false;
    std::vector<Ref<WorkerCell>> m_unseenWorkerCells;
};

}  // namespace wendlow
