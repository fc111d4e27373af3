#include "core/settings/PlayerPrefsManager.h"

#include "content/audio/AudioManager.h"
#include "core/device/PerformanceManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/TouchInputEffectsManager.h"

namespace wendlow {

WENDLOW_SINGLETON(PlayerPrefsManager)

namespace {
constexpr std::string_view MUTE_MUSIC = "MuteMusic";
constexpr std::string_view MUTE_EFFECTS = "MuteEffects";
constexpr std::string_view LOW_POWER_MODE = "LowPowerMode";
constexpr std::string_view TOUCH_FEEDBACK = "TouchFeedback";
constexpr std::string_view NOTIFICATIONS_DISABLED = "LocalNotificationsDisabled";
}  // namespace

void PlayerPrefsManager::Set(std::string_view key, bool value) {
    PlayerPrefsHelper::SetBool(key, value, true);
    SetDirty();
}

bool PlayerPrefsManager::GetMuteMusic() const {
    return PlayerPrefsHelper::GetBool(MUTE_MUSIC);
}

void PlayerPrefsManager::SetMuteMusic(bool value) {
    Set(MUTE_MUSIC, value);
    AudioManager::instance().MuteMusic(value);
}

bool PlayerPrefsManager::GetMuteEffects() const {
    return PlayerPrefsHelper::GetBool(MUTE_EFFECTS);
}

void PlayerPrefsManager::SetMuteEffects(bool value) {
    Set(MUTE_EFFECTS, value);
    AudioManager::instance().MuteEffects(value);
}

bool PlayerPrefsManager::GetLowPowerMode() const {
    return PlayerPrefsHelper::GetBool(LOW_POWER_MODE);
}

void PlayerPrefsManager::SetLowPowerMode(bool value) {
    Set(LOW_POWER_MODE, value);
    PerformanceManager::instance().UpdateFPS();
}

bool PlayerPrefsManager::GetTouchFeedback() const {
    return PlayerPrefsHelper::GetBool(TOUCH_FEEDBACK, true);
}

void PlayerPrefsManager::SetTouchFeedback(bool value) {
    Set(TOUCH_FEEDBACK, value);
    if (!ViewManager::exists())
        return;
    if (TouchInputEffectsManager* effects = ViewManager::instance().GetTouchInputEffectsManager())
        effects->Activate(value);
}

bool PlayerPrefsManager::GetDisableAllNotifications() const {
    return PlayerPrefsHelper::GetBool(NOTIFICATIONS_DISABLED);
}

void PlayerPrefsManager::SetDisableAllNotifications(bool value) {
    Set(NOTIFICATIONS_DISABLED, value);
    notificationsDisabledEvent.Raise(value);
}

void PlayerPrefsManager::SetCommonPropsOnMainThread(std::string key, std::string value) {
    const std::scoped_lock lock(m_mutex);
    m_commonPropToSet.emplace(std::move(key), std::move(value));
}

void PlayerPrefsManager::OnTick(float) {
    std::unique_lock lock(m_mutex);
    const auto waiting = std::exchange(m_commonPropToSet, std::nullopt);
    lock.unlock();
    if (waiting && !waiting->first.empty() && !waiting->second.empty())
        PlayerPrefsHelper::SetString(waiting->first, waiting->second, true);
}

}  // namespace wendlow
