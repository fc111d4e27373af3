#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <iterator>
#include <random>

#include "BuildPaths.h"
#include "app/GameDriver.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/utilities/PackedText.h"
#include "platform/Database.h"
#include "progression/trophies/TrophyManager.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/ContentCopy.h"

namespace wendlow {
namespace {

namespace fs = std::filesystem;

constexpr const char* SAVED_STATE = "SELECT value FROM userData WHERE key = 'user_v2'";

std::string ReadFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

// Starts the game on a village whose files were damaged in a random way, each time on a fresh copy of them.
// WENDLOW_DAMAGE_TRIES sets how often, WENDLOW_DAMAGE_SEED where to begin: a failure names the seed that repeats it.
class DamageTest : public testing::Test {
protected:
    static int FromEnvironment(const char* name, int usual) {
        const char* value = std::getenv(name);
        return value ? std::atoi(value) : usual;
    }

    DamageTest() {
        // The second start backs up what the first one saved.
        for (int start = 0; start < 2; ++start) {
            GameDriver driver({village.path});
            driver.Execute("ready");
            UserManager::instance().SetCounter("mark", 7, GameMode::Default);
            driver.Execute("restart");
            driver.Execute("ready");
            driver.Execute("run 1");
        }
    }

    // `damage` gets the folder of the copy and a source of chance.
    template <class Damage>
    void PlayDamaged(const Damage& damage, int usualTries = 40) {
        const int first = FromEnvironment("WENDLOW_DAMAGE_SEED", 0);
        for (int seed = first; seed < first + FromEnvironment("WENDLOW_DAMAGE_TRIES", usualTries); ++seed) {
            TemporaryFolder copy;
            fs::copy(village.path, copy.path, fs::copy_options::recursive);
            std::mt19937 random(static_cast<unsigned>(seed));
            damage(copy.path, random);
            GameDriver driver({copy.path});
            const GameDriver::Answer ready = driver.Execute("ready 20");
            ASSERT_TRUE(ready.ok) << "locked out, seed " << seed << ": " << driver.Execute("texts").text;
            ASSERT_EQ(UserManager::instance().GetCounter("mark", GameMode::Default), 7)
                << "village lost, seed " << seed;
        }
    }

    static void SpoilBytes(std::string& bytes, std::mt19937& random) {
        constexpr size_t PAGE = 4096;
        const auto place = [&] { return random() % std::max<size_t>(bytes.size(), 1); };
        switch (random() % 6) {
            case 0:
                bytes.resize(place());
                break;
            case 1: {
                const size_t page = place() / PAGE * PAGE;
                std::fill_n(bytes.begin() + static_cast<ptrdiff_t>(page), std::min(PAGE, bytes.size() - page), '\0');
                break;
            }
            default:
                for (size_t count = 1 + random() % 8; count > 0 && !bytes.empty(); --count)
                    bytes[place()] = static_cast<char>(random());
        }
    }
    static void SpoilFile(const fs::path& file, std::mt19937& random) {
        std::string bytes = ReadFile(file);
        SpoilBytes(bytes, random);
        std::ofstream(file, std::ios::binary) << bytes;
    }

    TemporaryFolder village;
};

TEST_F(DamageTest, ADamagedBackendFileCostsNoVillage) {
    PlayDamaged([](const fs::path& folder, std::mt19937& random) { SpoilFile(folder / "backend.db", random); });
}

TEST_F(DamageTest, DamagedSettingsCostNoVillage) {
    PlayDamaged([](const fs::path& folder, std::mt19937& random) { SpoilFile(folder / "settings.db", random); });
}

TEST_F(DamageTest, TwoDevicesGoOnWithOneVillageAfterDamage) {
    const TemporaryFolder other;
    fs::copy(village.path / "settings.db", other.path);
    fs::create_symlink(village.path / "backend.db", other.path / "backend.db");
    std::ofstream(village.path / "backend.db") << "no database";
    const auto play = [](const TemporaryFolder& device, int mark) {
        GameDriver driver({device.path});
        ASSERT_TRUE(driver.Execute("ready").ok);
        EXPECT_EQ(UserManager::instance().GetCounter("mark", GameMode::Default), mark);
        UserManager::instance().SetCounter("mark", mark + 1, GameMode::Default);
        driver.Execute("restart");
    };
    play(other, 7);
    play(village, 8);
    play(other, 9);
}

// Here the file is sound, but what it holds is not: the packed text, or one value within the state.
TEST_F(DamageTest, ADamagedStateCostsNoVillage) {
    PlayDamaged([](const fs::path& folder, std::mt19937& random) {
        Database database(folder / "backend.db", {});
        std::string packed;
        {
            auto query = database.Select(SAVED_STATE);
            ASSERT_TRUE(query.Next());
            packed = query.Text(0);
        }
        if (random() % 2) {
            SpoilBytes(packed, random);
        } else {
            constexpr const char* ODD_VALUES[] = {"{}",     "[]",   "\"x\"",
                                                  "-1e300", "true", "{\"$type\":\"Lost, Wendlow\"}"};
            std::string state = PackedText::Unpack(packed);
            const size_t mark = state.find("\"mark\":7");
            size_t colon = state.find(':', random() % state.size());
            if (colon == std::string::npos || (colon >= mark && colon < mark + 9))
                colon = state.find(':');
            const size_t end = state.find_first_of(",{}[]", colon);
            if (state[end] == ',' || state[end] == '}')
                state.replace(colon + 1, end - colon - 1, ODD_VALUES[random() % std::size(ODD_VALUES)]);
            packed = PackedText::Pack(state);
        }
        database.Run("UPDATE userData SET value = ? WHERE key = 'user_v2'", packed);
    });
}

// As after an update that was cut off. Then the game is installed again.
TEST_F(DamageTest, ADamagedFileOfTheGameCostsNoProgress) {
    const fs::path shipped = WENDLOW_SOURCE_DIR "/content";
    std::vector<fs::path> files;
    for (const char* part : {"config", "microevents", "data", "texts", "backend"})
        for (const auto& file : fs::recursive_directory_iterator(shipped / part))
            if (file.is_regular_file() && file.path().stem() != "environment")  // without it nobody can play
                files.push_back(fs::relative(file.path(), shipped));
    std::ranges::sort(files);
    const auto play = [](const fs::path& folder, const fs::path& content, int achieved) {
        GameDriver driver({folder, {540, 960}, 1'800'000'000, content});
        EXPECT_TRUE(driver.Execute("ready 20").ok);
        BaseTrophyModel* trophy = TrophyManager::instance().GetTrophy("WellRun", TrophyType::TROPHY, true);
        EXPECT_EQ(trophy->achievedTier, achieved);
        trophy->achievedTier = 1;
        driver.Execute("restart");
    };
    play(village.path, shipped, 0);
    PlayDamaged(
        [&](const fs::path& folder, std::mt19937& random) {
            const TemporaryFolder content;
            CopyContent(content.path);
            const fs::path file = files[random() % files.size()];
            SCOPED_TRACE(file);
            fs::resize_file(content.path / file, random() % fs::file_size(content.path / file));
            play(folder, content.path, 1);
            play(folder, shipped, 1);
        },
        10);
}

}  // namespace
}  // namespace wendlow
