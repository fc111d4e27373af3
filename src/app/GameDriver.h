#pragma once

#include <deque>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/Game.h"

namespace wendlow {

// Plays the real game by commands, without a display and as fast as the machine can. Its clock moves a sixtieth of a
// second with every frame.
class GameDriver {
public:
    struct Options {
        std::filesystem::path dataFolder;
        Vec2 size{540, 960};
        double utcSeconds = 1'800'000'000;
        std::filesystem::path contentFolder = {};  // see Game::Options
        Border notch = {};
        bool hasScreenKeyboard = false;
    };
    struct Answer {
        bool ok = true;
        std::string text;
    };

    explicit GameDriver(const Options& options);
    ~GameDriver();

    // One line as the program game-driver reads it; "help" lists the commands.
    Answer Execute(std::string_view line);
    Game& GetGame() { return *m_game; }
    ManualTimeSource& GetClock() { return *m_clock; }

private:
    // The words after the command. A text that goes on to the end of the line is `rest`.
    struct Arguments {
        std::vector<std::string_view> words;
        std::string_view rest;

        double Number(size_t index) const;
        double Seconds(size_t index, double usual) const;
        std::string_view Text() const;
    };
    struct Command {
        std::string_view name;
        std::string_view usage;
        std::string (GameDriver::*run)(const Arguments&);
    };
    static const Command COMMANDS[];

    std::string Ready(const Arguments& arguments);
    std::string Run(const Arguments& arguments);
    std::string Tap(const Arguments& arguments);
    std::string Drag(const Arguments& arguments);
    std::string Type(const Arguments& arguments);
    std::string Back(const Arguments& arguments);
    std::string Shot(const Arguments& arguments);
    std::string Texts(const Arguments& arguments);
    std::string Tree(const Arguments& arguments);
    std::string Value(const Arguments& arguments);
    std::string Away(const Arguments& arguments);
    std::string Sleep(const Arguments& arguments);
    std::string Restart(const Arguments& arguments);
    std::string SkipTutorials(const Arguments& arguments);  // for players who know the game
    std::string ReadLog(const Arguments& arguments);
    std::string Help(const Arguments& arguments);

    void Start();
    void Frame();
    void Frames(double seconds);
    void TapAt(Vec2 window);
    Vec2 FindTarget(std::string_view path);

    static constexpr size_t LONGEST_LOG = 1000;

    Options m_options;
    std::shared_ptr<ManualTimeSource> m_clock;
    std::deque<std::string> m_log;  // warnings and errors that nobody has asked for yet
    Connection m_logConnection;
    std::unique_ptr<Game> m_game;
};

}  // namespace wendlow
