#include "progression/views/TrophiesDialog.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Toggle.h"
#include "progression/trophies/TrophiesButtonNotificationDot.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/TrophiesPanel.h"

namespace wendlow {

WENDLOW_REGISTER(TrophiesDialog)

void TrophiesDialog::OnCreated() {
    BaseDialog::OnCreated();
    const auto open = [this](std::string_view type) {
        return [this, type](bool isOn) {
            if (isOn)
                Populate(std::string(type));
        };
    };
    AddToggleListener(trophiesTab, open(TrophyType::TROPHY));
    AddToggleListener(dailyTab, open(TrophyType::DAILY));
}

void TrophiesDialog::Populate(const std::string& newTrophyType) {
    trophyType = newTrophyType;
    if (trophyType.empty()) {
        const auto waits = &TrophiesButtonNotificationDot::HasUnclaimed;
        trophyType = waits(TrophyType::DAILY) && !waits(TrophyType::TROPHY) ? TrophyType::DAILY : TrophyType::TROPHY;
    }
    SetTitleText(LocalizationManager::instance().GetPrefixedText("DialogTitle_TrophiesDialog_", trophyType));
    const TrophyManager& trophies = TrophyManager::instance();
    SetActive(tabs, trophies.IsDailyEnabled() && trophies.IsDailyUnlocked());
    if (Toggle* tab = trophyType == TrophyType::DAILY ? dailyTab.Get() : trophiesTab.Get())
        tab->SetOn(true, false);
    if (trophiesPanel)
        trophiesPanel->Populate(trophyType);
}

}  // namespace wendlow
