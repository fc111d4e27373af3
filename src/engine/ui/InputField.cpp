#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(InputField)

namespace {

bool IsInsideCharacter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

size_t CountCharacters(std::string_view text) {
    return static_cast<size_t>(std::count_if(text.begin(), text.end(), [](char c) { return !IsInsideCharacter(c); }));
}

size_t NextCharacter(std::string_view text, size_t at) {
    for (++at; at < text.size() && IsInsideCharacter(text[at]);)
        ++at;
    return std::min(at, text.size());
}

size_t PreviousCharacter(std::string_view text, size_t at) {
    while (at > 0 && IsInsideCharacter(text[--at])) {
    }
    return at;
}

std::string_view FirstCharacters(std::string_view text, size_t count) {
    size_t end = 0;
    for (; count > 0 && end < text.size(); --count)
        end = NextCharacter(text, end);
    return text.substr(0, end);
}

}  // namespace

bool InputField::IsAnyFocused() {
    const SceneObject* selected = Input::Current().GetSelected();
    const InputField* field = selected ? selected->GetComponent<InputField>() : nullptr;
    return field && !field->readOnly;
}

void InputField::OnCreated() {
    Control::OnCreated();
    if (!changeMethod.empty())
        onChanged.Wire([this](const std::string& value) { NamedMethods::Call(GetObject(), changeMethod, value); });
    if (!leaveMethod.empty())
        onLeft.Wire([this](const std::string& value) { NamedMethods::Call(GetObject(), leaveMethod, value); });
    if (textLabel) {
        textLabel->SetRichText(false);
        if (!caret) {
            caret = &SceneObject::Create("caret", &textLabel->GetObject()).AddComponent<Image>();
            caret->SetColor(textLabel->GetColor());
            caret->SetTouchable(false);
            caret->GetRect().SetAnchors({0, 0}, {0, 0});
            caret->GetRect().SetPivot({0.5f, 0});
        }
    }
    m_caret = text.size();
    Show();
}

void InputField::SetText(std::string_view value, bool notify) {
    if (value == text)
        return;
    text = value;
    m_caret = text.size();
    m_allSelected = false;
    Show();
    if (notify)
        onChanged.Raise(text);
}

void InputField::ClearSelection() {
    m_allSelected = false;
    m_caret = text.size();
    Show();
}

void InputField::Show() {
    if (textLabel)
        textLabel->SetText(text);
    if (placeholder)
        placeholder->SetActive(text.empty());
    if (caret)
        caret->GetObject().SetActive(m_focused && !readOnly);
}

void InputField::OnLateTick(float deltaTime) {
    constexpr float BLINK = 0.5f, WIDTH = 4;
    if (!m_focused || !caret || !textLabel)
        return;
    m_blink = std::fmod(m_blink + deltaTime, 2 * BLINK);
    const Rect place = textLabel->GetLayout().CaretAt(m_caret);
    caret->GetRect().SetAnchoredPosition(place.Position());
    caret->GetRect().SetSizeDelta({WIDTH, place.height > 0 ? place.height : textLabel->GetFontSize()});
    caret->SetAlpha(m_allSelected ? 0.4f : m_blink < BLINK ? 1.f : 0.f);
}

void InputField::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!m_focused || !textLabel)
        return;
    const RectTransform& rect = textLabel->GetRect();
    const Vec2 local = rect.WorldToLocal(ScreenToWorld(textLabel->GetObject(), event.position));
    m_caret = std::min(text.size(), textLabel->GetLayout().ByteAt(local - rect.GetLocalRect().Position()));
    m_allSelected = false;
    m_blink = 0;
}

void InputField::OnSelect(PointerEvent*) {
    m_focused = true;
    m_blink = 0;
    Show();
}

void InputField::OnDeselect(PointerEvent*) {
    if (!m_focused)
        return;
    m_focused = false;
    m_allSelected = false;
    Show();
    onLeft.Raise(text);
}

void InputField::Replace(size_t begin, size_t end, std::string_view with) {
    if (readOnly)
        return;
    std::string changed = text.substr(0, begin);
    if (characterLimit > 0) {
        const size_t others = CountCharacters(changed) + CountCharacters(std::string_view(text).substr(end));
        const size_t limit = static_cast<size_t>(characterLimit);
        with = FirstCharacters(with, limit - std::min(limit, others));
    }
    for (const char c : with)
        if (static_cast<unsigned char>(c) >= ' ' || (multiLine && c == '\n'))
            changed += c;
    m_caret = changed.size();
    changed += std::string_view(text).substr(end);
    m_allSelected = false;
    m_blink = 0;
    if (changed == text)
        return;
    text = std::move(changed);
    Show();
    onChanged.Raise(text);
}

void InputField::OnTextInput(std::string_view typed) {
    Replace(m_allSelected ? 0 : m_caret, m_allSelected ? text.size() : m_caret, typed);
}

void InputField::OnKey(Key key) {
    const size_t caretBefore = m_caret;
    switch (key) {
        case Key::Backspace:
            Replace(m_allSelected ? 0 : PreviousCharacter(text, m_caret), m_allSelected ? text.size() : m_caret, "");
            break;
        case Key::Delete:
            Replace(m_allSelected ? 0 : m_caret, m_allSelected ? text.size() : NextCharacter(text, m_caret), "");
            break;
        case Key::Left:
            m_caret = PreviousCharacter(text, m_caret);
            break;
        case Key::Right:
            m_caret = NextCharacter(text, m_caret);
            break;
        case Key::Home:
            m_caret = 0;
            break;
        case Key::End:
            m_caret = text.size();
            break;
        case Key::SelectAll:
            m_allSelected = !text.empty();
            break;
        case Key::Enter:
            if (multiLine)
                OnTextInput("\n");
            else
                onSubmit.Raise(text);
            break;
        default:
            break;
    }
    if (m_caret != caretBefore)
        m_allSelected = false;
    m_blink = 0;
}

}  // namespace wendlow
