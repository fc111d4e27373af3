/*
 * Shows an effect where the player clicks, from a pool of copies of one template. A click takes an
 * effect whose object is inactive, or else makes a new copy; StopEffect makes the object inactive
 * and so frees it. Thus the pool grows as far as effects overlap.
 */
#include "ui/widgets/TouchInputEffectsManager.h"

#include "core/input/InputManager.h"
#include "core/settings/PlayerPrefsManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Canvas.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(TouchInputEffect)
WENDLOW_METHOD(TouchInputEffect, StopEffect)
WENDLOW_REGISTER(TouchInputEffectsManager)

void TouchInputEffect::StartEffect(Vec2 screenPosition) {
    GetRect().SetWorldPosition(ScreenToWorld(GetObject(), screenPosition));
    GetObject().SetActive(true);
    if (animController)
        animController->Play("TouchEffect");
}

void TouchInputEffect::StopEffect() {
    GetObject().SetActive(false);
}

void TouchInputEffectsManager::OnEnabled() {
    Activate(PlayerPrefsManager::instance().GetTouchFeedback());
}

void TouchInputEffectsManager::Activate(bool state) {
    // Disconnecting first keeps a repeated Activate(true) from holding two subscriptions.
    m_clickConnection.Disconnect();
    if (state && touchEffectTemplate) {
        m_clickConnection = InputManager::instance().onClick.Subscribe([this] { ShowEffect(); });
        return;
    }
    // Effects still playing stay in the list, ready for reuse when switched on again; empty
    // references are just dropped.
    std::erase_if(m_touchEffectsList, [](const Ref<TouchInputEffect>& effect) {
        const bool isIdle = !effect || !effect->GetObject().IsActiveSelf();
        if (effect && isIdle)
            effect->GetObject().Destroy();
        return isIdle;
    });
}

void TouchInputEffectsManager::ShowEffect() {
    const auto idle = std::find_if(m_touchEffectsList.begin(), m_touchEffectsList.end(),
                                   [](const auto& effect) { return effect && !effect->GetObject().IsActiveSelf(); });
    TouchInputEffect* effect = idle == m_touchEffectsList.end() ? nullptr : idle->Get();
    if (!effect) {
        // The template is set by now, as Activate doesn't subscribe without one.
        effect = ViewLibrary::Copy(*touchEffectTemplate, &GetObject());
        m_touchEffectsList.emplace_back(effect);
    }
    effect->StartEffect(InputManager::instance().LastClickPos);
}

}  // namespace wendlow
