#include "events/views/EventPassAutomationTimer.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Label.h"
#include "events/EventPassManager.h"

namespace wendlow {

WENDLOW_REGISTER(EventPassAutomationTimer)

void EventPassAutomationTimer::StartTimer(std::string_view automatedInvestment, bool isLocatorFlipped) {
    m_investmentName = automatedInvestment;
    GetRect().SetScale({isLocatorFlipped ? -1.0f : 1.0f, 1});
    UpdateTimeLeft();
}

void EventPassAutomationTimer::OnTick(float deltaTime) {
    if (m_intervalTimer.Passes(deltaTime))
        UpdateTimeLeft();
}

void EventPassAutomationTimer::UpdateTimeLeft() {
    const EventPassManager& pass = EventPassManager::instance();
    const EventPassAutomationModel* automation = pass.GetAutomationModelForInvestment(m_investmentName);
    const int64_t left = automation ? std::max<int64_t>(pass.GetAutomationTimeLeft(*automation), 0) : 0;
    SetText(timerText, automation ? LocalizationManager::instance().FormatTime(left, 2, true, true, false) : "");
}

}  // namespace wendlow
