#include "economy/prestige/views/SoftWallInfoDialog.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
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
    Populate(std::move(options));
    const PrestigeManager& prestige = PrestigeManager::instance();
    SetText(currentAmountText, fmt::format("{}x", prestige.GetProductionBonus()));
    SetText(nextAmountText, fmt::format("{}x", prestige.GetNextProductionBonus()));
}

}  // namespace wendlow
