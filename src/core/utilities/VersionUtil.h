#pragma once

#include <string_view>

namespace wendlow {

class VersionUtil {
public:
    // Compares "1.10" with "1.9.2" part by part, as far as the required version goes. Everything meets an empty
    // requirement, and one that can't be read, which is logged.
    static bool MeetsOrExceedsVersion(std::string_view requiredVersion, std::string_view actualVersion);
};

}  // namespace wendlow
