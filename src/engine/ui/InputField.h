#pragma once

#include <string>
#include <string_view>

#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "engine/ui/Listeners.h"

namespace wendlow {

class Image;
class Label;

// A line of text that the player types. Markup in it is plain text.
class InputField : public Control, public ITextInputHandler {
public:
    Listeners<const std::string&> onChanged;
    Listeners<const std::string&> onLeft;    // when it is no longer selected
    Listeners<const std::string&> onSubmit;  // the enter key

    const std::string& GetText() const { return text; }
    void SetText(std::string_view value, bool notify = false);
    void SetCharacterLimit(int characters) { characterLimit = characters; }  // 0: none
    void SetReadOnly(bool value) { readOnly = value; }
    void ClearSelection();

    void OnCreated() override;
    void OnLateTick(float deltaTime) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnSelect(PointerEvent* event) override;
    void OnDeselect(PointerEvent* event) override;
    void OnTextInput(std::string_view typed) override;
    void OnKey(Key key) override;

    // Whether any field takes text now: the program shows the device's keyboard by it.
    static bool IsAnyFocused();

protected:
    WENDLOW_DESCRIBE(InputField, (Control),
                     (text, textLabel, placeholder, caret, characterLimit, readOnly, multiLine, changeMethod,
                      leaveMethod))
    void Show();
    void Replace(size_t begin, size_t end, std::string_view with);

    std::string text;
    Ref<Label> textLabel;
    OptionalRef<SceneObject> placeholder;  // shown while the field is empty
    OptionalRef<Image> caret;              // made when there is none
    int characterLimit = 0;
    bool readOnly = false;
    bool multiLine = false;
    std::string changeMethod;
    std::string leaveMethod;

private:
    size_t m_caret = 0;  // a byte of the text
    bool m_allSelected = false;
    bool m_focused = false;
    float m_blink = 0;
};

}  // namespace wendlow
