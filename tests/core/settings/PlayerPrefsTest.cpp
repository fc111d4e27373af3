#include <thread>

#include "core/settings/PlayerPrefsHelper.h"
#include "core/settings/PlayerPrefsManager.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {

using PlayerPrefsTest = PlatformFixture;

TEST_F(PlayerPrefsTest, FreshSettingsAndOddFlags) {
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    EXPECT_TRUE(settings.GetTouchFeedback());
    EXPECT_FALSE(settings.GetMuteMusic());
    PlayerPrefsHelper::SetInt("MuteMusic", 2);
    EXPECT_FALSE(settings.GetMuteMusic());
    settings.SetMuteMusic(true);
    EXPECT_EQ(PlayerPrefsHelper::GetInt("MuteMusic"), 1);
    PlayerPrefsHelper::DeleteAll();
    EXPECT_FALSE(settings.GetMuteMusic());
}

TEST_F(PlayerPrefsTest, AnotherThreadsLastWordIsWrittenInTheNextFrame) {
    PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    std::thread([&] {
        settings.SetCommonPropsOnMainThread("CommonProps", "first");
        settings.SetCommonPropsOnMainThread("CommonProps", "second");
    }).join();
    EXPECT_EQ(PlayerPrefsHelper::GetString("CommonProps"), "");
    Frames(1);
    EXPECT_EQ(PlayerPrefsHelper::GetString("CommonProps"), "second");
    settings.SetCommonPropsOnMainThread("CommonProps", "");
    Frames(1);
    EXPECT_EQ(PlayerPrefsHelper::GetString("CommonProps"), "second");
}

}  // namespace wendlow
