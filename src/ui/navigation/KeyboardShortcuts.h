#pragma once

#include "core/managers/Singleton.h"

namespace wendlow {

// The device's back key leads one step back: it ends typing, closes the dialog on top, then the screen, and on the
// board asks whether to leave the game. Enter and the space bar answer the dialog on top.
class KeyboardShortcuts : public Singleton<KeyboardShortcuts> {
public:
    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnEscapeKeyUp();
    void ShowExitGameDialog();
    void OnAcceptExitGame();
    // The choice is kept on the device.
    void ToggleFPSCounter();

private:
    void ShowFPSCounter();

    Ref<SceneObject> m_fpsCounter;
};

}  // namespace wendlow
