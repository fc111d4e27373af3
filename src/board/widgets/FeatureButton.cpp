#include "board/widgets/FeatureButton.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace wendlow {

WENDLOW_REGISTER(BaseFeatureButton)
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

}  // namespace wendlow
