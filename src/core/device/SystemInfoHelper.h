#pragma once

#include <set>
#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// The device models whose layout keeps clear of a notch or of rounded lower corners. Without such a file all do.
class DeviceScreenConfig : public Object {
public:
    std::set<std::string> topBuffer;
    std::set<std::string> bottomBuffer;

    bool SupportTopBuffer(const std::string& deviceModel) const { return topBuffer.contains(deviceModel); }
    bool SupportFooterBuffer(const std::string& deviceModel) const { return bottomBuffer.contains(deviceModel); }

    WENDLOW_DESCRIBE(DeviceScreenConfig, (), (topBuffer, bottomBuffer))
};

// Who this application is, and how much of the screen's ends its layout keeps clear.
class SystemInfoHelper {
public:
    static const std::string& bundleIdentifier();
    static const std::string& bundleVersion();
    // The name of the running platform, as "Linux".
    static const std::string& platform();

    static bool CanShowScreenTopBuffer();
    static bool CanShowScreenFooterBuffer();
    // In units of a canvas of that height; in pixels for a height of 0.
    static float GetTopBuffer(float canvasHeight = 0);
    static float GetBottomBuffer(float canvasHeight = 0);
};

}  // namespace wendlow
