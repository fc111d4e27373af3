#pragma once

#include "board/GameboardOptions.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Canvas;
class GameboardBottomPanel;

// Holds the lower half of the HUD, the navigation bar, and watches whether an ad can be seen.
class BottomHUDPanel : public BaseBehaviour {
public:
    OptionalRef<GameboardBottomPanel> bottomPanelInstance;

    void Populate(const GameboardOptions& options);
    void Reload(const GameboardOptions& options);
    void HideHUD();
    void SetBottomHUDCanvasSorting(int sortingOrder);
    void SetWatchAdButtonVisible(bool visible);

    void OnEnabled() override;

private:
    WENDLOW_DESCRIBE(BottomHUDPanel, (BaseBehaviour), (bottomPanelTemplate, bottomHUDCanvas))

    Routine TryActivateAdButton();

    Ref<GameboardBottomPanel> bottomPanelTemplate;
    Ref<Canvas> bottomHUDCanvas;
    RoutineHandle m_activateAdButton;
    bool m_awaitsAd = false;
};

}  // namespace wendlow
