#pragma once

#include "engine/input/PointerHandlers.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

// Tells of presses and releases on its object. A press that slides off counts as released.
class PressEventTrigger : public Component,
                          public IPointerDownHandler,
                          public IPointerUpHandler,
                          public IPointerExitHandler {
public:
    Event<PointerEvent&> onPress;
    Event<PointerEvent&> onRelease;

    void OnPointerDown(PointerEvent& event) override { onPress.Raise(event); }
    void OnPointerUp(PointerEvent& event) override { onRelease.Raise(event); }
    void OnPointerExit(PointerEvent& event) override { onRelease.Raise(event); }

private:
    WENDLOW_DESCRIBE(PressEventTrigger, (Component), ())
};

// Tells of taps on its object.
class EventTriggerCustom : public Component, public IPointerClickHandler {
public:
    Event<PointerEvent&> onPointerClickEvents;

    void OnPointerClick(PointerEvent& event) override { onPointerClickEvents.Raise(event); }

private:
    WENDLOW_DESCRIBE(EventTriggerCustom, (Component), ())
};

enum class SwipeDirection { None, Down, Left, Right, Up };
WENDLOW_DESCRIBE_ENUM(SwipeDirection, None, Down, Left, Right, Up)

struct SwipeEventData {
    PointerEvent& pointerEventData;  // of the release
    Vec2 heading;                    // in pixels
    SwipeDirection direction;        // None for a slanted one
    float distance;
};

// Tells of swipes that begin and end on its object.
class SwipeEventTrigger : public PressEventTrigger {
public:
    Event<const SwipeEventData&> onSwipe;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

private:
    WENDLOW_DESCRIBE(SwipeEventTrigger, (PressEventTrigger), (swipeTolerance))
    SwipeDirection GetDirection(Vec2 heading) const;

    float swipeTolerance = 0.85f;  // cosine of the angle to the axis
    bool m_swiping = false;
};

}  // namespace wendlow
