#pragma once

#include "engine/base/Object.h"
#include "engine/base/Vector.h"
#include "rewards/IReward.h"

namespace wendlow {

// What features refer to by name instead of listing it themselves.
class RewardsConfig : public Object {
public:
    OrderedMap<RewardRarity, Color> rarityColors;
    OrderedMap<std::string, Rewards> rewardSets;

    WENDLOW_DESCRIBE(RewardsConfig, (), (rarityColors, rewardSets))
};

}  // namespace wendlow
