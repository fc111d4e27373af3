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
    SetText(timerText, automation
                           ? LocalizationManager::instance().FormatTimeLeft(pass.GetAutomationTimeLeft(*automation), 0)
                           : "");
}

}  // namespace wendlow
