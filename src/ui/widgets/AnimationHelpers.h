#pragma once

#include "engine/motion/Curve.h"
#include "engine/ui/Image.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Label;
class Shine;

// Lets animations play sounds: <Call at="0.5" method="PlayAudio" text="Step"/>
class AnimationAudioHelper : public Component {
public:
    void PlayAudio(const std::string& name);
    void StopAudio(const std::string& name);

private:
    WENDLOW_DESCRIBE(AnimationAudioHelper, (Component), ())
};

// Lets animations call back whoever started them.
class AnimationEventHandler : public Component {
public:
    void SetCallback(std::function<void()> callback) { m_callback = std::move(callback); }
    void HandleAnimationEvent();

private:
    WENDLOW_DESCRIBE(AnimationEventHandler, (Component), ())
    std::function<void()> m_callback;
};

// Lets animations bend a text anew.
class TextOnCurveAnimationEventHelper : public Component {
public:
    void TriggerCurve();

private:
    WENDLOW_DESCRIBE(TextOnCurveAnimationEventHelper, (Component), (textProOnACurve, degrees))
    Ref<Label> textProOnACurve;
    float degrees = 0;  // that each character turns
};

// Turns without end, also while the game stands still.
class IndeterminateSpinner : public Component {
public:
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(IndeterminateSpinner, (Component), (clockwise, speed))
    bool clockwise = true;
    float speed = 360;  // degrees a second
};

// Turns, scales and fades its object along curves of the game's time; see Curve for how they are written.
class UiAnimations : public Component {
public:
    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(UiAnimations, (Component),
                     (activeRotation, activeScale, activeAlpha, rotationVelocityZ, inverseVelocityZ, scaleVelocityX,
                      scaleVelocityY, alphaVelocity))

    bool activeRotation = false;
    bool activeScale = false;
    bool activeAlpha = false;
    std::string rotationVelocityZ = "0";  // degrees a frame
    bool inverseVelocityZ = false;
    std::string scaleVelocityX = "1";
    std::string scaleVelocityY = "1";
    std::string alphaVelocity = "1";

    Curve m_rotation;
    Curve m_scaleX;
    Curve m_scaleY;
    Curve m_alpha;
    Ref<Image> m_image;
};

// One clock for all arrows of possible level-ups, so that they move in step.
class LvlUpArrowsSynch : public Component {
public:
    static constexpr float ANIMATION_INTERVAL = 0.3f;
    static inline float time = 0;
    static inline float direction = 1;  // -1: on the way back

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(LvlUpArrowsSynch, (Component), ())
};

// Sweeps a gleam over an image again and again, while it is allowed to.
class ShineAnimationHelper : public Component {
public:
    void AllowAnimation(bool allowed);
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ShineAnimationHelper, (Component),
                     (shineEffector, shineOffsetStep, shineCycleDelay, fromMinToMax, animationAllowed))

    Ref<Shine> shineEffector;
    float shineOffsetStep = 0.05f;  // a frame
    float shineCycleDelay = 2;
    bool fromMinToMax = true;
    bool animationAllowed = true;
    float m_shineTimer = 100;  // the first sweep begins at once
};

}  // namespace wendlow
