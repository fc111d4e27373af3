#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "BuildPaths.h"

namespace wendlow {
namespace {

using Names = std::set<std::string>;

const std::filesystem::path SOURCES = WENDLOW_SOURCE_DIR "/src";

// "file: header" for every header that a room includes from outside of the rooms given.
Names FindIncludes(const char* room, const Names& allowedRooms) {
    static const std::regex INCLUDE(R"re(^#include "([^/"]+)/([^"]+)")re");
    Names found;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCES / room)) {
        if (!entry.is_regular_file())
            continue;
        std::ifstream file(entry.path());
        std::smatch match;
        for (std::string line; std::getline(file, line);)
            if (std::regex_search(line, match, INCLUDE) && !allowedRooms.contains(match[1]))
                found.insert(entry.path().filename().string() + ": " + match[1].str() + "/" + match[2].str());
    }
    return found;
}

TEST(LayersTest, EngineAndPlatformKnowNoGame) {
    EXPECT_EQ(FindIncludes("engine", {"engine"}), Names());
    EXPECT_EQ(FindIncludes("platform", {"engine", "platform"}), Names());
}

// What is saved with the player is known by its models. The list should only grow shorter: events are the way for a
// feature to hear of the session.
TEST(LayersTest, CoreKnowsFeaturesByTheirModels) {
    const std::regex known(": (.*Models?|progression/prerequisites/IPrerequisite)\\.h$");
    for (const std::string& include : FindIncludes("core", {"core", "engine", "platform", "backend", "content", "ui"}))
        EXPECT_TRUE(std::regex_search(include, known)) << include;
}

}  // namespace
}  // namespace wendlow
