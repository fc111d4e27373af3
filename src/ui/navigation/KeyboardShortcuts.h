#pragma once

#include "core/managers/Singleton.h"

namespace wendlow {

class BaseDialog;

// The device's back key ends typing, closes all dialogs, then the screen, and on the board asks whether to leave the
// game. Enter and the space bar answer the dialog on top.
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

    Ref<BaseDialog> m_quitGameConfirmDialog;
    Ref<SceneObject> m_fpsCounter;
};

}  // namespace wendlow
