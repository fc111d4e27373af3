#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Listeners.h"

namespace wendlow {

class ToggleGroup;

// On or off. Shows one object while it is on and another one while it is off.
class Toggle : public Control, public IPointerClickHandler {
public:
    Listeners<bool> onChanged;

    bool IsOn() const { return on; }
    void SetOn(bool value, bool notify = true);
    ToggleGroup* GetGroup() const { return group; }
    void SetGroup(ToggleGroup* value);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    WENDLOW_DESCRIBE(Toggle, (Control), (on, onMark, offMark, group, changeMethod))
    friend class ToggleGroup;
    void Change(bool value, bool notify);

    bool on = false;
    OptionalRef<SceneObject> onMark;
    OptionalRef<SceneObject> offMark;
    OptionalRef<ToggleGroup> group;  // unless set, the one around it
    std::string changeMethod;
};

// Of its toggles at most one is on: turning one on turns the other one off, which tells its own listeners.
class ToggleGroup : public Component {
public:
    const std::vector<Ref<Toggle>>& GetToggles() const { return m_toggles; }

private:
    WENDLOW_DESCRIBE(ToggleGroup, (Component), (allowNone))
    friend class Toggle;
    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    void TurnOthersOff(Toggle& toggle, bool notify);

    bool allowNone = false;  // a tap may turn the last one off
    std::vector<Ref<Toggle>> m_toggles;
};

}  // namespace wendlow
