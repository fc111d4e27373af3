#pragma once

#include "core/managers/Singleton.h"

namespace wendlow {

class ConfirmDialog;

// What the device's back key does: it closes dialogs, leaves a screen, and on the board asks whether to leave the game.
// Enter and the space bar answer the dialog on top.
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
    Ref<ConfirmDialog> m_quitGameConfirmDialog;
};

}  // namespace wendlow
