#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <utility>

#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"

namespace wendlow {

// The settings that the player makes on this device. Writing one saves and applies it at once.
class PlayerPrefsManager : public BaseManager<PlayerPrefsManager> {
public:
    static inline Event<bool> notificationsDisabledEvent;  // or, with false, enabled again

    bool GetMuteMusic() const;
    void SetMuteMusic(bool value);
    bool GetMuteEffects() const;
    void SetMuteEffects(bool value);
    bool GetLowPowerMode() const;
    void SetLowPowerMode(bool value);
    bool GetTouchFeedback() const;
    void SetTouchFeedback(bool value);
    bool GetDisableAllNotifications() const;
    void SetDisableAllNotifications(bool value);

    // From any thread: the text is written under the key in the next frame, unless another one follows before.
    void SetCommonPropsOnMainThread(std::string key, std::string value);
    void OnTick(float deltaTime) override;

private:
    void Set(std::string_view key, bool value);

    std::mutex m_mutex;
    std::optional<std::pair<std::string, std::string>> m_commonPropToSet;
};

}  // namespace wendlow
