#include "ui/widgets/PressEventTrigger.h"

#include "engine/input/Input.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(PressEventTrigger)
WENDLOW_REGISTER(EventTriggerCustom)
WENDLOW_REGISTER(SwipeDirection)
WENDLOW_REGISTER(SwipeEventTrigger)

void SwipeEventTrigger::OnPointerDown(PointerEvent& event) {
    PressEventTrigger::OnPointerDown(event);
    m_swiping = true;
}

void SwipeEventTrigger::OnPointerExit(PointerEvent& event) {
    PressEventTrigger::OnPointerExit(event);
    m_swiping = false;
}

void SwipeEventTrigger::OnPointerUp(PointerEvent& event) {
    PressEventTrigger::OnPointerUp(event);
    if (!std::exchange(m_swiping, false))
        return;
    const Vec2 heading = event.position - event.pressPosition;
    const float distance = heading.Length();
    if (distance >= Input::Current().GetDragThreshold())
        onSwipe.Raise({event, heading, GetDirection(heading), distance});
}

SwipeDirection SwipeEventTrigger::GetDirection(Vec2 heading) const {
    constexpr float NO_LENGTH = 1e-5f;
    const float length = heading.Length();
    const Vec2 unit = length > NO_LENGTH ? heading / length : Vec2();
    if (unit.y >= swipeTolerance)
        return SwipeDirection::Up;
    if (-unit.y >= swipeTolerance)
        return SwipeDirection::Down;
    if (unit.x >= swipeTolerance)
        return SwipeDirection::Right;
    return -unit.x >= swipeTolerance ? SwipeDirection::Left : SwipeDirection::None;
}

}  // namespace wendlow
