/*
 * Keeps a number inside a range and shows it through the anchors of a filling and a handle. Code
 * and pointer both go through SetValue, which clamps, rounds if asked to, updates the picture and
 * then tells the listeners. The direction matters only in the conversion between the normalized
 * value and a place on the track.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

WENDLOW_REGISTER(SliderDirection)
WENDLOW_REGISTER(Slider)

static bool IsUpright(SliderDirection direction) {
    // Relies on the order of the enum, where the two upright directions come last.
    return direction >= SliderDirection::BottomToTop;
}
static bool IsReversed(SliderDirection direction) {
    return direction == SliderDirection::RightToLeft || direction == SliderDirection::TopToBottom;
}

void Slider::OnCreated() {
    Control::OnCreated();
    if (!changeMethod.empty())
        onChanged.Wire([this](float newValue) { NamedMethods::Call(GetObject(), changeMethod, newValue); });
    SetValue(value, false);
    // SetValue returns early when the stored value already fits, so the first picture needs its
    // own call.
    Show();
}

float Slider::GetNormalizedValue() const {
    return maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
}

void Slider::SetValue(float newValue, bool notify) {
    // std::clamp requires bounds in order; if the maximum lies below the minimum, both bounds
    // become minValue.
    newValue = std::clamp(newValue, minValue, std::max(minValue, maxValue));
    if (wholeNumbers)
        newValue = std::round(newValue);
    if (newValue == value)
        return;
    value = newValue;
    Show();
    if (notify)
        onChanged.Raise(value);
}

void Slider::SetRange(float minimum, float maximum) {
    minValue = minimum;
    maxValue = maximum;
    SetValue(value, false);
    // An unchanged value can still stand elsewhere: 5 is at 0.5 in a range of 0 to 10, but at 0.25
    // in 0 to 20.
    Show();
}

void Slider::SetWholeNumbers(bool whole) {
    wholeNumbers = whole;
    SetValue(value, false);
}

void Slider::Show() {
    if (fill) {
        const bool upright = IsUpright(direction), reversed = IsReversed(direction);
        // A reversed filling grows from the far end: at a normalized value of 0.3 it reaches from
        // 0.7 to 1.
        const float low = reversed ? GetFillEnd() : 0, high = reversed ? 1 : GetFillEnd();
        fill->GetRect().SetAnchors(upright ? Vec2{0, low} : Vec2{low, 0}, upright ? Vec2{1, high} : Vec2{high, 1});
    }
    if (handle)
        PlaceAtValue(*handle);
}

float Slider::GetFillEnd() const {
    return IsReversed(direction) ? 1 - GetNormalizedValue() : GetNormalizedValue();
}

void Slider::PlaceAtValue(SceneObject& marker) const {
    const float end = GetFillEnd();
    const bool upright = IsUpright(direction);
    const Vec2 low = marker.GetRect().GetAnchorMin(), high = marker.GetRect().GetAnchorMax();
    marker.GetRect().SetAnchors(upright ? Vec2{low.x, end} : Vec2{end, low.y},
                                upright ? Vec2{high.x, end} : Vec2{end, high.y});
}

void Slider::FollowPointer(const PointerEvent& event) {
    // The track is the parent of the handle, or of the filling if there is no handle, because
    // their anchors are shares of that rectangle.
    const SceneObject* moving = handle ? handle.Get() : fill.Get();
    const SceneObject& track = moving && moving->GetParent() ? *moving->GetParent() : GetObject();
    const Vec2 point = track.GetRect().WorldToLocal(ScreenToWorld(track, event.position));
    const Rect area = track.GetRect().GetLocalRect();
    const float share = IsUpright(direction) ? (point.y - area.y) / std::max(1.f, area.height)
                                             : (point.x - area.x) / std::max(1.f, area.width);
    // From right to left, a pointer at share 0.25 counts as 0.75, which is 150 in a range of 0 to
    // 200.
    SetValue(std::lerp(minValue, maxValue, std::clamp(IsReversed(direction) ? 1 - share : share, 0.f, 1.f)));
}

void Slider::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    if (CanAnswer())
        FollowPointer(event);
}

void Slider::OnDrag(PointerEvent& event) {
    if (CanAnswer())
        FollowPointer(event);
}

}  // namespace wendlow
