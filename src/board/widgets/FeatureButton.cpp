#include "board/widgets/FeatureButton.h"

#include <algorithm>

#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

WENDLOW_REGISTER(BaseFeatureButton)
WENDLOW_REGISTER(FeatureButtonsBar)
WENDLOW_METHOD(BaseFeatureButton, OnFeatureButtonClick)
WENDLOW_METHOD(BaseFeatureButton, OnLockButtonClick)

void BaseFeatureButton::Refresh() {
    if (!IsVisible())
        state = FeatureButtonState::Invisible;
    else
        state = IsUnlocked() ? FeatureButtonState::Active : FeatureButtonState::Locked;
    GetObject().SetActive(state != FeatureButtonState::Invisible);
    if (!GetObject().IsActiveInHierarchy())
        return;
    const bool isActive = state == FeatureButtonState::Active;
    if (icon)
        icon->GetObject().SetActive(isActive);
    if (featureButton)
        featureButton->SetInteractable(isActive);
    if (lockButton)
        lockButton->GetObject().SetActive(!isActive);
}

void BaseFeatureButton::OnFeatureButtonClick() {
    Log::Warning(std::string(ClassName(*this)) + ".OnFeatureButtonClick is not implemented.");
}

void BaseFeatureButton::OnLockButtonClick() {
    Log::Warning(std::string(ClassName(*this)) + ".OnLockButtonClick is not implemented.");
}

void BaseFeatureButton::Disable() {
    GetObject().SetActive(false);
}

void FeatureButtonsBar::OnStarted() {
    for (BaseFeatureButton* button : GetObject().GetComponentsInChildren<BaseFeatureButton>(true)) {
        m_featureButtons.push_back(button);
        if (auto* dot = button->GetComponent<BaseNotificationDot>())
            m_notifDots.push_back(dot);
        button->Disable();
    }
    Refresh();
}

void FeatureButtonsBar::OnEnabled() {
    Refresh();
}

void FeatureButtonsBar::OnTick(float deltaTime) {
    m_lastUpdateTime += deltaTime;
    if (m_lastUpdateTime >= refreshInterval)
        Refresh();
}

void FeatureButtonsBar::Refresh() {
    const bool isReady = GameManager::IsReady();
    for (const Ref<BaseFeatureButton>& button : m_featureButtons) {
        if (!button)
            continue;
        if (isReady)
            button->Refresh();
        else
            button->Disable();
    }
    m_lastUpdateTime = 0;
}

bool FeatureButtonsBar::HasRedDot() const {
    return std::ranges::any_of(m_notifDots, [](const Ref<BaseNotificationDot>& dot) { return dot && dot->IsShown(); });
}

}  // namespace wendlow
