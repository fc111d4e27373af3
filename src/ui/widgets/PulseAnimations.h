#pragma once

#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

// Pulses once, from the object's own size, even when the last pulse isn't over.
void Pulse(SceneObject& object, float largestScale, float halfTime);

// Lets a light that isn't seen otherwise grow and fade.
void Flash(Image& light);

// Grows and shrinks, again and again.
class BounceAnimation : public Component {
public:
    void StartBounceAnimation();
    void StopBounceAnimation();

    void OnStarted() override { StartBounceAnimation(); }
    void OnDestroyed() override { StopBounceAnimation(); }

private:
    WENDLOW_DESCRIBE(BounceAnimation, (Component), (startScale, endScale, time, intervals))

    float startScale = 1;
    float endScale = 1.2f;
    float time = 0.5f;
    int intervals = -1;  // below 0: without end
    Tween m_bounceTween;
};

// Lets a text change between two colours for as long as it is shown.
class BounceTextColor : public Component {
public:
    void StartBounceAnimation();
    void StopBounceAnimation();

    void OnCreated() override;
    void OnEnabled() override { StartBounceAnimation(); }
    void OnDisabled() override { StopBounceAnimation(); }

private:
    WENDLOW_DESCRIBE(BounceTextColor, (Component), (fromColor, toColor, time))

    Color fromColor;
    Color toColor;
    float time = 0.5f;
    Ref<Label> m_text;
    Color m_originalColor;
    Tween m_bounceTween;
};

}  // namespace wendlow
