#pragma once

#include <deque>

#include "core/utilities/IntervalTimer.h"
#include "ui/shell/ToasterWindow.h"

namespace wendlow {

// Shows toasts, one after the other.
class ToasterPanel : public BaseBehaviour {
public:
    void EnqueueToaster(ToasterOptions options);
    ToasterWindow* GetWindow() const { return m_toasterWindow; }

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ToasterPanel, (BaseBehaviour), (toasterWindowTemplate))

    void CreateWindow();
    void ShowNext();

    Ref<ToasterWindow> toasterWindowTemplate;
    Ref<ToasterWindow> m_toasterWindow;
    std::deque<ToasterOptions> m_toasterQueue;
    IntervalTimer m_updateTimer{1};
};

}  // namespace wendlow
