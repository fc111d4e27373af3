#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/app/Window.h"
#include "engine/base/Event.h"
#include "engine/graphics/DrawList.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Stage.h"

namespace wendlow {

class AudioDevice;
class Renderer;

// The running program: the clock, the scene and what shows it, frame after frame, in a window or without one. Whoever
// starts it gives it the game as a function that builds the scene.
class Application {
public:
    struct Options {
        std::string title;
        Vec2 size{540, 960};  // of the picture, in pixels
        // Given: no window opens, and whoever made the clock moves it on and calls RunFrame. Null: the machine's time.
        std::shared_ptr<ManualTimeSource> clock;
        WindowPlace place;  // that of the last time; see GetWindowPlace
        bool hasScreenKeyboard =
            false;  // without a window: whether a keyboard covers the picture while a field is filled
    };
    // Throws std::runtime_error, with the reason, when no window can be opened.
    explicit Application(const Options& options);
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;
    static Application& Current();
    static bool Exists();  // there is none in a scene by itself

    // Builds the first scene at once; Scene::Load builds it anew.
    void Start(std::function<void()> buildScene);
    // Returns when the game has quit. Needs a window.
    void Run();
    void RunFrame(bool isShown = true);  // in the window, if there is one
    // False in one of those that pass between two pictures.
    bool IsFrameShown() const { return m_isFrameShown; }
    // Draws what a player sees now. Without a window no frame does so by itself.
    void DrawPicture();
    // The same as a PNG file.
    bool SaveScreenshot(const std::string& file);

    // Asks the game to end. Frames go on until nobody stays awake any more.
    void Quit();
    bool IsQuitting() const { return m_quitting; }
    // What the phone does when the player turns to something else, and here the minimised window.
    void SetPaused(bool paused);
    bool IsPaused() const { return m_paused; }
    void ReportLowMemory();
    // Gives back what was only needed for a while, such as large pictures of a loading screen.
    void FreeMemory();
    // While somebody holds the answer, frames go on though the game is paused or quits: keep it until a save is done. A
    // game that has quit is not waited for longer than QUIT_PATIENCE.
    std::shared_ptr<const void> StayAwake() { return m_awake; }
    // While somebody holds the answer, many frames pass between two pictures: for long chains of short steps, each of
    // which waits for the next frame.
    std::shared_ptr<const void> Hurry() { return m_hurry; }
    // Whether the next frame should run: neither paused nor quitting, or somebody stays awake.
    bool IsAwake() const;

    Event<> frameEvent;      // first in every frame, for the answers of services
    Event<bool> pauseEvent;  // true: paused, false: back again, also from a sleep that nobody announced
    Event<> quitEvent;       // once
    Event<> lowMemoryEvent;

    // A frame lasts at least this many refreshes of the display, and no less than its share of a second. 0: any rate.
    void SetFrameRate(int framesPerSecond, int refreshesPerFrame = 1);
    double GetDisplayRate() const;  // refreshes in a second; 60 when nobody knows
    void SetScreenSleepAllowed(bool allowed);
    void Resize(Vec2 pixels);
    WindowPlace GetWindowPlace() const;
    void SetIcon(const Bitmap& picture);

private:
    static constexpr double QUIT_PATIENCE = 10;   // real seconds
    static constexpr double LONGEST_FRAME = 10;   // seconds by the device's clock; then it slept
    static constexpr double HIDDEN_TIME = 0.025;  // real seconds between two pictures in a hurry
    static constexpr int BUSY_FRAMES = 16;        // of those between them; then somebody waits for an answer

    bool IsHurried() const { return m_hurry.use_count() > 1; }
    void RunHiddenFrames();
    void KeepPace();
    void NoticeSleep();
    void FollowTyping();

    Application* m_previous;
    Clock m_clock;
    std::unique_ptr<Window> m_window;
    std::unique_ptr<Renderer> m_renderer;
    std::unique_ptr<AudioDevice> m_audio;
    DrawList m_picture;
    Stage m_stage;
    Input m_input;
    Scene m_scene;
    std::shared_ptr<const void> m_awake;
    std::shared_ptr<const void> m_hurry;
    bool m_hasScreenKeyboard;
    bool m_paused = false;
    bool m_quitting = false;
    bool m_isFrameShown = true;
    double m_quitTime = 0;
    double m_lastFrameTime = m_clock.GetUtcTime();
    double m_frameLength = 0;
    double m_nextFrame = 0;
};

}  // namespace wendlow
