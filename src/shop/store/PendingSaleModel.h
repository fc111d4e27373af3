#pragma once

#include <string>

#include "core/GameMode.h"
#include "core/state/BaseModel.h"
#include "rewards/IReward.h"

namespace wendlow {

// What the player is buying for real money. Several sales share a product of the store, and the market may have changed
// before the store delivers, so the sale is kept in the player's state until it was delivered, or surely not paid.
class PendingSaleModel : public BaseModel {
public:
    std::string shopItemName;
    Rewards rewards;
    GameMode gameMode = GameMode::Default;  // in which it was bought

    WENDLOW_DESCRIBE(PendingSaleModel, (BaseModel), (shopItemName, rewards, gameMode))
};

}  // namespace wendlow
