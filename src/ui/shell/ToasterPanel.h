#pragma once

#include <deque>

#include "ui/shell/ToasterWindow.h"

namespace wendlow {

// Shows toasts, one after the other.
class ToasterPanel : public BaseBehaviour {
public:
    // One that waits for dialogs to close counts further ones of its title.
    void EnqueueToaster(ToasterOptions options, bool waitForDialogs = false);
    bool HasQueueToasts() const { return !m_toasterQueue.empty(); }
    ToasterWindow* GetWindow() const { return m_toasterWindow; }

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ToasterPanel, (BaseBehaviour), (toasterWindowTemplate))

    static constexpr float PAUSE_AFTER_DIALOG = 0.4f;  // another may follow

    struct Toast {
        ToasterOptions options;
        bool waitForDialogs = false;
        int others = 0;
    };

    void CreateWindow();
    void ShowNext();

    Ref<ToasterWindow> toasterWindowTemplate;
    Ref<ToasterWindow> m_toasterWindow;
    std::deque<Toast> m_toasterQueue;
    float m_updateIntervalTimer = 0;
    float m_timeSinceDialog = 0;
};

}  // namespace wendlow
