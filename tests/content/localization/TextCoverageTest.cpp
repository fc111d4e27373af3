#include <filesystem>
#include <fstream>

#include "BuildPaths.h"
#include "content/assets/TableReader.h"
#include "core/session/SessionManager.h"
#include "core/startup/ManagerSteps.h"
#include "core/utilities/JsonUtil.h"
#include "gtest/gtest.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "rewards/BaseReward.h"

namespace wendlow {
namespace {

namespace fs = std::filesystem;

const fs::path ROOT = WENDLOW_SOURCE_DIR;

// Every text of the game: key, then the text in each language.
class TextCoverageTest : public testing::Test {
protected:
    TextCoverageTest() {
        for (const auto& file : fs::directory_iterator(ROOT / "content/texts/Localization")) {
            const std::string table = Read(file);
            TableReader reader(table);
            std::vector<std::string> row;
            reader.ReadRow(row);
            EXPECT_EQ(row, (std::vector<std::string>{"Key", "English", "German"})) << file;
            while (reader.ReadRow(row)) {
                EXPECT_EQ(row.size(), 3u) << row.front();
                row.resize(3);
                EXPECT_TRUE(texts.emplace(row[0], std::pair(row[1], row[2])).second) << row[0] << " is there twice";
            }
        }
    }

    static std::string Read(const fs::path& file) {
        std::ifstream stream(file, std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(stream), {});
    }
    // Calls `action` with the quoted text that follows `marker`, and the one behind its comma if there is one, for
    // every place in the files below a folder that end like this.
    template <class Action>
    static void Each(const char* folder, std::string_view ending, std::string_view marker, const Action& action) {
        for (const auto& file : fs::recursive_directory_iterator(ROOT / folder)) {
            if (!file.path().string().ends_with(ending))
                continue;
            const std::string text = Read(file);
            for (size_t place = text.find(marker); place != std::string::npos; place = text.find(marker, place)) {
                place += marker.size();
                const auto first = ReadQuoted(text, place);
                if (first)
                    action(*first, ReadQuoted(text, place).value_or(""));
            }
        }
    }
    static std::optional<std::string> ReadQuoted(const std::string& text, size_t& place) {
        const size_t start = text.find_first_not_of(" \n", place);
        if (start == std::string::npos || text[start] != '"')
            return std::nullopt;
        const size_t end = text.find('"', start + 1);
        place = text[end + 1] == ',' ? end + 2 : end + 1;
        return text.substr(start + 1, end - start - 1);
    }
    void Want(const std::string& key) {
        if (!texts.contains(key))
            missing.insert(key);
    }

    std::map<std::string, std::pair<std::string, std::string>> texts;
    std::set<std::string> missing;
};

// What code, views and configuration can ask for.
TEST_F(TextCoverageTest, EveryKeyHasItsText) {
    Each("src", ".cpp", ".GetText(", [&](const auto& key, auto) { Want(key); });
    Each("src", ".cpp", "GetPrefixedText(", [&](const auto& prefix, const auto& key) {
        if (!key.empty())
            Want(prefix + key);
    });
    Each("src", ".cpp", "DisplayAlertDialog(", [&](const auto& key, auto) {
        Want("AlertTitle_" + key);
        Want("AlertMessage_" + key);
    });
    Each("content/views", ".xml", "localizationKey=", [&](const auto& key, auto) {
        if (!key.empty() && key.front() != '{')  // those of a view's parameter
            Want(key);
    });

    for (const ManagerActions& steps :
         {ManagerSteps::StartContent(), ManagerSteps::StartDevice(), ManagerSteps::StartGame(),
          ManagerSteps::HideViews(true), ManagerSteps::ResetSession(), ManagerSteps::ResetContent(),
          ManagerSteps::SoftRestart(), ManagerSteps::SwitchMode()})
        for (const ManagerAction& step : steps)
            Want("LoadingMessage_" + std::string(EnumName(step.methodName)) + "_" +
                 std::string(step.managerType->GetName()));

    for (const Enumerator& context : Type::Of<LoadContext>().GetEnumerators())
        Want("LoadingMessage_LoadData_" + std::string(context.name));

    for (const Type* type : Type::GetAll())
        if (type->CanCreate() && type->IsKindOf<BaseReward>() && !type->GetName().starts_with("Base"))
            Want("RewardDescription_" + std::string(type->GetName()));

    const auto wantNames = [&](const char* file, std::initializer_list<const char*> prefixes) {
        Each("content/config", file, "{\"name\":", [&](const auto& name, auto) {
            for (const char* prefix : prefixes)
                Want(prefix + name);
        });
    };
    wantNames("ResourcesConfig.json", {"ResourceName_", "ResourceIcon_", "ResourceDescription_"});
    wantNames("InvestmentsConfig.json", {"InvestmentName_"});
    wantNames("AbilitiesConfig.json", {"AbilityName_"});
    Each("content/config/workers", ".json", "{\"name\":", [&](const auto& name, auto) {
        Want("WorkerName_" + name);
        Want("WorkerDescription_" + name);
    });

    for (const auto& file : fs::directory_iterator(ROOT / "content/config/trophies")) {
        const auto trophies = JsonUtil::DeserializeObject<TrophyConfigList>(Read(file));
        ASSERT_TRUE(trophies) << file;
        for (const auto& trophy : *trophies)
            if (const auto* quest = dynamic_cast<const BaseQuestTrophyConfig*>(trophy.get()))
                Want(quest->GetInstructionsLocalizationLKey());
    }

    std::string list;
    for (const std::string& key : missing)
        list += "\n" + key;
    EXPECT_TRUE(missing.empty()) << missing.size() << " texts are missing:" << list;
}

TEST_F(TextCoverageTest, EveryLanguageIsCompleteAndTakesTheSameValues) {
    const auto values = [](const std::string& text) {
        std::multiset<std::string> found;
        for (const auto& [start, end] : {std::pair("{{", "}}"), {"[[", "]]"}, {"<sprite", ">"}})
            for (size_t place = text.find(start); place != std::string::npos; place = text.find(start, place + 1))
                found.insert(text.substr(place, text.find(end, place) - place));
        return found;
    };
    for (const auto& [key, text] : texts) {
        EXPECT_FALSE(text.first.empty() || text.second.empty()) << key;
        EXPECT_EQ(values(text.first), values(text.second)) << key;
    }
}

}  // namespace
}  // namespace wendlow
