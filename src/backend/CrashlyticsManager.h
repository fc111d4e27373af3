#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// What the game writes into crash reports. Silent until the reporter has been found to work on this device.
class CrashlyticsManager : public BaseManager<CrashlyticsManager> {
public:
    bool CheckInitialized() const;
    void Log(std::string_view message);
    void LogException(std::string_view message);
    void SetKeyValue(std::string_view key, std::string_view value);
    void SetUserIdentifier(std::string_view identifier);
    void SetUserName(std::string_view name) { SetKeyValue("userName", name); }
};

}  // namespace wendlow
