#include "collection/CosmeticHelper.h"

#include <fmt/format.h>

#include <vector>

#include "collection/CosmeticConfig.h"
#include "core/GameMode.h"
#include "core/state/UserManager.h"

namespace wendlow {

CosmeticModel* CosmeticHelper::GetCosmeticModelByName(const CosmeticModels* models, std::string_view cosmeticName) {
    const std::shared_ptr<CosmeticModel>* model = models ? models->Find(cosmeticName) : nullptr;
    return model ? model->get() : nullptr;
}

bool CosmeticHelper::DoesUserOwnCosmetic(const CosmeticModels* owned, std::string_view cosmeticName, int tier) {
    const CosmeticModel* model = GetCosmeticModelByName(owned, cosmeticName);
    return tier > INACTIVE_TIER && model && model->maxOwnedTier >= tier;
}

bool CosmeticHelper::IsCosmeticActive(const CosmeticModels* active, std::string_view cosmeticName, int tier) {
    return IsCosmeticActive(GetCosmeticModelByName(active, cosmeticName), tier);
}

bool CosmeticHelper::IsCosmeticActive(const CosmeticModel* model, int tier) {
    return tier > INACTIVE_TIER && model && model->activeTier == tier;
}

bool CosmeticHelper::SetCosmeticActive(const CosmeticConfigsByName& configs, const CosmeticModels* owned,
                                       CosmeticModels* active, const TieredCosmeticConfig* cosmetic, int tier) {
    if (!cosmetic || !active || !DoesUserOwnCosmetic(owned, cosmetic->name, tier))
        return false;
    std::vector<std::string> takenOff;
    for (const auto& [name, model] : *active) {
        const TieredCosmeticConfig* worn = configs.Get(name);
        if (!worn || worn->cosmeticType != cosmetic->cosmeticType)
            continue;
        if (model)
            model->activeTier = INACTIVE_TIER;
        takenOff.push_back(name);
    }
    for (const std::string& name : takenOff)
        active->erase(name);
    const std::shared_ptr<CosmeticModel>& model = *owned->Find(cosmetic->name);
    model->activeTier = tier;
    (*active)[cosmetic->name] = model;
    return true;
}

bool CosmeticHelper::IsCosmeticNew(const CosmeticModels* owned, std::string_view cosmeticName, int tier) {
    return tier > INACTIVE_TIER && GetCosmeticModelByName(owned, cosmeticName) &&
           UserManager::instance().GetFlag(GetCosmeticIsNewFlagKey(cosmeticName, tier), GameMode::Default);
}

std::string CosmeticHelper::GetCosmeticIsNewFlagKey(std::string_view cosmeticName, int tier) {
    return fmt::format("IsCosmeticNew_{}_Tier{}", cosmeticName, tier);
}

}  // namespace wendlow
