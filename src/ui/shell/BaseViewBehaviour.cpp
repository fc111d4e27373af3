#include "ui/shell/BaseViewBehaviour.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"

namespace wendlow {

WENDLOW_REGISTER(BaseViewBehaviour)

SceneObject& BaseViewBehaviour::root() const {
    return GetObject();
}

void BaseViewBehaviour::DisableSelectableComponents(const std::vector<Control*>* excludeList) {
    if (m_areSelectableComponentsDisabled) {
        Log::Warning("Selectable components are already disabled.");
        return;
    }
    for (Control* control : root().GetComponentsInChildren<Control>()) {
        if (!control->IsInteractable() || (excludeList && std::ranges::count(*excludeList, control) > 0))
            continue;
        SetInteractable(control, false);
        m_disabledSelectableComponents.emplace_back(control);
    }
    m_areSelectableComponentsDisabled = true;
}

void BaseViewBehaviour::ReenableSelectableComponents() {
    if (!m_areSelectableComponentsDisabled) {
        Log::Warning("Selectable components were not disabled.");
        return;
    }
    for (const Ref<Control>& control : m_disabledSelectableComponents)
        if (control)
            SetInteractable(control, true);
    m_disabledSelectableComponents.clear();
    m_areSelectableComponentsDisabled = false;
}

}  // namespace wendlow
