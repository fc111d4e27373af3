#include "core/device/QualitySettingsHelper.h"

#include "core/configuration/ConfigManager.h"
#include "engine/reflection/Register.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_REGISTER(DeviceQuality)
WENDLOW_REGISTER(QualitySettingsConfig)

DeviceQuality QualitySettingsConfig::Classify(std::string_view platform, std::string_view deviceModel,
                                              int memoryMegabytes) const {
    const auto& models = platform == "IPhonePlayer" ? IPhonePlayer : Android;
    if (const DeviceQuality* listed = models.Find(deviceModel))
        return *listed;
    if (memoryMegabytes <= 0 || memoryMegabytes >= HighMemDeviceThreshold)
        return DeviceQuality::VeryHigh;
    if (memoryMegabytes < LowMemDeviceThreshold)
        return DeviceQuality::Low;
    return memoryMegabytes < MedMemDeviceThreshold ? DeviceQuality::Medium : DeviceQuality::High;
}

DeviceQuality QualitySettingsHelper::GetCurrentDeviceQuality() {
    static const DeviceQuality quality = [] {
        const Device& device = Platform::Current().device;
        const auto* config = ConfigManager::instance().GetConfig<QualitySettingsConfig>("quality", "quality_settings");
        return config ? config->Classify(device.GetPlatform(), device.GetModel(), device.GetMemoryMegabytes())
                      : DeviceQuality::VeryHigh;
    }();
    return quality;
}

}  // namespace wendlow
