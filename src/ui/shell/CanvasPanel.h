#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class DialogPanel;
class DooberPanel;
class Gameboard;
class GameboardPanel;
class LoadingPanel;
class PointerPanel;
class ScreenPanel;
class ToasterPanel;
class TooltipPanel;
class TouchInputEffectsManager;

// The root of all views: the board with its HUD, and above it the layers of screens, dialogs and everything else.
class CanvasPanel : public BaseBehaviour {
public:
    OptionalRef<GameboardPanel> gameboardPanel;
    OptionalRef<ScreenPanel> screenPanel;
    OptionalRef<DialogPanel> dialogPanel;
    OptionalRef<LoadingPanel> loadingPanel;
    OptionalRef<TooltipPanel> tooltipPanel;
    OptionalRef<ToasterPanel> toasterPanel;
    OptionalRef<DooberPanel> dooberPanel;
    OptionalRef<TouchInputEffectsManager> touchInputEffectsManager;
    OptionalRef<PointerPanel> pointerPanel;    // tutorials put their pointers below it
    OptionalRef<ScrollView> scrollRect;        // moves the board's camera
    OptionalRef<SceneObject> deviceTopBuffer;  // these keep the layout clear of notch and corners
    OptionalRef<SceneObject> deviceBottomBuffer;

    float GetWidth() const;
    float GetHeight() const;
    void TrySetTopBufferActive();
    void TrySetBottomBufferActive();
    Gameboard* GetGameboard() const;

    void OnCreated() override;
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(CanvasPanel, (BaseBehaviour),
                     (gameboardPanel, screenPanel, dialogPanel, loadingPanel, tooltipPanel, toasterPanel, dooberPanel,
                      touchInputEffectsManager, pointerPanel, scrollRect, deviceTopBuffer, deviceBottomBuffer))

    void SetBuffer(SceneObject* buffer, bool show, float height) const;
};

// The layer of the tutorials' pointers.
class PointerPanel : public BaseBehaviour {
    WENDLOW_DESCRIBE(PointerPanel, (BaseBehaviour), ())
};

}  // namespace wendlow
