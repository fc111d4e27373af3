/*
 * Puts the game together and takes it apart. The constructor links the platform, the application
 * and the GameManager by events, loads the content and starts the application with BuildScene,
 * which makes the objects of the scene. From then on the handlers do the work: the platform is
 * pumped with each frame, changes of the display go to the device, and a login is noted once the
 * GameManager has started. The destructor saves the window's place.
 */
#include "app/Game.h"

#include <stdexcept>

#include "BuildPaths.h"
#include "core/input/InputManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "engine/audio/AudioLibrary.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/motion/AnimationData.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/views/ViewLibrary.h"
#include "progression/trophies/PlatformAchievementManager.h"
#include "social/profiles/ProfileManager.h"
#include "ui/navigation/KeyboardShortcuts.h"
#include "ui/shell/GameBackgroundPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

constexpr std::string_view WINDOW_PLACE = "WindowPlace";
constexpr int ICON_SIZE = 128;

const std::filesystem::path CONTENT = WENDLOW_SOURCE_DIR "/content";
const std::filesystem::path ASSETS = WENDLOW_BUILD_DIR "/assets";  // made of the content by the build

// The folders of a build may have been moved or deleted since.
const std::filesystem::path& Require(const std::filesystem::path& folder) {
    if (!std::filesystem::is_directory(folder))
        throw std::runtime_error("There is no folder " + folder.string() + ".");
    return folder;
}

}  // namespace

// Needs the platform first, since the window's place comes from its settings; the order of the
// members in the class sees to that. A missing folder throws here, before the application is made.
Game::Game(const Options& options)
    : m_platform({options.dataFolder, Require(options.contentFolder.empty() ? CONTENT : options.contentFolder),
                  options.clock != nullptr, Require(ASSETS)}),
      m_application({"Idle Wendlow", options.size, options.clock,
                     WindowPlace::Parse(m_platform.settings.GetText(WINDOW_PLACE, "")), options.hasScreenKeyboard}) {
    m_connections += m_application.frameEvent.Subscribe([this] { m_platform.Pump(); });
    m_connections += m_platform.device.quitEvent.Subscribe([this] { m_application.Quit(); });
    m_connections += Display::ChangedEvent().Subscribe([this] { NoteScreen(); });
    Display::SetInsets(options.notch);
    NoteScreen();
    LoadContent();
    Bitmap icon;
    // The icon is a sprite, so this has to wait for LoadContent.
    SpriteAtlas::Load(*SpriteAtlas::Get("AppIcon"), icon);
    m_application.SetIcon(Resize(icon, ICON_SIZE, ICON_SIZE));
    // An earlier Game leaves this true in its destructor.
    GameManager::quitting = false;
    m_connections += m_application.quitEvent.Subscribe([] { GameManager::quitting = true; });
    m_connections += m_application.lowMemoryEvent.Subscribe([] { GameManager::instance().OnLowMemoryEvent(); });
    m_connections += GameManager::startedEvent.Subscribe(&ReportLogin);
    // Memory that only loading needed goes back to the system.
    m_connections += ViewManager::onHideLoadingPanel.Subscribe([this] { m_application.FreeMemory(); });
    // Last, so that the handlers above hear what the start brings.
    m_application.Start(&BuildScene);
}

// A place without width isn't saved, so the earlier one stays. The flag is set before the members
// go, so whatever runs in their destructors can see it.
Game::~Game() {
    if (const WindowPlace place = m_application.GetWindowPlace(); place.width > 0)
        m_platform.settings.SetText(WINDOW_PLACE, place.ToString());
    GameManager::quitting = true;
}

bool Game::IsReady() const {
    return GameManager::IsReady();
}

// Once for the process: what is loaded stays. What the given folder lacks is taken from the one that ships.
void Game::LoadContent() const {
    // Falls back for each part on its own: a given folder with "views" but no "sounds" takes the
    // sounds from CONTENT.
    const auto find = [this](const char* part) {
        const std::filesystem::path given = m_platform.contentFolder / part;
        return std::filesystem::exists(given) ? given : Require(CONTENT / part);
    };
    // A later game with another folder keeps the first one's sounds and animations. If loading
    // throws, the static stays unset and the next game tries again.
    [[maybe_unused]] static const bool s_loaded = [&find] {
        Font::SetFolder(ASSETS / "fonts");
        SpriteAtlas::AddFolder(ASSETS / "sprites");
        AnimationData::AddFolder(find("animations"));
        AudioLibrary::AddFolder(find("sounds"));
        SortingLayers::Set({"UI - Gameboard", "UI - Screen", "UI - Dialog"});
        return true;
    }();
    if (!ViewLibrary::Has("ViewManager"))  // tests clear it
        ViewLibrary::AddFolder(find("views"));
}

void Game::BuildScene() {
    ViewLibrary::Create("AudioManager", nullptr);
    ViewLibrary::Create("Surroundings", nullptr);
    SceneObject* canvas = ViewLibrary::Create("ViewManager", nullptr);
    GameManager::instance().gameBackground = canvas->GetComponentInChildren<GameBackgroundPanel>();
    InputManager::instance();
    KeyboardShortcuts::instance();
}

void Game::ReportLogin() {
    PlatformAchievementManager::instance().UpdatePlatformAchievementStatus();
    ProfileManager::instance().SetProfileLastLoginTime(Now());
}

void Game::NoteScreen() {
    m_platform.device.SetScreen(Display::GetSize(), Display::GetSafeArea());
}

}  // namespace wendlow
