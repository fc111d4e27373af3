#pragma once

#include <string>

#include "core/state/BaseModel.h"
#include "rewards/IReward.h"

namespace wendlow {

// A sale that the player is buying for real money. Several share a product of the store, and it may be over before the
// store delivers, so what he pays for is kept with him.
class PendingSaleModel : public BaseModel {
public:
    std::string shopItemName;
    Rewards rewards;

    WENDLOW_DESCRIBE(PendingSaleModel, (BaseModel), (shopItemName, rewards))
};

}  // namespace wendlow
