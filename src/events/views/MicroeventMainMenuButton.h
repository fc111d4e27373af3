#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Leads to the running micro-event: how long it runs, and a dot when a milestone was reached. Hides when it is over;
// whoever shows the menu shows the button again.
class MicroeventMainMenuButton : public BaseBehaviour {
public:
    static constexpr float REFRESH_INTERVAL = 1;

    void OnStarted() override;
    void OnEnabled() override { RefreshTimerText(); }
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(MicroeventMainMenuButton, (BaseBehaviour), (timerText, redDot))

    void RefreshTimerText();

    OptionalRef<Label> timerText;
    OptionalRef<SceneObject> redDot;
    IntervalTimer m_intervalTimer{REFRESH_INTERVAL};
};

}  // namespace wendlow
