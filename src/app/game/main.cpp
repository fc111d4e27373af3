#include <SDL_messagebox.h>

#include <cstdio>
#include <exception>
#include <fstream>
#include <iterator>
#include <string_view>
#include <vector>

#include "BuildPaths.h"
#include "app/Game.h"
#include "content/assets/TableReader.h"

namespace {

using namespace wendlow;

constexpr uintmax_t ROOM_TO_START = 1 << 20;  // bytes

// Texts from before the game runs, in the language of the device.
std::string FindText(std::string_view key) {
    std::ifstream file(WENDLOW_SOURCE_DIR "/content/texts/DefaultStrings.csv");
    const std::string table(std::istreambuf_iterator<char>(file), {});
    TableReader reader(table);
    const size_t column = Device::FindLanguage().starts_with("de") ? 2 : 1;
    for (std::vector<std::string> row; reader.ReadRow(row);)
        if (row.size() > column && row.front() == key)
            return row[column];
    return "The game can't start.";  // the texts are gone, too
}

// On the console and in a window of its own, because who clicked an icon sees no console.
void Tell(const std::exception& problem, const std::filesystem::path& dataFolder) {
    std::fprintf(stderr, "game: %s\n", problem.what());
    const bool isOpenAlready = dynamic_cast<const FolderInUse*>(&problem) != nullptr;
    std::error_code unknown;  // then there seems to be room without end
    const bool isDiskFull = std::filesystem::space(dataFolder, unknown).available < ROOM_TO_START;
    const std::string message = isOpenAlready ? FindText("StartProblem_AlreadyOpen")
                                : isDiskFull  ? FindText("StartProblem_StorageFull")
                                              : FindText("StartProblem") + "\n\n" + problem.what();
    SDL_ShowSimpleMessageBox(isOpenAlready ? SDL_MESSAGEBOX_INFORMATION : SDL_MESSAGEBOX_ERROR, "Idle Wendlow",
                             message.c_str(), nullptr);
}

}  // namespace

int main(int count, char** arguments) {
    std::string_view givenFolder;
    for (int i = 1; i < count; ++i) {
        if (std::string_view(arguments[i]) != "--data" || i + 1 == count) {
            std::fprintf(stderr, "usage: game [--data DIR]\n");
            return 2;
        }
        givenFolder = arguments[++i];
    }
    const std::filesystem::path dataFolder = Device::FindDataFolder(givenFolder);
    try {
        Game game({dataFolder});
        game.GetApplication().Run();
    } catch (const std::exception& problem) {
        Tell(problem, dataFolder);
        return 1;
    }
}
