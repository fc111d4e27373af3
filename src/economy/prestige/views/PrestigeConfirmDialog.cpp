/*
 * Fills the prestige confirmation with the bonuses of the active and the next level, the rarity of
 * the crate and what the player keeps. Populate runs the base dialog's part first and then writes
 * each text from what the managers report. GetBonusText is static, so it can be used without a
 * dialog.
 */
#include "economy/prestige/views/PrestigeConfirmDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/ColorUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/base/PlainText.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(PrestigeConfirmDialog)

namespace {

std::string GetYouKeepText() {
    const ResourceManager& resources = ResourceManager::instance();
    // {0} takes the premium amount and {1} the workers; a translation must contain these markers
    // for the amounts to show.
    std::string text = LocalizationManager::instance().GetText("keep_all_your_goods");
    PlainText::ReplaceAll(text, "{0}", StringUtil::Abbreviate(resources.GetResourceAmount(ResourceName::PREMIUM)));
    PlainText::ReplaceAll(text, "{1}", StringUtil::Abbreviate(resources.GetResourceAmount(ResourceName::WORKERS)));
    return text;
}

std::string GetCrateText() {
    const LocalizationManager& texts = LocalizationManager::instance();
    return texts.GetPrefixedText(
        "InfoMessage_", "PrestigeConfirmDialog_CrateRewardLine1",
        {{"color", ColorUtil::ColorToHex(WorkerManager::instance().GetRarityColor(WorkerRarity::Rare))},
         {"rarity", texts.GetPrefixedText("WorkerRarity_", EnumName(WorkerRarity::Rare))}});
}

}  // namespace

std::string PrestigeConfirmDialog::GetBonusText(const PrestigeLevelConfig* levelConfig) {
    // A null config or a bonus of 0 or less gives an empty text. The test reads productionBonus,
    // while the text shows the result of GetProductionMultiplier().
    if (!levelConfig || levelConfig->productionBonus <= 0)
        return {};
    return LocalizationManager::instance().GetPrefixedText(
        "InfoMessage_", "PrestigeLevelBonusApplied",
        {{"bonus", StringUtil::FormatDouble(levelConfig->GetProductionMultiplier())}});
}

void PrestigeConfirmDialog::Populate(std::shared_ptr<Options> newOptions) {
    // newOptions is moved away here and must not be read below.
    ConfirmDialog::Populate(std::move(newOptions));
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (prestige.activeLevelConfig)
        SetText(currentPrestigeLevelEffectBonusText, GetBonusText(prestige.activeLevelConfig));
    // The lookup goes by the total level: at 7, the config of level 8 is asked for. Without one,
    // the label is not written.
    if (const PrestigeLevelConfig* next = prestige.GetLevelConfig(prestige.GetTotalPrestigeLevel() + 1))
        SetText(nextPrestigeLevelEffectBonusText, GetBonusText(next));
    else
        Log::Warning("Cannot populate PrestigeConfirmDialog; nextLevelConfig is not set");
    if (rewardCrateRarityText)
        SetText(rewardCrateRarityText, GetCrateText());
    if (youKeepText)
        SetText(youKeepText, GetYouKeepText());
    constexpr float TURN_TIME = 4;
    // A turn of 360 ends where it began, so restarting the loop shows no jump.
    if (lightUnderChest)
        Tween::Rotate(*lightUnderChest, 360, TURN_TIME).SetLoop(TweenLoop::Restart);
}

}  // namespace wendlow
