#pragma once

#include "engine/base/Object.h"
#include "engine/base/Vector.h"

namespace wendlow {

class SceneObject;

// One finger, or the mouse button, from its press to its release. Positions are pixels of the display (see Display), y
// upwards.
struct PointerEvent {
    static constexpr int MOUSE = -1;

    int pointer = MOUSE;
    Vec2 position;
    Vec2 pressPosition;
    Vec2 delta;  // since the last event of this pointer
    double pressTime = 0;
    bool dragging = false;
    Ref<SceneObject> pressed;  // what the press hit
    Ref<SceneObject> current;  // what lies under the pointer now
    bool used = false;         // a press that was used up, by a list that it stopped for instance, leads to no click

    void Use() { used = true; }
};

// What a component implements to hear of pointers. An event goes to the nearest object, from the one that was hit
// upwards, that has a handler for it; there every handler gets it.
//
// Down, then up. In between: exit and enter, when the pointer leaves or returns (to all objects from the hit one
// upwards); and once it has moved farther than the drag threshold begin-drag, drags, and end-drag. Click follows up
// when the pointer was released over the object that it pressed and did not drag.
struct IPointerDownHandler {
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUpHandler {
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerEnterHandler {
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExitHandler {
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct IPointerClickHandler {
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct IDragHandler {
    virtual ~IDragHandler() = default;
    // Something on it was pressed that may turn into a drag.
    virtual void OnPotentialDrag(PointerEvent&) {}
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent& event) = 0;
    virtual void OnEndDrag(PointerEvent&) {}
};
struct IScrollHandler {  // the mouse wheel; `delta` holds the steps
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};

// One object at a time is selected: the last one pressed that has such a handler. Pressing elsewhere deselects it, and
// so does deactivating it. `event` is null when no pointer was the cause.
struct ISelectHandler {
    virtual ~ISelectHandler() = default;
    // Off for a button beside a field, so that the player can go on typing.
    virtual bool TakesSelection() const { return true; }
    virtual void OnSelect(PointerEvent*) {}
    virtual void OnDeselect(PointerEvent*) {}
};

}  // namespace wendlow
