#include "ui/widgets/AnimationHelpers.h"

#include "content/audio/AudioManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"
#include "engine/ui/Shine.h"

namespace wendlow {

WENDLOW_REGISTER(AnimationAudioHelper)
WENDLOW_METHOD(AnimationAudioHelper, PlayAudio)
WENDLOW_METHOD(AnimationAudioHelper, StopAudio)
WENDLOW_REGISTER(AnimationEventHandler)
WENDLOW_METHOD(AnimationEventHandler, HandleAnimationEvent)
WENDLOW_REGISTER(TextOnCurveAnimationEventHelper)
WENDLOW_METHOD(TextOnCurveAnimationEventHelper, TriggerCurve)
WENDLOW_REGISTER(IndeterminateSpinner)
WENDLOW_REGISTER(UiAnimations)
WENDLOW_REGISTER(LvlUpArrowsSynch)
WENDLOW_REGISTER(ShineAnimationHelper)

void AnimationAudioHelper::PlayAudio(const std::string& name) {
    AudioManager::instance().PlayEffect(name);
}

void AnimationAudioHelper::StopAudio(const std::string& name) {
    AudioManager::instance().StopEffect(name);
}

void AnimationEventHandler::HandleAnimationEvent() {
    if (m_callback)
        m_callback();
}

void TextOnCurveAnimationEventHelper::TriggerCurve() {
    if (textProOnACurve)
        textProOnACurve->SetCurve(degrees);
}

void IndeterminateSpinner::OnTick(float) {
    const float turn = speed * Clock::Current().GetUnscaledDeltaTime();
    GetRect().SetRotation(std::fmod(GetRect().GetRotation() + (clockwise ? -turn : turn), 360.f));
}

void UiAnimations::OnCreated() {
    const auto parse = [](const std::string& text, Curve& curve) {
        std::string error;
        if (!Curve::Parse(text, curve, error))
            Log::Error("\"" + text + "\" is no curve: " + error);
    };
    parse(rotationVelocityZ, m_rotation);
    parse(scaleVelocityX, m_scaleX);
    parse(scaleVelocityY, m_scaleY);
    parse(alphaVelocity, m_alpha);
    m_image = GetComponent<Image>();
}

void UiAnimations::OnTick(float) {
    const auto time = static_cast<float>(Clock::Current().GetGameTime());
    if (activeRotation) {
        const float turn = m_rotation.Evaluate(time);
        GetRect().SetRotation(std::fmod(GetRect().GetRotation() + (inverseVelocityZ ? -turn : turn), 360.f));
    }
    if (activeScale)
        GetRect().SetScale(Vec2{m_scaleX.Evaluate(time), m_scaleY.Evaluate(time)});
    if (activeAlpha && m_image)
        m_image->SetAlpha(m_alpha.Evaluate(time));
}

void LvlUpArrowsSynch::OnTick(float deltaTime) {
    time += deltaTime * direction;
    if (direction > 0 && time >= ANIMATION_INTERVAL) {
        time = ANIMATION_INTERVAL;
        direction = -1;
    } else if (direction < 0 && time <= 0) {
        time = std::numeric_limits<float>::min();
        direction = 1;
    }
}

void ShineAnimationHelper::OnTick(float deltaTime) {
    if (!shineEffector || !animationAllowed)
        return;
    if (m_shineTimer <= shineCycleDelay) {
        m_shineTimer += deltaTime;
        return;
    }
    const float offset = shineEffector->GetOffset() + (fromMinToMax ? shineOffsetStep : -shineOffsetStep);
    const bool passed = fromMinToMax ? offset > Shine::MAX_OFFSET : offset < Shine::MIN_OFFSET;
    shineEffector->SetOffset(passed ? (fromMinToMax ? Shine::MIN_OFFSET : Shine::MAX_OFFSET) : offset);
    if (passed)
        m_shineTimer = 0;
}

void ShineAnimationHelper::AllowAnimation(bool allowed) {
    animationAllowed = allowed;
    if (shineEffector)
        shineEffector->SetEnabled(allowed);
}

}  // namespace wendlow
