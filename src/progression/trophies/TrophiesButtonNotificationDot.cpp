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
    if (trophyType.empty())
        return HasUnclaimed(TrophyType::TROPHY) || HasUnclaimed(TrophyType::DAILY);
    const TrophyManager& trophies = TrophyManager::instance();
    return trophies.initialized && trophies.HasUnclaimedTrophies(trophyType) &&
           (trophyType != TrophyType::DAILY || trophies.IsDailyUnlocked());
}

Routine TrophiesButtonNotificationDot::ShouldShowRedDot() {
    shouldShowRedDotResult = HasUnclaimed(trophyType);
    return {};
}

}  // namespace wendlow
