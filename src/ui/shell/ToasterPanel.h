#pragma once

#include <deque>

#include "ui/shell/ToasterWindow.h"

namespace wendlow {

// Shows toasts, one after the other.
class ToasterPanel : public BaseBehaviour {
public:
    void EnqueueToaster(ToasterOptions options);
    bool HasQueueToasts() const { return !m_toasterQueue.empty(); }
    void ShowToaster(ToasterOptions options);
    void OnToasterReadyEvent();
    ToasterWindow* GetWindow() const { return m_toasterWindow; }

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ToasterPanel, (BaseBehaviour), (toasterWindowTemplate))

    void CreateWindow();

    Ref<ToasterWindow> toasterWindowTemplate;
    Ref<ToasterWindow> m_toasterWindow;
    std::deque<ToasterOptions> m_toasterQueue;
    float m_updateIntervalTimer = 0;
};

}  // namespace wendlow
