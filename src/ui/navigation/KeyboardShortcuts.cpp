#include "ui/navigation/KeyboardShortcuts.h"

#include "content/localization/LocalizationManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/InputField.h"
#include "engine/views/ViewLibrary.h"
#include "platform/Platform.h"
#include "ui/shell/CanvasPanel.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(KeyboardShortcuts)

namespace {

constexpr std::string_view FPS_COUNTER = "FPSCounter";

}  // namespace

void KeyboardShortcuts::OnCreated() {
    connections += ViewManager::onShowLoadingPanel.Subscribe([this] {
        if (!m_fpsCounter && PlayerPrefsHelper::GetBool(FPS_COUNTER))
            ShowFPSCounter();
    });
}

void KeyboardShortcuts::OnTick(float) {
    if (!Input::Exists())
        return;
    BaseDialog* dialog = Input::Current().WasEnterPressed() ? ViewManager::instance().activeDialog() : nullptr;
    if (dialog && !dialog->IsLeaving())
        dialog->OnEnterKey();
    if (!Input::Current().WasBackReleased())
        return;
    try {
        OnEscapeKeyUp();
    } catch (const std::exception& problem) {
        Log::Warning(std::string("Exception with KeyboardShortcuts. Usually not a big deal: ") + problem.what());
    }
}

void KeyboardShortcuts::OnEscapeKeyUp() {
    if (!GameManager::IsReady())
        return;
    if (InputField::IsAnyFocused())
        return Input::Current().Select(nullptr);
    ViewManager& views = ViewManager::instance();
    if (const BaseDialog* dialog = views.activeDialog()) {
        if (dialog == m_quitGameConfirmDialog)
            m_quitGameConfirmDialog->Close();
        else if (dialog->HeedsBackKey())
            views.CloseAllDialogs();
    } else if (views.activeScreen()) {
        views.UnloadActiveScreen();
    } else if (!views.loadingScreen()) {
        ShowExitGameDialog();
    }
}

void KeyboardShortcuts::ShowExitGameDialog() {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = texts.GetPrefixedText("ConfirmTitle_", "ExitGame");
    options->messageText = texts.GetPrefixedText("ConfirmMessage_", "ExitGame");
    options->cancelButtonVisible = true;
    options->acceptButtonCallback = [this] { OnAcceptExitGame(); };
    m_quitGameConfirmDialog = DialogHelper::DisplayConfirmDialog(options);
}

void KeyboardShortcuts::OnAcceptExitGame() {
    Platform::Current().device.Quit();
}

void KeyboardShortcuts::ToggleFPSCounter() {
    const bool show = !m_fpsCounter;
    if (show)
        ShowFPSCounter();
    else
        m_fpsCounter->DestroyNow();
    PlayerPrefsHelper::SetBool(FPS_COUNTER, show, true);
}

void KeyboardShortcuts::ShowFPSCounter() {
    if (const CanvasPanel* canvas = ViewManager::instance().canvasPanel())
        m_fpsCounter = ViewLibrary::Create("FrameRateCounter", &canvas->GetObject());
}

}  // namespace wendlow
