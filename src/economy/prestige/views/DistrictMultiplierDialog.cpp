/*
 * Fills two labels from a level's config, one with its production bonus and one with its district
 * multiplier, both through SoftWallInfoDialog::FormatBonus so that they read alike.
 */
#include "economy/prestige/views/DistrictMultiplierDialog.h"

#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(DistrictMultiplierDialog)

void DistrictMultiplierDialog::Populate(const PrestigeLevelConfig& level) {
    SetText(currentMultiplierValueText, SoftWallInfoDialog::FormatBonus(level.productionBonus));
    SetText(currentWealthMultiplierValueText, SoftWallInfoDialog::FormatBonus(level.districtProductionMultiplier));
}

}  // namespace wendlow
