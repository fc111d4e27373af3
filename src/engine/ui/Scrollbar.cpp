/*
 * Turns a value from 0 to 1 and a size into the handle's anchors, and a pointer position back into
 * that value. Pointer and code both end in SetValue, which moves the handle and raises the event
 * only on a change.
 */
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

namespace wendlow {

WENDLOW_REGISTER(Scrollbar)

void Scrollbar::SetValue(float value, bool notify) {
    if (value == m_value)
        return;
    m_value = value;
    Show();
    if (notify)
        onChanged.Raise(value);
}

void Scrollbar::SetHandleSize(float share) {
    share = fixedSize > 0 ? fixedSize : share;
    if (share == m_size)
        return;
    m_size = share;
    Show();
}

void Scrollbar::Show() {
    if (!handle)
        return;
    // Value 0.5 with size 0.2 puts the handle from 0.4 to 0.6.
    const float low = m_value * (1 - m_size), high = low + m_size;
    handle->GetRect().SetAnchors(horizontal ? Vec2{low, 0} : Vec2{0, low}, horizontal ? Vec2{high, 1} : Vec2{1, high});
}

void Scrollbar::OnPointerDown(PointerEvent& event) {
    OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
    const Vec2 point = GetRect().WorldToLocal(ScreenToWorld(GetObject(), event.position));
    const Rect area = GetRect().GetLocalRect();
    const float share = horizontal ? (point.x - area.x) / area.width : (point.y - area.y) / area.height;
    // Brings the handle's middle under the pointer: share 0.7 with size 0.2 gives 0.6 / 0.8 =
    // 0.75. At size 1 the divisor would be 0.
    if (m_size < 1)
        SetValue(std::clamp((share - m_size / 2) / (1 - m_size), 0.f, 1.f));
}

}  // namespace wendlow
