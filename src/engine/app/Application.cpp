#include "engine/app/Application.h"

#include <SDL2/SDL.h>
#include <malloc.h>

#include <algorithm>

#include "engine/audio/AudioDevice.h"
#include "engine/graphics/Renderer.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Display.h"
#include "engine/ui/InputField.h"

namespace wendlow {

namespace {
Application* s_current = nullptr;
}

Application::Application(const Options& options)
    : m_previous(std::exchange(s_current, this)),
      m_clock(options.clock ? Clock(options.clock) : Clock()),
      m_awake(std::make_shared<int>()),
      m_hurry(std::make_shared<int>()),
      m_hasScreenKeyboard(options.hasScreenKeyboard) {
    // Pictures take memory of their own, which goes back to the system when they do.
    mallopt(M_MMAP_THRESHOLD, 128 << 10);
    if (options.clock) {
        m_renderer = Renderer::CreateSoftware(static_cast<int>(options.size.x), static_cast<int>(options.size.y));
    } else {
        m_window = std::make_unique<Window>(options.title, options.size, options.place);
        m_renderer = Renderer::CreateForWindow(m_window->GetHandle());
        m_audio = std::make_unique<AudioDevice>();
    }
    Display::SetWindow(m_renderer->Size());
    SetFrameRate(0);
}

Application::~Application() {
    s_current = m_previous;
}

bool Application::Exists() {
    return s_current != nullptr;
}

Application& Application::Current() {
    return *s_current;
}

void Application::Start(std::function<void()> buildScene) {
    m_scene.SetBuilder(std::move(buildScene));
    m_scene.Load();
    m_scene.EndFrame();
}

void Application::Run() {
    for (;;) {
        if (IsAwake()) {
            RunHiddenFrames();
            RunFrame();
            KeepPace();
        } else if (m_quitting) {
            return;
        } else {
            m_window->WaitForEvent();
            m_window->ReadEvents(*this, m_input);
        }
    }
}

void Application::RunHiddenFrames() {
    const double end = m_clock.GetRealTimeNow() + HIDDEN_TIME;
    for (int i = 0; IsHurried() && m_clock.GetRealTimeNow() < end; ++i) {
        RunFrame(false);
        if (i > BUSY_FRAMES)
            SDL_Delay(1);
    }
}

void Application::RunFrame(bool isShown) {
    m_isFrameShown = isShown;
    m_clock.BeginFrame();
    NoticeSleep();
    frameEvent.Raise();
    if (m_window)
        m_window->ReadEvents(*this, m_input);
    FollowTyping();
    Tween::UpdateAll();
    m_scene.Update();
    m_stage.Draw(m_picture);
    if (m_window && isShown)
        m_renderer->Draw(m_picture);
    m_scene.EndFrame();
    m_input.BeginFrame();  // the next one's, which takes what is pressed from now on
}

// Nobody tells that the computer slept with the game open, but it is like coming back.
void Application::NoticeSleep() {
    const double now = m_clock.GetUtcTime();
    const bool slept = !m_paused && now - m_lastFrameTime > LONGEST_FRAME;
    m_lastFrameTime = now;
    if (slept)
        pauseEvent.Raise(false);
}

void Application::FollowTyping() {
    const bool typing = InputField::IsAnyFocused();
    if (m_window)
        m_window->SetTyping(typing, m_input);
    Display::SetKeyboardShown(m_window ? m_window->IsKeyboardShown() : m_hasScreenKeyboard && typing);
}

void Application::DrawPicture() {
    m_stage.Draw(m_picture);
    m_renderer->Draw(m_picture);
}

bool Application::SaveScreenshot(const std::string& file) {
    DrawPicture();
    return m_renderer->SaveScreenshot(file);
}

void Application::Resize(Vec2 pixels) {
    m_renderer->Resize(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    Display::SetWindow(m_renderer->Size());
}

WindowPlace Application::GetWindowPlace() const {
    return m_window ? m_window->GetPlace() : WindowPlace();
}

void Application::SetIcon(const Bitmap& picture) {
    if (m_window)
        m_window->SetIcon(picture);
}

void Application::Quit() {
    if (m_quitting)
        return;
    m_quitting = true;
    m_quitTime = m_clock.GetRealTimeNow();
    quitEvent.Raise();
}

void Application::SetPaused(bool paused) {
    if (paused == m_paused)
        return;
    m_paused = paused;
    m_lastFrameTime = m_clock.GetUtcTime();
    if (m_audio)
        m_audio->SetPaused(paused);
    pauseEvent.Raise(paused);
}

void Application::FreeMemory() {
    m_renderer->FreeCopies();
    malloc_trim(0);
}

void Application::ReportLowMemory() {
    FreeMemory();
    lowMemoryEvent.Raise();
}

bool Application::IsAwake() const {
    const bool held = m_awake.use_count() > 1;
    if (m_quitting)
        return held && m_clock.GetRealTimeNow() < m_quitTime + QUIT_PATIENCE;
    return held || !m_paused;
}

void Application::SetFrameRate(int framesPerSecond, int refreshesPerFrame) {
    m_frameLength = refreshesPerFrame / GetDisplayRate();
    if (framesPerSecond > 0)
        m_frameLength = std::max(m_frameLength, 1.0 / framesPerSecond);
}

double Application::GetDisplayRate() const {
    const double rate = m_window ? m_window->GetDisplayRate() : 0;
    return rate > 0 ? rate : 60;
}

// The renderer already waits for the display. This holds back slower rates, and displays that nobody waits for.
void Application::KeepPace() {
    const double slack = 0.5 / GetDisplayRate();
    const double now = m_clock.GetRealTimeNow();
    const bool isAwaited = IsHurried() || !m_renderer->IsWhole();
    m_nextFrame = std::max(m_nextFrame + (isAwaited ? 1 / GetDisplayRate() : m_frameLength), now);
    if (m_nextFrame - slack > now)
        SDL_Delay(static_cast<uint32_t>((m_nextFrame - slack - now) * 1000));
}

void Application::SetScreenSleepAllowed(bool allowed) {
    if (!m_window)
        return;
    if (allowed)
        SDL_EnableScreenSaver();
    else
        SDL_DisableScreenSaver();
}

}  // namespace wendlow
