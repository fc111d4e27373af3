#include "economy/prestige/views/DistrictMultiplierDialog.h"

#include "content/localization/LocalizationManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(DistrictMultiplierDialog)

void DistrictMultiplierDialog::Populate(const PrestigeLevelConfig& level) {
    const PrestigeManager& prestige = PrestigeManager::instance();
    const float earnedBonus = &level == prestige.activeLevelConfig ? prestige.GetProductionBonus() : 0;
    const auto show = [this](const Ref<Label>& label, float multiplier) {
        SetText(label, PrestigeConfirmDialog::FormatMultiplier(multiplier));
    };
    show(currentMultiplierValueText, level.productionBonus + earnedBonus);
    show(currentWealthMultiplierValueText, level.districtProductionMultiplier);
    show(totalText, level.GetProductionMultiplier(earnedBonus));
    SetText(messageText, LocalizationManager::instance().GetPrefixedText(
                             "DistrictMultiplierDialog_", level.isSoftWall ? "Summit" : "Village",
                             {{"village", PrestigeConfirmDialog::FormatMultiplier(level.productionBonus)},
                              {"quests", SoftWallInfoDialog::FormatBonus(earnedBonus)}}));
}

}  // namespace wendlow
