#include "shop/ui/InteractableDoober.h"

#include "content/assets/AssetPoolManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/DooberPanel.h"

namespace wendlow {

WENDLOW_REGISTER(InteractableDoober)
WENDLOW_METHOD(InteractableDoober, OnClick)

namespace {

constexpr std::string_view CLICKED = "clicked";
constexpr std::string_view GAMEBOARD_LAYER = "UI - Gameboard";

}  // namespace

void InteractableDoober::OnEnabled() {
    constexpr float FADE_TIME = 0.5f;
    m_connections += DooberPanel::dooberFlyoverAnimationEndedEvent.Subscribe(
        [this](SceneObject& doober) { OnFlyoverEnded(doober); });
    m_connections += ViewManager::activeScreenUnloadedEvent.Subscribe([this] { DrawOnLayer(sortingLayerName); });
    m_connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen&) { DrawOnLayer(GAMEBOARD_LAYER); });
    m_connections +=
        PrestigeManager::onPrestigeEvent.Subscribe([this] { AssetPoolManager::instance().ReleaseAsset(&GetObject()); });
    const BaseScreen* screen = ViewManager::instance().activeScreen();
    DrawOnLayer(screen && screen->GetObject().IsActiveInHierarchy() ? GAMEBOARD_LAYER : sortingLayerName);
    if (m_animator)
        m_animator->SetBool(CLICKED, false);
    if (button)
        button->SetInteractable(true);
    FadeDooberTo(1, FADE_TIME, 0);
}

void InteractableDoober::OnDisabled() {
    m_connections = {};
    if (clickPFX)
        clickPFX->SetActive(false);  // for the next tap: it comes from a pool
}

void InteractableDoober::OnClick() {
    m_animator = GetObject().GetComponentInChildren<Animator>();
    if (m_animator)
        m_animator->SetBool(CLICKED, true);
    if (clickPFX)
        clickPFX->SetActive(true);
    dooberClicked.Raise(*this);
}

void InteractableDoober::FadeDooberTo(float to, float duration, float delay) {
    Tween::Fade(GetObject(), to, duration).SetDelay(delay);
}

void InteractableDoober::OnFlyoverEnded(SceneObject& doober) {
    if (m_animator)
        AssetPoolManager::instance().ReleaseAsset(&doober);
}

void InteractableDoober::DrawOnLayer(std::string_view layer) const {
    auto* canvas = GetComponent<Canvas>();
    if (!canvas)
        return;
    canvas->SetOverrideSorting(true);
    canvas->SetSortingLayer(layer);
}

}  // namespace wendlow
