#pragma once

#include "engine/scene/Component.h"

namespace wendlow {

class CanvasGroup;

// A button that has just come up under the finger: pale, and without an answer, until the finger pauses or taps
// elsewhere. For whatever pays, so that nobody buys by a tap that was meant for what lay there before.
class TapPause : public Component {
public:
    static void Begin(SceneObject& button);
    // A finger seldom taps twice at the very same point.
    static bool IsNear(const SceneObject& button, Vec2 screenPoint);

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
