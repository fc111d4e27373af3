/*
 * Runs tweens that pulse a size or a colour. The two components hold on to their Tween, so a
 * second start while it runs does nothing and stopping can cancel it; Pulse and Flash hold none
 * and clear the object's tweens before they begin.
 */
#include "ui/widgets/PulseAnimations.h"

#include "engine/motion/Ornaments.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(BounceAnimation)
WENDLOW_REGISTER(BounceTextColor)

void BounceAnimation::StartBounceAnimation() {
    if (m_bounceTween.IsRunning())
        return;
    // The tween runs on while movement is off; just the scale isn't applied. It holds `this`, so
    // OnDestroyed has to cancel it.
    const auto show = [this](float scale) {
        if (IsSwitchedOn() && Ornaments::MoveNow())
            GetRect().SetScale(scale);
    };
    m_bounceTween = Tween::Value(GetObject(), startScale, endScale, time, show)
                        .SetEase(Ease::OutBack)
                        .SetLoop(TweenLoop::PingPong, intervals < 0 ? Tween::ENDLESS : intervals)
                        .SetRealTime();
}

void BounceAnimation::StopBounceAnimation() {
    m_bounceTween.Cancel();
}

void BounceTextColor::OnCreated() {
    m_text = GetComponent<Label>();
}

void BounceTextColor::StartBounceAnimation() {
    if (m_bounceTween.IsRunning() || !m_text)
        return;
    // Read before fromColor covers it. The check above keeps a colour from the middle of a tween
    // from being taken for the original.
    m_originalColor = m_text->GetColor();
    m_text->SetColor(fromColor);
    m_bounceTween =
        Tween::Tint(m_text->GetObject(), toColor, time).SetLoop(TweenLoop::PingPong, Tween::ENDLESS).SetRealTime();
}

void BounceTextColor::StopBounceAnimation() {
    if (!m_bounceTween.IsRunning())
        return;
    m_bounceTween.Cancel();
    if (m_text)
        m_text->SetColor(m_originalColor);
}

void Pulse(SceneObject& object, float largestScale, float halfTime) {
    Tween::CancelAll(object);
    object.GetRect().SetScale(1);
    Tween::Scale(object, largestScale, halfTime).SetLoop(TweenLoop::PingPong, 2);
}

void Flash(Image& light) {
    constexpr float TIME = 0.4f;
    SceneObject& object = light.GetObject();
    Tween::CancelAll(object);
    light.SetColor(light.GetColor().WithAlpha(0.5f));
    object.GetRect().SetScale(0);
    // Grows from 0 to 0.4 s and fades from 0.3 to 0.7 s, so the two overlap for 0.1 s.
    Tween::Scale(object, 1.3f, TIME);
    Tween::Fade(object, 0, TIME).SetDelay(0.3f);
}

}  // namespace wendlow
