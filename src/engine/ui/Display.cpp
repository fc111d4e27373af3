/*
 * Holds the window's size, insets and keyboard state, and derives from them the part in which the
 * game is seen. Only a real change of size or insets raises ChangedEvent; the keyboard doesn't.
 */
#include "engine/ui/Display.h"

#include <algorithm>
#include <cmath>

namespace wendlow {

namespace {
constexpr float WIDEST = 3.f / 4;  // width by height

Vec2 s_window{1080, 1920};
Border s_insets;
bool s_keyboardShown = false;
}  // namespace

void Display::SetWindow(Vec2 pixels) {
    // At least one pixel each way, so that ratios such as GetAspect don't divide by zero.
    pixels = {std::max(1.f, pixels.x), std::max(1.f, pixels.y)};
    if (pixels == s_window)
        return;
    s_window = pixels;
    ChangedEvent().Raise();
}

void Display::SetInsets(const Border& insets) {
    if (insets == s_insets)
        return;
    s_insets = insets;
    ChangedEvent().Raise();
}

void Display::SetKeyboardShown(bool shown) {
    s_keyboardShown = shown;
}

bool Display::IsKeyboardShown() {
    return s_keyboardShown;
}

Vec2 Display::GetSize() {
    // A window of 1920 by 1080 gives a display 810 wide, and GetOffset then centres it at x = 555.
    // The window point (555, 1080) becomes (0, 0).
    return {std::min(s_window.x, std::round(s_window.y * WIDEST)), s_window.y};
}

Rect Display::GetSafeArea() {
    const Vec2 size = GetSize();
    return {s_insets.left, s_insets.bottom, size.x - s_insets.left - s_insets.right,
            size.y - s_insets.top - s_insets.bottom};
}

Vec2 Display::GetWindow() {
    return s_window;
}

Vec2 Display::GetOffset() {
    return {std::floor((s_window.x - GetSize().x) / 2), 0};
}

Vec2 Display::FromWindow(Vec2 window) {
    return Vec2{window.x, s_window.y - window.y} - GetOffset();
}

Vec2 Display::ToWindow(Vec2 point) {
    const Vec2 window = point + GetOffset();
    return {window.x, s_window.y - window.y};
}

Event<>& Display::ChangedEvent() {
    static Event<> event;
    return event;
}

}  // namespace wendlow
