#pragma once

#include <string>

#include "core/GameMode.h"
#include "core/state/BaseModel.h"
#include "rewards/IReward.h"

namespace wendlow {

// What the player is buying for real money. Several sales share a product of the store, and the market may have changed
// before the store delivers, so what he pays for is kept with him until he has it, or has surely not paid.
class PendingSaleModel : public BaseModel {
public:
    std::string shopItemName;
    Rewards rewards;
    GameMode gameMode = GameMode::Default;  // where he was

    WENDLOW_DESCRIBE(PendingSaleModel, (BaseModel), (shopItemName, rewards, gameMode))
};

}  // namespace wendlow
