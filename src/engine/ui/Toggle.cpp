/*
 * Keeps a two-state control, its two marks and its group in step. A tap and SetOn both end in
 * Change, which stores the state, shows the fitting mark, has the group turn the others off and
 * then tells its own listeners. SetGroup leads into and out of a group's list, so a toggle leaves
 * its old group before it joins another.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(Toggle)
WENDLOW_REGISTER(ToggleGroup)

void Toggle::OnCreated() {
    Control::OnCreated();
    if (!changeMethod.empty())
        onChanged.Wire([this](bool value) { NamedMethods::Call(GetObject(), changeMethod, value); });
    SetGroup(group ? group.Get() : GetObject().GetComponentInParent<ToggleGroup>());
    // Runs although the value stays the same, so that the marks fit it from the start.
    Change(on, false);
}

void Toggle::OnEnabled() {
    // It may have come under a group since it was created.
    if (!group)
        SetGroup(GetObject().GetComponentInParent<ToggleGroup>());
}

void Toggle::OnDestroyed() {
    SetGroup(nullptr);
}

void Toggle::SetGroup(ToggleGroup* value) {
    if (group)
        group->Remove(*this);
    group = value;
    if (group)
        group->Add(*this);
}

void Toggle::SetOn(bool value, bool notify) {
    if (value != on)
        Change(value, notify);
}

void Toggle::Change(bool value, bool notify) {
    on = value;
    if (onMark)
        onMark->SetActive(on);
    if (offMark)
        offMark->SetActive(!on);
    if (on && group)
        group->TurnOthersOff(*this, notify);
    if (notify)
        onChanged.Raise(on);
}

void Toggle::OnPointerClick(PointerEvent&) {
    // Without allowNone a tap can't turn off a group's toggle that is on, though SetOn still can.
    if (!CanAnswer() || (on && group && !group->allowNone))
        return;
    Change(!on, true);
}

void ToggleGroup::Add(Toggle& toggle) {
    m_toggles.emplace_back(&toggle);
}

void ToggleGroup::Remove(Toggle& toggle) {
    std::erase_if(m_toggles, [&](const auto& entry) { return !entry || entry.Get() == &toggle; });
}

void ToggleGroup::TurnOthersOff(Toggle& toggle, bool notify) {
    // A copy, because listeners called by Change may add or remove toggles of this group.
    const std::vector<Ref<Toggle>> toggles = m_toggles;
    for (const auto& other : toggles)
        if (other && other.Get() != &toggle && other->IsOn())
            other->Change(false, notify);
}

}  // namespace wendlow
