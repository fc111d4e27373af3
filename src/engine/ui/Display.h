#pragma once

#include "engine/base/Event.h"
#include "engine/base/Vector.h"
#include "engine/graphics/Sprite.h"

namespace wendlow {

// The part of the window in which the game is seen: all of a phone's or a tablet's, the middle of a wider one. Its
// points are pixels from its lower left corner; game code never meets other pixels.
class Display {
public:
    static void SetWindow(Vec2 pixels);
    // What the device's notch, rounded corners and bars cover, in pixels.
    static void SetInsets(const Border& insets);

    // Whether the device's keyboard covers the lower part.
    static void SetKeyboardShown(bool shown);
    static bool IsKeyboardShown();

    static Vec2 GetSize();
    static float GetAspect() { return GetSize().y / GetSize().x; }  // height by width
    static Rect GetSafeArea();
    static Vec2 GetWindow();
    static Vec2 GetOffset();  // of the lower left corner in the window

    // From and to pixels of the window, y downwards.
    static Vec2 FromWindow(Vec2 window);
    static Vec2 ToWindow(Vec2 point);

    static Event<>& ChangedEvent();
};

}  // namespace wendlow
