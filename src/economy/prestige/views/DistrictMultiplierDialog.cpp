#include "economy/prestige/views/DistrictMultiplierDialog.h"

#include "content/localization/LocalizationManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(DistrictMultiplierDialog)

void DistrictMultiplierDialog::Populate() {
    const PrestigeManager& prestige = PrestigeManager::instance();
    const PrestigeLevelConfig* level = prestige.activeLevelConfig;
    if (!level)
        return;
    const auto show = [this](const Ref<Label>& label, float multiplier) {
        SetText(label, PrestigeConfirmDialog::FormatMultiplier(multiplier));
    };
    show(currentMultiplierValueText, level->productionBonus + prestige.GetProductionBonus());
    show(currentWealthMultiplierValueText, level->districtProductionMultiplier);
    show(totalText, prestige.GetTotalProductionMultiplier());
    SetText(messageText, LocalizationManager::instance().GetPrefixedText(
                             "DistrictMultiplierDialog_", level->isSoftWall ? "Summit" : "Village",
                             {{"village", PrestigeConfirmDialog::FormatMultiplier(level->productionBonus)},
                              {"quests", SoftWallInfoDialog::FormatBonus(prestige.GetProductionBonus())}}));
}

}  // namespace wendlow
