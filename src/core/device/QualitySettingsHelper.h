#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

enum class DeviceQuality { Low, Medium, High, VeryHigh };
WENDLOW_DESCRIBE_ENUM(DeviceQuality, Low, Medium, High, VeryHigh)

// Classes some device models by name and the others by their memory, in megabytes.
class QualitySettingsConfig : public Object {
public:
    int LowMemDeviceThreshold = 0;
    int MedMemDeviceThreshold = 0;
    int HighMemDeviceThreshold = 0;
    OrderedMap<std::string, DeviceQuality> Android;
    OrderedMap<std::string, DeviceQuality> IPhonePlayer;

    DeviceQuality Classify(std::string_view platform, std::string_view deviceModel, int memoryMegabytes) const;

    WENDLOW_DESCRIBE(QualitySettingsConfig, (),
                     (LowMemDeviceThreshold, MedMemDeviceThreshold, HighMemDeviceThreshold, Android, IPhonePlayer))
};

// How strong the device is, worked out once: costly effects ask before they start.
class QualitySettingsHelper {
public:
    static DeviceQuality DetectQualitySettings() { return GetCurrentDeviceQuality(); }
    static DeviceQuality GetCurrentDeviceQuality();
    static bool IsLowEndDevice() { return GetCurrentDeviceQuality() == DeviceQuality::Low; }
};

}  // namespace wendlow
