#include "economy/prestige/views/DistrictMultiplierDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(DistrictMultiplierDialog)

void DistrictMultiplierDialog::Populate() {
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(currentMultiplierLabelText, texts.GetText("WealthInfoDialog_CurrentMultiplierLabelText"));
    SetText(currentWealthMultiplierLabelText, texts.GetText("WealthInfoDialog_CurrentWealthMultiplierLabelText"));
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (const PrestigeLevelConfig* level = prestige.activeLevelConfig) {
        SetText(currentMultiplierValueText, fmt::format("{}x", level->productionBonus));
        SetText(currentWealthMultiplierValueText, fmt::format("{}x", level->districtProductionMultiplier));
    }
    if (!prestige.GetLevelConfig(prestige.GetTotalPrestigeLevel() + 1))
        Log::Warning("Cannot populate DistrictMultiplierDialog; nextLevelConfig is not set");
}

std::string DistrictMultiplierDialog::GetBonusValueText(const PrestigeLevelConfig* levelConfig) const {
    return PrestigeConfirmDialog::GetBonusText(levelConfig);
}

}  // namespace wendlow
