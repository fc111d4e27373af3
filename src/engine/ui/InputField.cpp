/*
 * Edits a text at a caret and shows it through a label. The caret and the other end of the marking
 * are byte positions in UTF-8 text; when they are equal, nothing is marked. Typed text, Backspace,
 * Delete and a new line go through Replace, which filters and limits what comes in, moves the
 * caret and raises onChanged, while SetText goes around it. OnLateTick then asks the label's
 * layout where the caret stands, shifts the label so that it shows, and passes the marked bytes to
 * TextMarking, which draws them as a child of the label.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"

namespace wendlow {

// Shades what is marked of the label that it fills.
class TextMarking : public Graphic {
public:
    // The range is half open: the byte at `end` is not marked, and equal ends draw nothing.
    void Mark(size_t begin, size_t end) {
        m_begin = begin;
        m_end = end;
    }
    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;

private:
    WENDLOW_DESCRIBE(TextMarking, (Graphic), ())

    size_t m_begin = 0, m_end = 0;
};

WENDLOW_REGISTER(InputField)
WENDLOW_REGISTER(TextMarking)

namespace {

constexpr float CARET_WIDTH = 4;
constexpr float MARKING_ALPHA = 0.25f;

// How far a text must be moved along an axis on which it has more than `room`, so that the caret shows. Moves it no
// farther than needed, and never past its ends.
float KeepInSight(float shift, float room, float begin, float end, float caretBegin, float caretEnd) {
    // This return also keeps the bounds of the clamp below in order: room - end is below -begin
    // only if the text is longer than the room.
    if (end - begin <= room)
        return 0;
    // With room 100, a text from 0 to 300, a caret from 150 to 154 and no shift yet, the text
    // moves by -54, which puts the caret's end at the edge. The beginning of the caret wins if
    // both ends can't show.
    shift = std::max(std::min(shift, room - caretEnd), -caretBegin);
    return std::clamp(shift, room - end, -begin);
}

// In UTF-8 the bytes after the first of a character have 10 as their top bits: é is C3 A9, and A9
// & C0 gives 80.
bool IsInsideCharacter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

// Counts code points, so a letter with a separate combining accent counts as two.
size_t CountCharacters(std::string_view text) {
    return static_cast<size_t>(std::count_if(text.begin(), text.end(), [](char c) { return !IsInsideCharacter(c); }));
}

// At the end of the text it stays there, for the step past the end is cut back by the min.
size_t NextCharacter(std::string_view text, size_t at) {
    for (++at; at < text.size() && IsInsideCharacter(text[at]);)
        ++at;
    return std::min(at, text.size());
}

// Steps back over inner bytes to the first byte of the character: from 2 in é it passes 1 and
// stops at 0. At 0 it stays.
size_t PreviousCharacter(std::string_view text, size_t at) {
    while (at > 0 && IsInsideCharacter(text[--at])) {
    }
    return at;
}

// Cuts only between characters, so that a limit can't leave half of one behind.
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

void TextMarking::Draw(DrawList& list, const Matrix& world, const Rect& rect) {
    if (m_begin == m_end)
        return;
    // Needs a parent with a Label, as OnCreated sets it up. The marking is stretched over that
    // label, so places in the layout hold for its own rectangle too.
    const TextLayout& layout = GetObject().GetParent()->GetComponent<Label>()->GetLayout();
    Rect line;
    const auto shade = [&] {
        if (!line.IsEmpty())
            list.Solid(world, {rect.x + line.x, rect.y + line.y, line.width, line.height}, color);
    };
    for (const PlacedGlyph& glyph : layout.Glyphs()) {
        if (glyph.byte < m_begin || glyph.byte >= m_end)
            continue;
        const Rect caret = layout.CaretAt(glyph.byte);
        // A glyph at another height begins a new line, so the area gathered so far is drawn first.
        // On the first glyph that area is still empty and shade does nothing.
        if (line.IsEmpty() || caret.y != line.y) {
            shade();
            line = {glyph.position.x, caret.y, 0, caret.height};
        }
        // Reaches to the end of this glyph, so gaps between marked glyphs of a line are shaded as
        // well.
        line.width = glyph.position.x + glyph.advance - line.x;
    }
    // No glyph follows to set off the drawing of the last line.
    shade();
}

void InputField::OnCreated() {
    Control::OnCreated();
    if (!changeMethod.empty())
        onChanged.Wire([this](const std::string& value) { NamedMethods::Call(GetObject(), changeMethod, value); });
    if (!leaveMethod.empty())
        onLeft.Wire([this](const std::string& value) { NamedMethods::Call(GetObject(), leaveMethod, value); });
    if (textLabel) {
        textLabel->SetRichText(false);
        // As children of the label, the marking and a caret made here move along when FollowCaret
        // shifts it.
        m_marking = &SceneObject::Create("marking", &textLabel->GetObject()).AddComponent<TextMarking>();
        m_marking->SetColor(textLabel->GetColor().WithAlpha(MARKING_ALPHA));
        m_marking->SetTouchable(false);
        m_marking->GetRect().Stretch();
        if (!caret) {
            caret = &SceneObject::Create("caret", &textLabel->GetObject()).AddComponent<Image>();
            caret->SetColor(textLabel->GetColor());
            caret->SetTouchable(false);
            // With this anchor and pivot, OnLateTick can use a place from the layout as the
            // anchored position without converting it.
            caret->GetRect().SetAnchors({0, 0}, {0, 0});
            caret->GetRect().SetPivot({0.5f, 0});
        }
    }
    MoveCaret(text.size());
    Show();
}

// Neither the character limit nor the filter of Replace applies here. An equal text leaves the
// caret and the marking where they are.
void InputField::SetText(std::string_view value, bool notify) {
    if (value == text)
        return;
    text = value;
    MoveCaret(text.size());
    Show();
    if (notify)
        onChanged.Raise(text);
}

void InputField::Show() {
    if (textLabel)
        textLabel->SetText(text);
    if (placeholder)
        placeholder->SetActive(text.empty());
    if (caret)
        caret->GetObject().SetActive(m_focused && !readOnly);
}

// While nobody types, a text shows its beginning.
void InputField::OnLateTick(float deltaTime) {
    constexpr float BLINK = 0.5f;
    if (!textLabel)
        return;
    // The place is counted within the label, so the label's present shift has no part in it.
    const Rect place = textLabel->GetLayout().CaretAt(m_focused ? m_caret : 0);
    FollowCaret(place);
    // Stands before the return below, so that the marking also vanishes once OnDeselect has
    // cleared it.
    m_marking->Mark(MarkedBegin(), MarkedEnd());
    if (!m_focused || !caret)
        return;
    // Shown for the first half second of each second. Setting m_blink to 0 on input therefore
    // makes the caret visible at once.
    m_blink = std::fmod(m_blink + deltaTime, 2 * BLINK);
    caret->GetRect().SetAnchoredPosition(place.Position());
    caret->GetRect().SetSizeDelta({CARET_WIDTH, place.height > 0 ? place.height : textLabel->GetFontSize()});
    caret->SetAlpha(m_blink < BLINK ? 1.f : 0.f);
}

void InputField::FollowCaret(const Rect& place) {
    const TextLayout& layout = textLabel->GetLayout();
    const Vec2 room = layout.Box(), size = layout.Size();
    RectTransform& rect = textLabel->GetRect();
    const Vec2 shift = rect.GetAnchoredPosition();
    // The caret needs room after the last character: a text 300 wide with the caret at its end
    // counts as 304.
    const float right = std::max(size.x, place.x + CARET_WIDTH);
    // Heights grow upwards, so the last line gives the lower end and the first line the upper one.
    const float bottom = layout.CaretAt(text.size()).y, top = layout.CaretAt(0).Top();
    rect.SetAnchoredPosition({KeepInSight(shift.x, room.x, 0, right, place.x, place.x + CARET_WIDTH),
                              size.y <= room.y ? 0 : KeepInSight(shift.y, room.y, bottom, top, place.y, place.Top())});
}

// Goes from the display to the label's own space, then to places counted from the corner of its
// rectangle, as the layout wants them.
size_t InputField::ByteUnder(const PointerEvent& event) const {
    const RectTransform& rect = textLabel->GetRect();
    const Vec2 local = rect.WorldToLocal(ScreenToWorld(textLabel->GetObject(), event.position));
    return std::min(text.size(), textLabel->GetLayout().ByteAt(local - rect.GetLocalRect().Position()));
}

void InputField::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!m_focused || !textLabel)
        return;
    // Sets both ends, so a press drops the old marking and a drag after it marks from here.
    MoveCaret(ByteUnder(event));
    m_blink = 0;
}

// A list that still moves is stopped by a press on the field, too.
void InputField::OnPotentialDrag(PointerEvent& event) {
    if (auto* list = GetObject().GetComponentInParent<ScrollView>())
        list->OnPotentialDrag(event);
}

// Along the text a drag marks it; up and down it moves the list in which the field stands.
void InputField::OnBeginDrag(PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    auto* list = GetObject().GetComponentInParent<ScrollView>();
    // Decided once for the whole drag: 3 across and 10 up go to the list, while equal ways mark
    // text. Being set anew on each begin, m_list needs no clearing at the end.
    m_list = std::abs(way.y) > std::abs(way.x) && list && list->IsVertical() ? list : nullptr;
    if (m_list)
        m_list->OnBeginDrag(event);
}

void InputField::OnDrag(PointerEvent& event) {
    if (m_list)
        return m_list->OnDrag(event);
    if (!m_focused || !textLabel)
        return;
    // Only the caret moves; m_markEnd stays where the press put it, and the text between them is
    // marked.
    m_caret = ByteUnder(event);
    m_blink = 0;
}

void InputField::OnEndDrag(PointerEvent& event) {
    if (m_list)
        m_list->OnEndDrag(event);
}

void InputField::OnSelect(PointerEvent*) {
    m_focused = true;
    m_blink = 0;
    Show();
}

void InputField::OnDeselect(PointerEvent*) {
    // Makes onLeft come once for each time the field was focused.
    if (!m_focused)
        return;
    m_focused = false;
    ClearSelection();
    Show();
    onLeft.Raise(text);
}

// Both positions must lie between characters, with begin <= end <= text.size(). The new text is
// built apart, so `with` may be a view into the old one.
void InputField::Replace(size_t begin, size_t end, std::string_view with) {
    if (readOnly)
        return;
    std::string changed = text.substr(0, begin);
    if (characterLimit > 0) {
        const size_t others = CountCharacters(changed) + CountCharacters(std::string_view(text).substr(end));
        const size_t limit = static_cast<size_t>(characterLimit);
        // Only the characters that stay count: with a limit of 10 and 8 others, 2 more fit. The
        // inner min keeps the unsigned difference from wrapping when the text is already over the
        // limit.
        with = FirstCharacters(with, limit - std::min(limit, others));
    }
    for (const char c : with) {
        // Without the cast, bytes of characters beyond ASCII would be negative where char is
        // signed, and would be taken for control characters. In a field of one line, "a\r\nb"
        // becomes "a b".
        if (static_cast<unsigned char>(c) >= ' ' || (multiLine && c == '\n'))
            changed += c;
        else if (!changed.empty() && changed.back() != ' ')  // pasted lines stay apart
            changed += ' ';
    }
    // Done before the rest is appended, so that the caret lands behind what was inserted, and
    // before the comparison, so that typing over a marking with the same text still clears it.
    MoveCaret(changed.size());
    changed += std::string_view(text).substr(end);
    m_blink = 0;
    if (changed == text)
        return;
    text = std::move(changed);
    Show();
    onChanged.Raise(text);
}

void InputField::OnTextInput(std::string_view typed) {
    Replace(MarkedBegin(), MarkedEnd(), typed);
}

std::string_view InputField::GetMarkedText() const {
    // A view into the text, valid only until the text changes.
    return std::string_view(text).substr(MarkedBegin(), MarkedEnd() - MarkedBegin());
}

void InputField::OnKey(Key key) {
    switch (key) {
        case Key::Backspace:
            // With nothing marked, MarkedEnd is the caret itself, so just the character before it
            // goes.
            Replace(HasMarked() ? MarkedBegin() : PreviousCharacter(text, m_caret), MarkedEnd(), "");
            break;
        case Key::Delete:
            Replace(MarkedBegin(), HasMarked() ? MarkedEnd() : NextCharacter(text, m_caret), "");
            break;
        case Key::Left:
            MoveCaret(HasMarked() ? MarkedBegin() : PreviousCharacter(text, m_caret));
            break;
        case Key::Right:
            MoveCaret(HasMarked() ? MarkedEnd() : NextCharacter(text, m_caret));
            break;
        case Key::Home:
            MoveCaret(0);
            break;
        case Key::End:
            MoveCaret(text.size());
            break;
        case Key::SelectAll:
            // MoveCaret would set both ends to the same byte and so mark nothing.
            m_markEnd = 0;
            m_caret = text.size();
            break;
        case Key::Enter:
            // Going through OnTextInput, a new line replaces the marking and counts towards the
            // limit like any other character.
            if (multiLine)
                OnTextInput("\n");
            else
                onSubmit.Raise(text);
            break;
        default:
            break;
    }
    m_blink = 0;
}

}  // namespace wendlow
