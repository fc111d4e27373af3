#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>

#include "BuildPaths.h"

namespace wendlow {
namespace {

const std::filesystem::path SAVED_SOURCES = WENDLOW_SOURCE_DIR "/src";

std::string ReadCode(const std::filesystem::path& file) {
    std::ifstream stream(SAVED_SOURCES / file);
    const std::string text(std::istreambuf_iterator<char>(stream), {});
    return std::regex_replace(text, std::regex("//[^\n]*"), "");
}

// Fails for each member of the header's classes that no description in it names.
void ExpectAllDescribed(const std::string& header) {
    static const std::regex DESCRIPTION(R"(WENDLOW_DESCRIBE\([^;]*?\)\))");
    static const std::regex MEMBER(
        R"(\n +(?!static|using|friend|return)([A-Za-z][\w:<>, ]*[\w>]) (\w+)( = [^;\n]*)?;)");
    const std::string code = ReadCode(header);
    std::string described;
    for (std::sregex_iterator match(code.begin(), code.end(), DESCRIPTION), end; match != end; ++match)
        described += match->str();
    int count = 0;
    for (std::sregex_iterator match(code.begin(), code.end(), MEMBER), end; match != end; ++match, ++count) {
        const std::string name = (*match)[2];
        const bool isKnown = name.starts_with("m_") || std::regex_search(described, std::regex("\\b" + name + "\\b"));
        EXPECT_TRUE(isKnown) << header << ": " << name << " is lost at every restart; WENDLOW_DESCRIBE doesn't name it";
    }
    EXPECT_GT(count, 0) << header;
}

// A member that isn't meant to be saved begins with m_.
TEST(SavedFieldsTest, EveryMemberOfAModelIsSaved) {
    const std::string state = "core/state/UserModel.h";
    ExpectAllDescribed(state);
    const std::string code = ReadCode(state);
    static const std::regex MODEL(R"re(#include "(.*Models?\.h)")re");
    for (std::sregex_iterator match(code.begin(), code.end(), MODEL), end; match != end; ++match)
        if (!(*match)[1].str().ends_with("/BaseModel.h"))
            ExpectAllDescribed((*match)[1]);
}

}  // namespace
}  // namespace wendlow
