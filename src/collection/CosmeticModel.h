#pragma once

#include <memory>
#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// What a player or a guild has of one cosmetic. Tiers count from 1.
class CosmeticModel : public BaseModel {
public:
    int activeTier = 0;    // 0: not worn
    int maxOwnedTier = 0;  // with every tier below

    WENDLOW_DESCRIBE(CosmeticModel, (BaseModel), (activeTier, maxOwnedTier))
};

using CosmeticModels = OrderedMap<std::string, std::shared_ptr<CosmeticModel>>;

}  // namespace wendlow
