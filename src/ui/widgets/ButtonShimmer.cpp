#include "ui/widgets/ButtonShimmer.h"

#include "content/assets/AssetManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace wendlow {

WENDLOW_REGISTER(ButtonShimmer)

namespace {

int64_t WholeSeconds() {
    return static_cast<int64_t>(Clock::Current().GetRealTime());
}

}  // namespace

void ButtonShimmer::OnEnabled() {
    m_lastShimmer = WholeSeconds();
    if (!m_shimmer)
        StartRoutine(SetUp());
}

void ButtonShimmer::OnDisabled() {
    if (m_shimmer)
        m_shimmer->SetActive(false);
}

Routine ButtonShimmer::SetUp() {
    if (QualitySettingsHelper::IsLowEndDevice())
        co_return;
    co_await WaitRealSeconds(1);
    const Button* button = GetComponent<Button>();
    m_buttonImage = button ? dynamic_cast<Image*>(button->GetTarget()) : nullptr;
    if (!m_buttonImage)
        m_buttonImage = GetObject().GetComponentInChildren<Image>();
    SceneObject* shimmer = m_buttonImage ? AssetManager::instance().InstantiateAsset("intro/Shimmer", {}) : nullptr;
    if (!shimmer)
        co_return;
    shimmer->SetParent(&GetObject(), false);
    if (Mask* mask = shimmer->GetComponent<Mask>())
        mask->SetShape(m_buttonImage->GetSprite());
    m_container = shimmer->FindChild("ShContainer");
    shimmer->SetActive(false);
    m_shimmer = shimmer;
}

void ButtonShimmer::OnTick(float) {
    const int64_t now = WholeSeconds();
    if (m_shimmer && m_container && now != m_lastShimmer && (now - m_lastShimmer) % shimmerInterval == 0)
        Shimmer();
}

void ButtonShimmer::Shimmer() {
    m_lastShimmer = WholeSeconds();
    m_shimmer->SetActive(true);
    m_container->GetRect().SetAnchoredPosition({});
    Tween::CancelAll(*m_container);
    Tween::MoveX(*m_container, m_buttonImage->GetRect().GetSize().x * shimmerLength, shimmerTweenTime)
        .SetLoop(TweenLoop::Restart, 2)
        .SetRealTime();
}

}  // namespace wendlow
