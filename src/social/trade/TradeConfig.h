#pragma once

#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

// Stand-in: only what decides which worker cards can be given away, and what the giver gets.
class TradeConfig : public Object {
public:
    std::vector<WorkerRarity> restrictedWorkerRarities;
    OrderedMap<WorkerRarity, std::shared_ptr<IReward>> donorRewardByWorkerRarity;

    WENDLOW_DESCRIBE(TradeConfig, (), (restrictedWorkerRarities, donorRewardByWorkerRarity))
};

}  // namespace wendlow
