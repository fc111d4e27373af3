#include "progression/trophies/TrophiesButtonNotificationDot.h"

#include "engine/reflection/Register.h"
#include "progression/trophies/TrophyManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

WENDLOW_REGISTER(TrophiesButtonNotificationDot)

void TrophiesButtonNotificationDot::OnEnabled() {
    m_dialogClosed = BaseDialog::OnDialogClosed.Subscribe([this](BaseDialog& dialog) {
        if (ClassName(dialog) == "TrophiesDialog")
            ForceRefreshOnNextUpdate();
    });
    m_updated =
        TrophyManager::trophiesUpdatedEvent.Subscribe([this](const std::string&) { ForceRefreshOnNextUpdate(); });
}

void TrophiesButtonNotificationDot::OnDisabled() {
    m_dialogClosed.Disconnect();
    m_updated.Disconnect();
    BaseNotificationDot::OnDisabled();
}

bool TrophiesButtonNotificationDot::HasUnclaimed(std::string_view trophyType) {
    const TrophyManager& trophies = TrophyManager::instance();
    const auto waits = [&](std::string_view type) {
        return (trophyType.empty() || trophyType == type) && trophies.HasUnclaimedTrophies(type);
    };
    return trophies.initialized &&
           (waits(TrophyType::TROPHY) || (waits(TrophyType::DAILY) && trophies.IsDailyUnlocked()));
}

Routine TrophiesButtonNotificationDot::ShouldShowRedDot() {
    shouldShowRedDotResult = HasUnclaimed(trophyType);
    return {};
}

}  // namespace wendlow
