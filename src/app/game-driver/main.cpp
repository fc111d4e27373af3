#include <cstdio>
#include <cstdlib>
#include <exception>
#include <iostream>
#include <string>

#include "app/GameDriver.h"

namespace {

using namespace wendlow;

constexpr const char* USAGE =
    "usage: game-driver [--data DIR] [--size WxH] [--clock UNIXSECONDS] [--content DIR]\n"
    "                   [--notch TOP,BOTTOM] [--screen-keyboard]\n"
    "Reads one command a line from standard input; \"help\" lists them.\n";

bool ReadArguments(int count, char** arguments, GameDriver::Options& options, std::string& dataFolder) {
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        if (name == "--screen-keyboard") {
            options.hasScreenKeyboard = true;
            continue;
        }
        if (++i == count)
            return false;
        if (name == "--data") {
            dataFolder = arguments[i];
        } else if (name == "--content") {
            options.contentFolder = arguments[i];
        } else if (name == "--size") {
            int width = 0, height = 0;
            char end = 0;
            if (std::sscanf(arguments[i], "%dx%d%c", &width, &height, &end) != 2 || width < 1 || height < 1 ||
                width > 8192 || height > 8192)
                return false;
            options.size = {static_cast<float>(width), static_cast<float>(height)};
        } else if (name == "--notch") {
            char end = 0;
            if (std::sscanf(arguments[i], "%f,%f%c", &options.notch.top, &options.notch.bottom, &end) != 2)
                return false;
        } else if (name == "--clock") {
            char* end = nullptr;
            options.utcSeconds = std::strtod(arguments[i], &end);
            if (end == arguments[i] || *end != 0)
                return false;
        } else {
            return false;
        }
    }
    return true;
}

void Print(const GameDriver::Answer& answer) {
    std::string text = (answer.ok ? answer.text.empty() ? "ok" : "ok " : "error: ") + answer.text;
    for (size_t i = text.find('\n'); i != text.npos; i = text.find('\n', i + 1))
        text.insert(i + 1, "  ");
    std::cout << text << std::endl;
}

}  // namespace

int main(int count, char** arguments) {
    GameDriver::Options options;
    std::string dataFolder;
    if (!ReadArguments(count, arguments, options, dataFolder)) {
        std::fputs(USAGE, stderr);
        return 2;
    }
    try {
        options.dataFolder = Device::FindDataFolder(dataFolder);
        GameDriver driver(options);
        bool failed = false;
        for (std::string line; std::getline(std::cin, line);) {
            if (line.find_first_not_of(" \t\r") == line.npos)
                continue;
            const GameDriver::Answer answer = driver.Execute(line);
            failed |= !answer.ok;
            Print(answer);
        }
        return failed ? 1 : 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "game-driver: %s\n", problem.what());
        return 1;
    }
}
