#pragma once

#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Animator;

// A short spark where the player has tapped. Its animation calls StopEffect at its end.
class TouchInputEffect : public Component {
public:
    void StartEffect(Vec2 screenPosition);
    void StopEffect();

private:
    WENDLOW_DESCRIBE(TouchInputEffect, (Component), (animController))
    Ref<Animator> animController;
};

// Shows them while the player wants to see them, and uses those again that have ended.
class TouchInputEffectsManager : public Component {
public:
    void Activate(bool state);

    void OnEnabled() override;
    void OnDisabled() override { Activate(false); }

private:
    WENDLOW_DESCRIBE(TouchInputEffectsManager, (Component), (touchEffectTemplate))
    void ShowEffect();

    OptionalRef<TouchInputEffect> touchEffectTemplate;
    std::vector<Ref<TouchInputEffect>> m_touchEffectsList;
    Connection m_clickConnection;
};

}  // namespace wendlow
