#pragma once

#include <vector>

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// A view that can shut off all its controls for a while: for instance while an answer of the server is awaited.
// Afterwards exactly those come back that it has shut off.
class BaseViewBehaviour : public BaseBehaviour {
public:
    // The object that holds all of the view's controls.
    virtual SceneObject& root() const;

    void DisableSelectableComponents(const std::vector<Control*>* excludeList = nullptr);
    virtual void ReenableSelectableComponents();
    bool areSelectableComponentsDisabled() const { return m_areSelectableComponentsDisabled; }

private:
    WENDLOW_DESCRIBE(BaseViewBehaviour, (BaseBehaviour), ())

    bool m_areSelectableComponentsDisabled = false;
    std::vector<Ref<Control>> m_disabledSelectableComponents;
};

}  // namespace wendlow
