#pragma once

#include <string>

#include "engine/base/Vector.h"

struct SDL_Rect;
struct SDL_Window;
union SDL_Event;

namespace wendlow {

class Application;
class Input;
struct Bitmap;

// Where the player has put the window, in the units of the desktop. Without a size: nowhere yet.
struct WindowPlace {
    int x = 0, y = 0, width = 0, height = 0;
    bool maximized = false;
    bool fullScreen = false;

    // As text, for a setting.
    static WindowPlace Parse(const std::string& text);
    std::string ToString() const;
};

// The window on the player's desktop: tells the application and its input what happens there.
class Window {
public:
    // In the middle of the screen, no larger than fits there, unless the player has chosen a place that still exists.
    // Throws std::runtime_error when there is no display.
    Window(const std::string& title, Vec2 size, const WindowPlace& place = {});
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    SDL_Window* GetHandle() const { return m_window; }
    WindowPlace GetPlace() const { return m_place; }
    void SetIcon(const Bitmap& picture);
    double GetDisplayRate() const;  // 0: unknown
    // Hands over all that happened since the last call.
    void ReadEvents(Application& application, Input& input);
    // A device shows its keyboard, and hands over letters, only when it is asked to.
    void SetTyping(bool typing, Input& input);
    bool IsKeyboardShown() const;  // on the screen, over the lower part of the game
    // Returns when something happened, or after a while.
    void WaitForEvent() const;

private:
    void Read(const SDL_Event& event, Application& application, Input& input);
    void ReadWindowEvent(const SDL_Event& event, Application& application, Input& input);
    Vec2 ToPixels(float x, float y) const;
    void NotePlace();
    void ToggleFullScreen();

    SDL_Window* m_window;
    WindowPlace m_place;
    Vec2 m_mouse;
    bool m_typing = false;
};

}  // namespace wendlow
