/*
 * Turns a click that the control can answer into the static event for any button, then into the
 * button's own listeners, one of which calls clickMethod when that is set.
 */
#include "engine/ui/Button.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(Button)

void Button::OnCreated() {
    Control::OnCreated();
    if (!clickMethod.empty())
        onClick.Wire([this] { NamedMethods::Call(GetObject(), clickMethod); });
}

void Button::Click() {
    if (!CanAnswer())
        return;
    AnyClickEvent().Raise(*this);
    onClick.Raise();
}

void Button::OnPointerClick(PointerEvent&) {
    // Looks only at the button's own flag, so one shut off by a group raises nothing here; Click
    // then stops by itself.
    if (IsActive() && !IsInteractable())
        AnyDeniedEvent().Raise();
    Click();
}

Event<Button&>& Button::AnyClickEvent() {
    static Event<Button&> event;
    return event;
}

Event<>& Button::AnyDeniedEvent() {
    static Event<> event;
    return event;
}

}  // namespace wendlow
