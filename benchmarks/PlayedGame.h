#pragma once

#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <string>

#include "app/GameDriver.h"

namespace wendlow {

// Of this thread, whatever else the machine does.
inline double GetWorkMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// What the process takes of the machine's memory.
inline double GetMegabytes() {
    std::ifstream pages("/proc/self/statm");
    double all = 0, resident = 0;
    pages >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

// Empty, below the machine's temporary folder.
inline std::filesystem::path MakeBenchFolder(const char* name) {
    const auto folder = std::filesystem::temp_directory_path() / "wendlow-bench" / name;
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    return folder;
}

// The whole game, with a player who starts anew and needs no lessons.
class PlayedGame {
public:
    // `content`: where it isn't what ships.
    explicit PlayedGame(const std::filesystem::path& content = {})
        : m_driver({.dataFolder = MakeBenchFolder("player"), .contentFolder = content}) {
        Do("ready");
        Do("skip-tutorials");
    }

    // A command of the game driver.
    void Do(const std::string& command) {
        if (const GameDriver::Answer answer = m_driver.Execute(command); !answer.ok)
            throw std::runtime_error(command + ": " + answer.text);
    }
    // Gives the milliseconds of its work.
    double RunFrame(double seconds = 1.0 / 60) {
        m_driver.GetClock().Advance(seconds);
        const double start = GetWorkMilliseconds();
        m_driver.GetGame().GetApplication().RunFrame();
        return GetWorkMilliseconds() - start;
    }
    // Gives those of the slowest.
    double RunFrames(int count) {
        double slowest = 0;
        for (int i = 0; i < count; ++i)
            slowest = std::max(slowest, RunFrame());
        return slowest;
    }
    void Draw() { m_driver.GetGame().GetApplication().DrawPicture(); }

private:
    GameDriver m_driver;
};

}  // namespace wendlow
