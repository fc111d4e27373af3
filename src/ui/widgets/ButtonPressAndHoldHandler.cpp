#include "ui/widgets/ButtonPressAndHoldHandler.h"

#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(ButtonPressAndHoldHandler)

void ButtonPressAndHoldHandler::OnCreated() {
    m_button = GetComponent<Button>();
}

void ButtonPressAndHoldHandler::Release() {
    m_isPressed = false;
    m_pressedFillTank = 0;
    m_pressInterval = START_INTERVAL;
}

void ButtonPressAndHoldHandler::OnTick(float deltaTime) {
    if (!m_isPressed || !m_button || !m_button->CanAnswer())
        return;
    m_pressedFillTank += deltaTime;
    const int clicks =
        std::min(static_cast<int>(m_pressedFillTank / m_pressInterval), static_cast<int>(MAX_PURCHASES_PER_UPDATE));
    if (clicks < 1)
        return;
    m_pressedFillTank -= static_cast<float>(clicks) * m_pressInterval;
    m_pressInterval = std::max(m_pressInterval * (1 - INTERVAL_DECREASE_PER_UPDATE_PERCENT), MIN_INTERVAL);
    for (int i = 0; i < clicks && m_button && m_button->CanAnswer(); ++i) {
        // A click may open a dialog over the button while the finger is still there.
        if (!Input::Current().FindReach(GetObject()).reachable)
            return Release();
        m_button->Click();
    }
}

}  // namespace wendlow
