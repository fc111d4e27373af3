#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "engine/app/Application.h"
#include "platform/Platform.h"

namespace wendlow {

// The whole game with everything below it, from its start to its end. A process may run one after the other.
class Game {
public:
    struct Options {
        std::filesystem::path dataFolder;
        Vec2 size{540, 960};
        // Given: no window, and nothing outside the game opens. See Application::Options.
        std::shared_ptr<ManualTimeSource> clock;
        // In place of what ships with the game, but for the pictures.
        std::filesystem::path contentFolder = {};
        // What a phone's notch and bars cover, in pixels. A computer's screen has none.
        Border notch = {};
        bool hasScreenKeyboard = false;  // see Application::Options
    };
    explicit Game(const Options& options);
    ~Game();

    // Whether a player could play now.
    bool IsReady() const;
    Application& GetApplication() { return m_application; }

private:
    void LoadContent() const;
    static void BuildScene();
    static void ReportLogin();
    void NoteScreen();

    Platform m_platform;
    Application m_application;
    Connections m_connections;
};

}  // namespace wendlow
