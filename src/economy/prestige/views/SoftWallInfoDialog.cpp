/*
 * Shows the present and the next production bonus in a confirm dialog. Populate without arguments
 * builds the title and message, then writes both amounts as PrestigeManager gives them.
 */
#include "economy/prestige/views/SoftWallInfoDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(SoftWallInfoDialog)

void SoftWallInfoDialog::Populate() {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<Options>();
    options->titleText = texts.GetPrefixedText("AlertTitle_", "SoftWallInfo");
    options->messageText = texts.GetPrefixedText("AlertMessage_", "SoftWallInfo");
    // This calls the inherited overload that takes options; the using declaration in the class
    // keeps it visible beside the one without arguments.
    Populate(std::move(options));
    const PrestigeManager& prestige = PrestigeManager::instance();
    SetText(currentAmountText, FormatBonus(prestige.GetProductionBonus()));
    SetText(nextAmountText, FormatBonus(prestige.GetNextProductionBonus()));
}

std::string SoftWallInfoDialog::FormatBonus(float bonus) {
    return StringUtil::FormatDouble(bonus) + "x";
}

}  // namespace wendlow
