#include "core/device/SystemInfoHelper.h"

#include "core/configuration/ConfigManager.h"
#include "core/device/PlatformBindings.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_REGISTER(DeviceScreenConfig)

namespace {

bool HasBuffer(std::string_view end, bool (DeviceScreenConfig::*supports)(const std::string&) const) {
    const std::string& model = Platform::Current().device.GetModel();
    bool has = true;
    if (const auto* config = ConfigManager::instance().GetConfig<DeviceScreenConfig>("config", {}, true)) {
        has = (config->*supports)(model);
        Log::Info(model + " has " + std::string(end) + " buffer : " + (has ? "True" : "False"));
    }
    return has || model.starts_with("iPhone");
}

float ToCanvas(float pixels, float canvasHeight) {
    const float screenHeight = Platform::Current().device.GetScreenSize().y;
    return canvasHeight > 0 && screenHeight > 0 ? pixels * canvasHeight / screenHeight : pixels;
}

}  // namespace

const std::string& SystemInfoHelper::bundleIdentifier() {
    static const std::string identifier = PlatformBindings::GetBundleIdentifier();
    return identifier;
}

const std::string& SystemInfoHelper::bundleVersion() {
    static const std::string version = PlatformBindings::GetBundleVersion();
    return version;
}

const std::string& SystemInfoHelper::platform() {
    return Platform::Current().device.GetPlatform();
}

bool SystemInfoHelper::CanShowScreenTopBuffer() {
    return HasBuffer("top", &DeviceScreenConfig::SupportTopBuffer);
}

bool SystemInfoHelper::CanShowScreenFooterBuffer() {
    return HasBuffer("bottom", &DeviceScreenConfig::SupportFooterBuffer);
}

float SystemInfoHelper::GetTopBuffer(float canvasHeight) {
    const Device& device = Platform::Current().device;
    return ToCanvas(device.GetScreenSize().y - device.GetSafeArea().Top(), canvasHeight);
}

float SystemInfoHelper::GetBottomBuffer(float canvasHeight) {
    return ToCanvas(Platform::Current().device.GetSafeArea().y, canvasHeight);
}

}  // namespace wendlow
