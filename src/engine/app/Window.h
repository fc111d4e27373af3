#pragma once

#include <string>

#include "engine/base/Vector.h"

struct SDL_Window;
union SDL_Event;

namespace wendlow {

class Application;
class Input;

// The window on the player's desktop: tells the application and its input what happens there.
class Window {
public:
    // Throws std::runtime_error when there is no display.
    Window(const std::string& title, Vec2 size);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    SDL_Window* GetHandle() const { return m_window; }
    double GetDisplayRate() const;  // 0: unknown
    // Hands over all that happened since the last call.
    void ReadEvents(Application& application, Input& input);
    // Returns when something happened, or after a while.
    void WaitForEvent() const;

private:
    void Read(const SDL_Event& event, Application& application, Input& input);
    void ReadWindowEvent(const SDL_Event& event, Application& application, Input& input);
    Vec2 ToPixels(float x, float y) const;

    SDL_Window* m_window;
    Vec2 m_mouse;
};

}  // namespace wendlow
