#include "core/device/PlatformBindings.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_REGISTER(BuildPlatform)

namespace {
constexpr const char* BUNDLE_IDENTIFIER = "com.wendlow.idle";
constexpr const char* BUNDLE_VERSION = "1.0.0";
}  // namespace

BuildPlatform PlatformUtil::GetBuildPlatform() {
    const std::string& platform = Platform::Current().device.GetPlatform();
    if (platform != "Linux")
        Log::Error("Platform " + platform + " is not supported.");
    return BuildPlatform::Standalones;
}

std::string PlatformBindings::GetBundleIdentifier() {
    return BUNDLE_IDENTIFIER;
}

std::string PlatformBindings::GetBundleVersion() {
    return BUNDLE_VERSION;
}

// There is no achievement service on this machine.
void PlatformBindings::UnlockGameCenterAchievement(std::string_view achievementId) {
    Log::Info("Achievement unlocked: " + std::string(achievementId));
}

bool PlatformBindings::HasStorageAvailableForBytes(int64_t bytes) {
    return bytes < Platform::Current().device.GetFreeBytes();
}

}  // namespace wendlow
