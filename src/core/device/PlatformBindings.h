#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/reflection/Describe.h"

namespace wendlow {

// Names folders and blocks of the content for each kind of build.
enum class BuildPlatform { None, Standalones, IOS, Android, WP8, WebGL };
WENDLOW_DESCRIBE_ENUM(BuildPlatform, None, Standalones, IOS, Android, WP8, WebGL)

class PlatformUtil {
public:
    // The game is laid out and played as on a phone, wherever it runs.
    static constexpr bool isMobile = true;
    static constexpr bool isWeb = false;
    static constexpr bool isEditor = false;

    static BuildPlatform GetBuildPlatform();
};

// What the game asks of the application that hosts it.
class PlatformBindings {
public:
    static std::string GetBundleIdentifier();
    static std::string GetBundleVersion();
    static void UnlockGameCenterAchievement(std::string_view achievementId);
    static bool HasStorageAvailableForBytes(int64_t bytes);
};

}  // namespace wendlow
