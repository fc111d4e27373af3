#include "platform/SettingsStore.h"

#include <gtest/gtest.h>

#include <fstream>

#include "platform/Dispatcher.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

TEST(SettingsStore, KeepsTypedValuesAndGivesTheDefaultForAnotherKind) {
    const TemporaryFolder folder;
    Dispatcher dispatcher;
    {
        SettingsStore settings(folder.path / "settings.db", dispatcher);
        settings.SetInt("MuteMusic", 1);
        settings.SetDouble("volume", 0.1);
        settings.SetText("Language",
                         "Fran\xc3\xa7"
                         "ais");
        settings.SetText("gone", "x");
        settings.Delete("gone");
        // Another game that starts while this one has the file open sees it all.
        const SettingsStore other(folder.path / "settings.db", dispatcher);
        EXPECT_EQ(other.GetInt("MuteMusic", 0), 1);
    }
    const SettingsStore settings(folder.path / "settings.db", dispatcher);
    EXPECT_EQ(settings.GetInt("MuteMusic", 0), 1);
    EXPECT_EQ(settings.GetDouble("volume", 0), 0.1);
    EXPECT_EQ(settings.GetText("Language", ""),
              "Fran\xc3\xa7"
              "ais");
    EXPECT_EQ(settings.GetInt("Language", 5), 5);
    EXPECT_FALSE(settings.Has("gone"));
}

TEST(SettingsStore, ADamagedFileIsSetAsideAndTheBackupTakesItsPlace) {
    const TemporaryFolder folder;
    const auto file = folder.path / "settings.db";
    {
        Dispatcher dispatcher;
        SettingsStore settings(file, dispatcher);
        settings.SetText("guid", "the-device");
    }
    std::filesystem::remove(folder.path / "settings.db-wal");
    std::ofstream(file, std::ios::binary) << std::string(8192, '?');
    Dispatcher dispatcher;
    const SettingsStore settings(file, dispatcher);
    EXPECT_EQ(settings.GetText("guid", ""), "the-device");
    EXPECT_EQ(std::filesystem::file_size(folder.path / "settings.db.damaged-1"), 8192u);
}

}  // namespace wendlow
