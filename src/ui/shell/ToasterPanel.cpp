#include "ui/shell/ToasterPanel.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(ToasterPanel)

void ToasterPanel::EnqueueToaster(ToasterOptions options) {
    CreateWindow();
    if (!m_toasterWindow) {
        Log::Warning("Toaster window is null!");
        return;
    }
    if (!m_toasterWindow->IsToasterEnabled())
        return;
    if (m_toasterWindow->state == ToasterWindow::ToasterState::Ready)
        ShowToaster(std::move(options));
    else
        m_toasterQueue.push_back(std::move(options));
}

void ToasterPanel::CreateWindow() {
    if (m_toasterWindow)
        return;
    if (!toasterWindowTemplate) {
        Log::Warning("Cannot create the toaster window; toasterWindowTemplate is not set.");
        return;
    }
    m_toasterWindow = ViewLibrary::Copy(*toasterWindowTemplate, &GetObject());
    m_toasterWindow->InstantHide();
    connections += m_toasterWindow->readyEvent.Subscribe([this] { OnToasterReadyEvent(); });
}

void ToasterPanel::ShowToaster(ToasterOptions options) {
    if (m_toasterWindow)
        m_toasterWindow->ShowToaster(std::move(options));
}

void ToasterPanel::OnToasterReadyEvent() {
    if (m_toasterQueue.empty())
        return;
    ToasterOptions next = std::move(m_toasterQueue.front());
    m_toasterQueue.pop_front();
    ShowToaster(std::move(next));
}

// A toast that the active screen doesn't allow left the window in no state; it goes on a second after that screen.
void ToasterPanel::OnTick(float deltaTime) {
    if (m_toasterQueue.empty() || !m_toasterWindow || m_toasterWindow->state != ToasterWindow::ToasterState::None ||
        !m_toasterWindow->CanActiveScreenDisplayToaster())
        return;
    m_updateIntervalTimer += deltaTime;
    if (m_updateIntervalTimer <= 1)
        return;
    m_updateIntervalTimer = 0;
    m_toasterWindow->state = ToasterWindow::ToasterState::Ready;
    OnToasterReadyEvent();
}

}  // namespace wendlow
