#include "core/settings/PlayerPrefsHelper.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "platform/Platform.h"

namespace wendlow {

namespace {
SettingsStore& Store() {
    return Platform::Current().settings;
}
}  // namespace

void PlayerPrefsHelper::Save() {
    Store().Save();
}

void PlayerPrefsHelper::TrySave(bool saveImmediately) {
    if (saveImmediately)
        Save();
}

void PlayerPrefsHelper::DeleteKey(std::string_view key, bool saveImmediately) {
    Store().Delete(key);
    TrySave(saveImmediately);
    Log::Info(fmt::format("Deleted PlayerPrefs key \"{}\"!", key));
}

void PlayerPrefsHelper::DeleteAll(bool saveImmediately) {
    Store().DeleteAll();
    TrySave(saveImmediately);
    Log::Info("Deleted all PlayerPrefs!");
}

bool PlayerPrefsHelper::GetBool(std::string_view key, bool defaultValue) {
    return Store().GetInt(key, defaultValue) == 1;
}

void PlayerPrefsHelper::SetBool(std::string_view key, bool value, bool saveImmediately) {
    SetInt(key, value, saveImmediately);
}

int64_t PlayerPrefsHelper::GetInt(std::string_view key, int64_t defaultValue) {
    return Store().GetInt(key, defaultValue);
}

void PlayerPrefsHelper::SetInt(std::string_view key, int64_t value, bool saveImmediately) {
    Store().SetInt(key, value);
    TrySave(saveImmediately);
}

float PlayerPrefsHelper::GetFloat(std::string_view key, float defaultValue) {
    return static_cast<float>(Store().GetDouble(key, defaultValue));
}

void PlayerPrefsHelper::SetFloat(std::string_view key, float value, bool saveImmediately) {
    Store().SetDouble(key, value);
    TrySave(saveImmediately);
}

std::string PlayerPrefsHelper::GetString(std::string_view key, std::string_view defaultValue) {
    return Store().GetText(key, defaultValue);
}

void PlayerPrefsHelper::SetString(std::string_view key, std::string_view value, bool saveImmediately) {
    Store().SetText(key, value);
    TrySave(saveImmediately);
}

}  // namespace wendlow
