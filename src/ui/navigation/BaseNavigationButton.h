#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class NavigationBar;

// A button of the navigation bar: knows whether it can be selected, what it opens, and how it looks.
class BaseNavigationButton : public BaseBehaviour {
public:
    // While it shows something special, like a free crate, instead of its usual look.
    virtual bool IsDynamicDisplayLinkEnabled() const = 0;
    void OnStarted() override { Deselect(false); }
    virtual void Populate(NavigationBar& bar);
    virtual bool CanSelect() const { return true; }
    virtual void Select() { m_isSelected = true; }
    virtual void Deselect(bool goBack);
    virtual void OnClick();
    // The name of what it shows, for records; empty for its usual look.
    virtual std::string_view GetDisplayName() const { return {}; }

    bool isSelected() const { return m_isSelected; }

protected:
    WENDLOW_DESCRIBE(BaseNavigationButton, (BaseBehaviour), (disabledContainer, disabledText))

    // While it can't be selected.
    OptionalRef<SceneObject> disabledContainer;
    OptionalRef<Label> disabledText;
    Ref<NavigationBar> m_navigationBar;
    bool m_isSelected = false;
};

}  // namespace wendlow
