#include "rewards/kinds/CosmeticReward.h"

#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(CosmeticReward)

void CosmeticReward::Apply(int, bool displayMessage, const RectTransform*, int) {
    CosmeticManager& cosmetics = CosmeticManager::instance();
    // Fills up the objective's progress, so that the player sees it reached.
    cosmetics.CheatCosmeticProgress(cosmeticName, maxOwnedTier);
    cosmetics.RedeemCosmetic(cosmetics.GetPlayerCosmeticConfigByName(cosmeticName), maxOwnedTier, displayMessage);
}

const Sprite* CosmeticReward::GetIcon(GameMode gameMode) const {
    const auto* cosmetic = CosmeticManager::instance().GetPlayerCosmeticConfigByName(cosmeticName);
    return cosmetic && icon.empty() ? cosmetic->GetSprite(maxOwnedTier) : BaseReward::GetIcon(gameMode);
}

std::string CosmeticReward::LocalizeName() const {
    const auto* cosmetic = CosmeticManager::instance().GetPlayerCosmeticConfigByName(cosmeticName);
    return cosmetic ? cosmetic->GetLocalizedName(maxOwnedTier) : std::string();
}

OrderedMap<std::string, std::string> CosmeticReward::GetLocalizationReplacements(int) const {
    OrderedMap<std::string, std::string> replacements = {{"tier", std::to_string(maxOwnedTier)}};
    if (const auto* cosmetic = CosmeticManager::instance().GetPlayerCosmeticConfigByName(cosmeticName)) {
        replacements["cosmeticName"] = cosmetic->GetLocalizedName(maxOwnedTier);
        replacements["cosmeticType"] = cosmetic->GetLocalizedType();
    }
    return replacements;
}

}  // namespace wendlow
