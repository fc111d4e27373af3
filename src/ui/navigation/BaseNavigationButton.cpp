#include "ui/navigation/BaseNavigationButton.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/navigation/NavigationBar.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(BaseNavigationButton)
WENDLOW_METHOD(BaseNavigationButton, OnClick)

void BaseNavigationButton::Populate(NavigationBar& bar) {
    m_navigationBar = &bar;
    SetActive(disabledContainer, !CanSelect());
    if (disabledText)
        SetText(disabledText, LocalizationManager::instance().GetText(std::string(ClassName(*this)) + "_Disabled"));
}

void BaseNavigationButton::Deselect(bool goBack) {
    m_isSelected = false;
    if (goBack)
        ViewManager::instance().UnloadActiveScreen();
}

void BaseNavigationButton::OnClick() {
    if (m_navigationBar)
        m_navigationBar->OnNavigationButtonClick(this);
}

}  // namespace wendlow
