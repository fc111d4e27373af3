/*
 * Gives views setters that put up with a missing target. A setter typically hands its pointer to
 * IsSet; if that is null, a warning is logged, unless the caller suppresses it, and the change is
 * left out. Nothing is returned, so a caller cannot tell from the call whether the change took
 * place. The setters for other objects are const because they alter those objects and not the
 * behaviour itself.
 */
#include "ui/shell/BaseBehaviour.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace wendlow {

WENDLOW_REGISTER(BaseBehaviour)

namespace {

// Tells the caller whether to go on. Suppressing the log silences the warning but does not change
// the answer, so a missing target is skipped either way.
bool IsSet(bool set, std::string_view warning, bool suppressDebugLog) {
    if (!set && !suppressDebugLog)
        Log::Warning(warning);
    return set;
}

}  // namespace

// Joins the class name and an underscore: the name "SettingsDialog" gives "SettingsDialog_", the
// form of prefix that the settings dialog uses for its account texts.
std::string BaseBehaviour::GetLocalizationPrefix() const {
    return std::string(ClassName(*this)) + "_";
}

// Acts on the behaviour's own object, so there is no pointer to check.
void BaseBehaviour::SetActive(bool value) {
    GetObject().SetActive(value);
}

// Switches the whole object that carries the component, and with it whatever else sits on that
// object. To stop just the one component, use SetEnabled.
void BaseBehaviour::SetActive(Component* component, bool value, bool suppressDebugLog) const {
    if (IsSet(component, "Cannot set active; Component is null.", suppressDebugLog))
        component->GetObject().SetActive(value);
}

void BaseBehaviour::SetActive(SceneObject* object, bool value, bool suppressDebugLog) const {
    if (IsSet(object, "Cannot set active; SceneObject is null.", suppressDebugLog))
        object->SetActive(value);
}

void BaseBehaviour::SetEnabled(Component* behaviour, bool enabled, bool suppressDebugLog) const {
    if (IsSet(behaviour, "Cannot set enabled; behaviour is null.", suppressDebugLog))
        behaviour->SetEnabled(enabled);
}

// Has the same effect as SetEnabled for a component and differs in the text of the warning.
void BaseBehaviour::SetBehaviourEnable(Component* component, bool value, bool suppressDebugLog) const {
    if (IsSet(component, "Cannot set active; Component is null.", suppressDebugLog))
        component->SetEnabled(value);
}

void BaseBehaviour::SetInteractable(Control* selectable, bool interactable, bool suppressDebugLog) const {
    if (IsSet(selectable, "Cannot set active; selectable is null.", suppressDebugLog))
        selectable->SetInteractable(interactable);
}

// A null parent is passed over without a warning, whatever suppressDebugLog says; the flag is
// merely handed on to the call for the single controls. The controls found beneath the parent all
// get the same value, so differences between them from before are lost.
void BaseBehaviour::SetInteractable(SceneObject* parent, bool interactable, bool suppressDebugLog) const {
    if (parent)
        for (Control* control : parent->GetComponentsInChildren<Control>(true))
            SetInteractable(control, interactable, suppressDebugLog);
}

void BaseBehaviour::SetVertical(ScrollView* scrollRect, bool scrollable, bool suppressDebugLog) const {
    if (IsSet(scrollRect, "Cannot set active; selectable is null.", suppressDebugLog))
        scrollRect->SetVertical(scrollable);
}

void BaseBehaviour::SetScrollSensitivity(ScrollView* scrollRect, float sensitivity, bool suppressDebugLog) const {
    if (IsSet(scrollRect, "Cannot set active; selectable is null.", suppressDebugLog))
        scrollRect->SetSensitivity(sensitivity);
}

// The image alone is checked, and a null sprite is passed on to it. A caller that wants to leave
// the image as it is must test the sprite first, as SettingOptionCell::Populate does.
void BaseBehaviour::SetSprite(Image* image, const Sprite* sprite, bool suppressDebugLog) const {
    if (IsSet(image, "Cannot set sprite; image is null.", suppressDebugLog))
        image->SetSprite(sprite);
}

void BaseBehaviour::SetColor(Image* image, Color color, bool suppressDebugLog) const {
    if (IsSet(image, "Cannot set color; image is null.", suppressDebugLog))
        image->SetColor(color);
}

// The value goes to the image as it came; nothing here limits it to a range.
void BaseBehaviour::SetNormalizedAlpha(Image* image, float normalizedAlpha, bool suppressDebugLog) const {
    if (IsSet(image, "Cannot set alpha; image is null.", suppressDebugLog))
        image->SetAlpha(normalizedAlpha);
}

void BaseBehaviour::SetMaterial(Image* image, ImageMaterial material, bool suppressDebugLog) const {
    if (IsSet(image, "Cannot set material; image is null.", suppressDebugLog))
        image->SetMaterial(material);
}

void BaseBehaviour::SetText(Label* label, std::string_view text, bool suppressDebugLog) const {
    if (IsSet(label, "Cannot set text; tmpText is null.", suppressDebugLog))
        label->SetText(text);
}

void BaseBehaviour::SetText(InputField* inputField, std::string_view text, bool suppressDebugLog) const {
    // Two calls on the field follow, so this one leaves early instead of wrapping them.
    if (!IsSet(inputField, "Cannot set text; tmpInputField is null.", suppressDebugLog))
        return;
    inputField->SetText(text);
    // A selection made in the old text would otherwise have no meaning in the new one.
    inputField->ClearSelection();
}

void BaseBehaviour::SetColor(Label* label, Color color, bool suppressDebugLog) const {
    if (IsSet(label, "Cannot set color; tmpText is null.", suppressDebugLog))
        label->SetColor(color);
}

void BaseBehaviour::SetNormalizedAlpha(Label* label, float normalizedAlpha, bool suppressDebugLog) const {
    if (IsSet(label, "Cannot set alpha; tmpText is null.", suppressDebugLog))
        label->SetAlpha(normalizedAlpha);
}

// Needs both a button and something to call. An empty function is turned away here with the same
// warning as a null button, because calling it on a click would throw std::bad_function_call.
void BaseBehaviour::AddButtonListener(Button* button, std::function<void()> call, bool suppressDebugLog) const {
    if (IsSet(button && call, "Cannot add button listener.", suppressDebugLog))
        button->onClick.Add(std::move(call));
}

// Clears the whole onClick list, including listeners that other code has added to the same button.
// Whoever still needs one of them has to add it again.
void BaseBehaviour::RemoveAllButtonListeners(Button* button, bool suppressDebugLog) const {
    if (IsSet(button, "Cannot remove button listeners.", suppressDebugLog))
        button->onClick.RemoveAll();
}

// Works like AddButtonListener, with a call that takes a bool. Here too an empty function is
// refused before it gets into the list.
void BaseBehaviour::AddToggleListener(Toggle* toggle, std::function<void(bool)> call, bool suppressDebugLog) const {
    if (IsSet(toggle && call, "Cannot add toggle listener.", suppressDebugLog))
        toggle->onChanged.Add(std::move(call));
}

// Takes away the listeners of onChanged from everywhere, not just those added through this
// behaviour.
void BaseBehaviour::RemoveAllToggleListeners(Toggle* toggle, bool suppressDebugLog) const {
    if (IsSet(toggle, "Cannot remove toggle listeners.", suppressDebugLog))
        toggle->onChanged.RemoveAll();
}

}  // namespace wendlow
