#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/input/PointerHandlers.h"

namespace wendlow {

enum class Key { Back, Enter, Space, Backspace, Delete, Left, Right, Home, End, SelectAll, Other };

// Hears what is typed and pressed while its object is selected.
struct ITextInputHandler {
    virtual ~ITextInputHandler() = default;
    virtual void OnTextInput(std::string_view text) = 0;
    virtual void OnKey(Key key) = 0;
    virtual std::string_view GetMarkedText() const { return {}; }
};

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int pointer;
    TouchPhase phase;
    Vec2 position;
    Vec2 pressPosition;
    bool endsNextFrame = false;  // a tap within one frame shows as two
};

// Turns what the window, the game driver or a test reports into pointer events for the scene. All three take the same
// road. Positions given here are pixels of the window, y downwards, as the window system has them; positions handed out
// are pixels of the display, y upwards.
class Input {
public:
    // In seconds. So soon after a tap, another one at the same place is meant for what lay there before.
    static constexpr double DOUBLE_TAP_TIME = 0.3;

    Input();
    ~Input();
    Input(const Input&) = delete;
    Input& operator=(const Input&) = delete;
    static Input& Current();
    static bool Exists();

    // Once a frame, before its events.
    void BeginFrame();
    void Press(Vec2 window, int pointer = PointerEvent::MOUSE);
    void Move(Vec2 window, int pointer = PointerEvent::MOUSE);
    void Release(Vec2 window, int pointer = PointerEvent::MOUSE);
    void Cancel(int pointer = PointerEvent::MOUSE);
    void Scroll(Vec2 window, Vec2 steps);
    void PressKey(Key key);
    void ReleaseKey(Key key);
    void Type(std::string_view text);
    // Of the selected field, for the clipboard.
    std::string_view GetMarkedText() const;

    // Every new press, also over views. Raised before the view under it hears of it.
    Event<const PointerEvent&> pressEvent;
    // The pointers that are down, and those that ended in this frame; the mouse is one of them while its button is
    // held.
    const std::vector<Touch>& GetTouches() const { return m_touches; }
    Vec2 GetLastPressPosition() const { return m_lastPress; }
    // Whether any key or pointer went down in this frame.
    bool WasAnythingPressed() const { return m_anyPressed; }
    // The back key acts when it is released.
    bool WasBackReleased() const { return m_backReleased; }
    // Whether Enter or the space bar went down in this frame, and no field for texts took it.
    bool WasEnterPressed() const { return m_enterPressed; }
    bool WasSpacePressed() const { return m_spacePressed; }

    SceneObject* GetSelected() const { return m_selected; }
    void Select(SceneObject* object, PointerEvent* cause = nullptr);

    // How far a pointer moves before a click turns into a drag, in pixels.
    float GetDragThreshold() const;

    // Whether a tap in the middle of the object's visible part would reach it, and what is in the way if not.
    struct Reach {
        bool reachable = false;
        Vec2 window;                       // where to tap
        SceneObject* coveredBy = nullptr;  // null when the object is hidden or outside the picture
    };
    Reach FindReach(const SceneObject& target) const;

private:
    struct Pointer {
        PointerEvent event;
        Ref<SceneObject> pressHandler;
        Ref<SceneObject> clickHandler;
        Ref<SceneObject> dragHandler;
        std::vector<Ref<SceneObject>> entered;
        bool strayed = false;  // farther than the drag threshold from the press
    };

    struct Click {
        std::string path;  // of what was pressed
        Vec2 position;
        double time = -DOUBLE_TAP_TIME;
    };

    Pointer* Find(int pointer);
    bool IsMeantForAnother(const Pointer& pointer) const;
    void NoteTouch(const PointerEvent& event, TouchPhase phase);
    static void UpdateEntered(Pointer& pointer);
    static void BeginDrag(Pointer& pointer);
    void End(int pointer, bool cancelled);

    Input* m_previous;
    std::vector<std::unique_ptr<Pointer>> m_pointers;
    std::vector<Touch> m_touches;
    Ref<SceneObject> m_selected;
    Vec2 m_lastPress;
    Click m_lastClick;
    bool m_anyPressed = false;
    bool m_backReleased = false;
    bool m_enterPressed = false;
    bool m_spacePressed = false;
};

}  // namespace wendlow
