#pragma once

#include <string>

#include "core/state/BaseModel.h"
#include "rewards/IReward.h"

namespace wendlow {

// One purchase for real money.
class RealMoneyCacheModel : public BaseModel {
public:
    int64_t timestamp = 0;
    int realMoneyCost = 0;
    std::string iapName;
    std::string shopItemName;
    Rewards rewards;  // those really granted

    WENDLOW_DESCRIBE(RealMoneyCacheModel, (BaseModel), (timestamp, realMoneyCost, iapName, shopItemName, rewards))
};

}  // namespace wendlow
