#pragma once

#include "engine/scene/Component.h"

namespace wendlow {

class CanvasGroup;

// For each button that pays, so that nobody buys by a tap that was meant for what lay there before: if it has just come
// up under the finger it is pale, and without an answer, for a moment. That lasts a little longer for who taps on
// there, and ends at once with a tap elsewhere.
class TapPause : public Component {
public:
    static void Begin(SceneObject& button);
    // On all buttons below `shown` that pay and lie where the last tap was.
    static void BeginUnderFinger(const SceneObject& shown);

    void OnCreated() override;  // at rest
    void OnEnabled() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(TapPause, (Component), ())

    Ref<CanvasGroup> m_group;
    Connection m_press;
    double m_end = 0;
};

}  // namespace wendlow
