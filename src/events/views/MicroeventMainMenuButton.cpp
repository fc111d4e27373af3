#include "events/views/MicroeventMainMenuButton.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "events/MicroeventManager.h"
#include "messaging/inbox/InboxManager.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventMainMenuButton)

void MicroeventMainMenuButton::OnStarted() {
    SetActive(redDot, MicroeventManager::instance().GetBadgeFlag());
    connections += MicroeventManager::onMicroeventMilestoneReached.Subscribe([this] { SetActive(redDot, true); });
    connections += InboxManager::inboxOpen.Subscribe([this] {
        MicroeventManager::instance().SetBadgeFlag(false);
        SetActive(redDot, false);
    });
}

void MicroeventMainMenuButton::OnTick(float deltaTime) {
    if (m_intervalTimer.Passes(deltaTime))
        RefreshTimerText();
}

void MicroeventMainMenuButton::RefreshTimerText() {
    m_intervalTimer.Restart();
    const MicroeventManager& microevents = MicroeventManager::instance();
    const int64_t left = microevents.GetTimeLeftToEnd();
    if (!microevents.IsReadyAndUnlocked() || left < 1)
        return GetObject().SetActive(false);
    SetText(timerText, LocalizationManager::instance().FormatTimeLeft(left, 1));
    if (!microevents.GetBadgeFlag())
        SetActive(redDot, false);
}

}  // namespace wendlow
