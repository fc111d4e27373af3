#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace wendlow {

// Typed access to the settings of this device, which never leave it.
class PlayerPrefsHelper {
public:
    static void Save();
    static void TrySave(bool saveImmediately);
    static void DeleteKey(std::string_view key, bool saveImmediately = false);
    static void DeleteAll(bool saveImmediately = false);

    // Kept as 1 or 0; any other number reads as false.
    static bool GetBool(std::string_view key, bool defaultValue = false);
    static void SetBool(std::string_view key, bool value, bool saveImmediately = false);
    static int64_t GetInt(std::string_view key, int64_t defaultValue = 0);
    static void SetInt(std::string_view key, int64_t value, bool saveImmediately = false);
    static float GetFloat(std::string_view key, float defaultValue = 0);
    static void SetFloat(std::string_view key, float value, bool saveImmediately = false);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});
    static void SetString(std::string_view key, std::string_view value, bool saveImmediately = false);
};

}  // namespace wendlow
