#include <cstdio>
#include <exception>
#include <string_view>

#include "app/Game.h"

int main(int count, char** arguments) {
    using namespace wendlow;
    std::string_view dataFolder;
    for (int i = 1; i < count; ++i) {
        if (std::string_view(arguments[i]) != "--data" || i + 1 == count) {
            std::fprintf(stderr, "usage: game [--data DIR]\n");
            return 2;
        }
        dataFolder = arguments[++i];
    }
    try {
        Game game({Device::FindDataFolder(dataFolder)});
        game.GetApplication().Run();
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "game: %s\n", problem.what());
        return 1;
    }
}
