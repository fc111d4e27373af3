#include "board/widgets/FeatureButton.h"

#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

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
}

void BaseFeatureButton::OnFeatureButtonClick() {
    Log::Warning(std::string(ClassName(*this)) + ".OnFeatureButtonClick is not implemented.");
}

void BaseFeatureButton::OnLockButtonClick() {
    Log::Warning(std::string(ClassName(*this)) + ".OnLockButtonClick is not implemented.");
}

void FeatureButtonsBar::CollectButtons() {
    const auto buttons = GetObject().GetComponentsInChildren<BaseFeatureButton>(true);
    m_featureButtons.assign(buttons.begin(), buttons.end());
}

void FeatureButtonsBar::OnTick(float deltaTime) {
    if (!GameManager::IsReady() || !m_refreshTimer.Passes(deltaTime))
        return;
    for (const Ref<BaseFeatureButton>& button : m_featureButtons)
        if (button)
            button->Refresh();
}

}  // namespace wendlow
