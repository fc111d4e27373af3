#pragma once

#include "board/GameboardOptions.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class GameboardBottomPanel;

// Holds the lower half of the HUD, the navigation bar.
class BottomHUDPanel : public BaseBehaviour {
public:
    OptionalRef<GameboardBottomPanel> bottomPanelInstance;

    void Populate(const GameboardOptions& options);
    void Reload(const GameboardOptions& options);
    void HideHUD();

private:
    WENDLOW_DESCRIBE(BottomHUDPanel, (BaseBehaviour), (bottomPanelTemplate))

    Ref<GameboardBottomPanel> bottomPanelTemplate;
};

}  // namespace wendlow
