#pragma once

#include "engine/reflection/Describe.h"

namespace wendlow {

enum class DeviceQuality { Low, Medium, High, VeryHigh };
WENDLOW_DESCRIBE_ENUM(DeviceQuality, Low, Medium, High, VeryHigh)

// Stand-in: every device counts as a strong one.
class QualitySettingsHelper {
public:
    static DeviceQuality DetectQualitySettings() { return DeviceQuality::VeryHigh; }
    static bool IsLowEndDevice() { return false; }
};

}  // namespace wendlow
