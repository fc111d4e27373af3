#pragma once

#include "core/utilities/IntervalTimer.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// How long the helper of the event pass still works in a building.
class EventPassAutomationTimer : public BaseBehaviour {
public:
    // In mirrored scenery the text is mirrored back.
    void StartTimer(std::string_view automatedInvestment, bool isLocatorFlipped);
    void OnTick(float deltaTime) override;
    void UpdateTimeLeft();

private:
    WENDLOW_DESCRIBE(EventPassAutomationTimer, (BaseBehaviour), (timerText))

    Ref<Label> timerText;
    std::string m_investmentName;
    IntervalTimer m_intervalTimer{1};
};

}  // namespace wendlow
