#pragma once

#include "engine/ui/Button.h"

namespace wendlow {

// Clicks its button again and again while it is held, faster and faster.
class ButtonPressAndHoldHandler : public Component,
                                  public IPointerDownHandler,
                                  public IPointerUpHandler,
                                  public IPointerExitHandler {
public:
    static constexpr float START_INTERVAL = 0.4f;
    static constexpr float INTERVAL_DECREASE_PER_UPDATE_PERCENT = 0.2f;
    static constexpr float MIN_INTERVAL = 0.001f;
    static constexpr int MAX_PURCHASES_PER_UPDATE = 10;

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override { Release(); }
    void OnPointerDown(PointerEvent&) override { m_isPressed = true; }
    void OnPointerExit(PointerEvent&) override { m_isPressed = false; }
    void OnPointerUp(PointerEvent&) override { Release(); }

private:
    WENDLOW_DESCRIBE(ButtonPressAndHoldHandler, (Component), ())
    void Release();

    Ref<Button> m_button;
    bool m_isPressed = false;
    float m_pressedFillTank = 0;  // seconds that haven't turned into clicks yet
    float m_pressInterval = START_INTERVAL;
};

}  // namespace wendlow
