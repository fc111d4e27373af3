#pragma once

#include "board/Gameboard.h"
#include "board/GameboardOptions.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class BaseScreen;
class BottomHUDPanel;
class Camera;
class TopHUDPanel;

// The board with the HUD over it. Stand-in: fills the HUD and keeps it in step with the screens; the board itself, its
// camera and its scrolling are missing.
class GameboardPanel : public BaseBehaviour {
public:
    using Options = GameboardOptions;

    OptionalRef<Camera> mainCamera;
    Ref<TopHUDPanel> topHUDPanel;
    Ref<BottomHUDPanel> bottomHUDPanel;
    Ref<Gameboard> gameboardInstance;

    Routine Populate();
    void PopulateHUD(const Options& options);
    void ReloadHUD(const Options& options);
    void HideHUD();
    void SetBottomHUDActive(bool active);
    void SetTopHUDActive(bool active);
    bool GetBottomHUDActive() const;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GameboardPanel, (BaseBehaviour), (mainCamera, topHUDPanel, bottomHUDPanel))

    void OnScreenLoaded(const BaseScreen& screen);
    void OnActiveScreenUnloaded();
    Options MakeOptions(bool onBoard) const;
};

}  // namespace wendlow
