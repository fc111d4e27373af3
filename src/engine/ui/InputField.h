#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "engine/ui/Listeners.h"

namespace wendlow {

class Image;
class Label;
class ScrollView;
class TextMarking;

// A text that the player types, and marks by dragging along it. Markup in it is plain text. The label fills a mask;
// where it has more text than room, the field moves it so that the caret stays in sight.
class InputField : public Control, public ITextInputHandler, public IDragHandler {
public:
    Listeners<const std::string&> onChanged;
    Listeners<const std::string&> onLeft;    // when it is no longer selected
    Listeners<const std::string&> onSubmit;  // the enter key

    const std::string& GetText() const { return text; }
    void SetText(std::string_view value, bool notify = false);
    void SetCharacterLimit(int characters) { characterLimit = characters; }  // 0: none
    void SetReadOnly(bool value) { readOnly = value; }
    void ClearSelection() { m_markEnd = m_caret; }

    void OnCreated() override;
    void OnLateTick(float deltaTime) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnSelect(PointerEvent* event) override;
    void OnDeselect(PointerEvent* event) override;
    void OnTextInput(std::string_view typed) override;
    void OnKey(Key key) override;
    std::string_view GetMarkedText() const override;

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
    bool HasMarked() const { return m_caret != m_markEnd; }
    size_t MarkedBegin() const { return std::min(m_caret, m_markEnd); }
    size_t MarkedEnd() const { return std::max(m_caret, m_markEnd); }
    void MoveCaret(size_t byte) { m_caret = m_markEnd = byte; }
    size_t ByteUnder(const PointerEvent& event) const;
    void FollowCaret(const Rect& place);

    size_t m_caret = 0;    // a byte of the text
    size_t m_markEnd = 0;  // from there to the caret the text is marked
    Ref<TextMarking> m_marking;
    Ref<ScrollView> m_list;  // takes the drags up and down
    bool m_focused = false;
    float m_blink = 0;
};

}  // namespace wendlow
