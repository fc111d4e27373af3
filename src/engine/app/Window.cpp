#include "engine/app/Window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <stdexcept>

#include "engine/app/Application.h"
#include "engine/input/Input.h"

namespace wendlow {

namespace {

constexpr int LONGEST_WAIT = 100;  // milliseconds

// SDL measures in the units of the desktop, which a dense display divides into several pixels.
Vec2 SizeOf(SDL_Window* window) {
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
}

Vec2 PixelsOf(SDL_Window* window) {
    int width = 0, height = 0;
    SDL_GetWindowSizeInPixels(window, &width, &height);
    return {static_cast<float>(std::max(width, 1)), static_cast<float>(std::max(height, 1))};
}

Key ToKey(const SDL_Keysym& key) {
    if ((key.mod & KMOD_CTRL) != 0)
        return key.sym == SDLK_a ? Key::SelectAll : Key::Other;
    switch (key.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        default:
            return Key::Other;
    }
}

// Without any, SDL would draw where nobody can see it.
bool IsDisplayKnown() {
    return SDL_getenv("DISPLAY") || SDL_getenv("WAYLAND_DISPLAY") || SDL_getenv("SDL_VIDEODRIVER");
}

void Paste(Input& input) {
    if (char* text = SDL_GetClipboardText()) {
        input.Type(text);
        SDL_free(text);
    }
}

}  // namespace

Window::Window(const std::string& title, Vec2 size) {
    if (!IsDisplayKnown())
        throw std::runtime_error("no display to open a window on");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("no display to open a window on: ") + SDL_GetError());
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen" && !SDL_getenv("SDL_VIDEODRIVER")) {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("the display does not answer");
    }
    m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, static_cast<int>(size.x),
                                static_cast<int>(size.y), SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!m_window) {
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("cannot open a window: " + reason);
    }
}

Window::~Window() {
    SDL_DestroyWindow(m_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

double Window::GetDisplayRate() const {
    SDL_DisplayMode mode;
    return SDL_GetWindowDisplayMode(m_window, &mode) == 0 ? mode.refresh_rate : 0;
}

void Window::WaitForEvent() const {
    SDL_WaitEventTimeout(nullptr, LONGEST_WAIT);
}

void Window::ReadEvents(Application& application, Input& input) {
    SDL_Event event;
    while (SDL_PollEvent(&event) != 0)
        Read(event, application, input);
}

void Window::Read(const SDL_Event& event, Application& application, Input& input) {
    switch (event.type) {
        case SDL_QUIT:
        case SDL_APP_TERMINATING:
            return application.Quit();
        case SDL_APP_LOWMEMORY:
            return application.lowMemoryEvent.Raise();
        case SDL_APP_WILLENTERBACKGROUND:
            return application.SetPaused(true);
        case SDL_APP_DIDENTERFOREGROUND:
            return application.SetPaused(false);
        case SDL_WINDOWEVENT:
            return ReadWindowEvent(event, application, input);
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                input.Press(ToPixels(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
            return;
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                input.Release(ToPixels(static_cast<float>(event.button.x), static_cast<float>(event.button.y)));
            return;
        case SDL_MOUSEMOTION:
            if (event.motion.which == SDL_TOUCH_MOUSEID)
                return;
            m_mouse = ToPixels(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
            return input.Move(m_mouse);
        case SDL_MOUSEWHEEL:
            return input.Scroll(m_mouse, {event.wheel.preciseX, event.wheel.preciseY});
        case SDL_FINGERDOWN:
            return input.Press(PixelsOf(m_window) * Vec2{event.tfinger.x, event.tfinger.y},
                               static_cast<int>(event.tfinger.fingerId));
        case SDL_FINGERUP:
            return input.Release(PixelsOf(m_window) * Vec2{event.tfinger.x, event.tfinger.y},
                                 static_cast<int>(event.tfinger.fingerId));
        case SDL_FINGERMOTION:
            return input.Move(PixelsOf(m_window) * Vec2{event.tfinger.x, event.tfinger.y},
                              static_cast<int>(event.tfinger.fingerId));
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & KMOD_CTRL) != 0)
                Paste(input);
            return input.PressKey(ToKey(event.key.keysym));
        case SDL_KEYUP:
            return input.ReleaseKey(ToKey(event.key.keysym));
        case SDL_TEXTINPUT:
            return input.Type(event.text.text);
    }
}

void Window::ReadWindowEvent(const SDL_Event& event, Application& application, Input& input) {
    switch (event.window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
            input.Cancel();
            return application.SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
            return application.SetPaused(false);
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            return application.Resize(PixelsOf(m_window));
    }
}

Vec2 Window::ToPixels(float x, float y) const {
    const Vec2 size = SizeOf(m_window), pixels = PixelsOf(m_window);
    return {x * pixels.x / size.x, y * pixels.y / size.y};
}

}  // namespace wendlow
