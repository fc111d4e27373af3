#pragma once

#include <string>
#include <string_view>

#include "collection/CosmeticModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class TieredCosmeticConfig;

using CosmeticConfigsByName = OrderedMap<std::string, const TieredCosmeticConfig*>;

// What holds for the dresses of players and of guilds alike. Any map may be null.
class CosmeticHelper {
public:
    static constexpr int INACTIVE_TIER = 0;

    static CosmeticModel* GetCosmeticModelByName(const CosmeticModels* models, std::string_view cosmeticName);
    static CosmeticModel* GetActiveCosmeticModelByName(const CosmeticModels* active, std::string_view cosmeticName) {
        return GetCosmeticModelByName(active, cosmeticName);
    }

    static bool DoesUserOwnCosmetic(const CosmeticModels* owned, std::string_view cosmeticName, int tier);
    static bool IsCosmeticActive(const CosmeticModels* active, std::string_view cosmeticName, int tier);
    static bool IsCosmeticActive(const CosmeticModel* model, int tier);
    // Puts it on in place of what is worn of its kind. False, and nothing changes, when the tier isn't owned.
    static bool SetCosmeticActive(const CosmeticConfigsByName& configs, const CosmeticModels* owned,
                                  CosmeticModels* active, const TieredCosmeticConfig* cosmetic, int tier);

    // Owned, and the player hasn't looked at it yet.
    static bool IsCosmeticNew(const CosmeticModels* owned, std::string_view cosmeticName, int tier);
    static std::string GetCosmeticIsNewFlagKey(std::string_view cosmeticName, int tier);
};

}  // namespace wendlow
