#pragma once

#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/TimePrerequisites.h"
#include "rewards/IReward.h"
#include "shop/ShopItemKinds.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

// Times in seconds.
class TradeConfig : public Object {
public:
    Prerequisites enablePrereqs;               // whether there is trade at all, asked at the start
    Prerequisites unlockPrereqs;               // whether the player may trade yet
    int extendedTradeRequestCooldownSecs = 0;  // after leaving a guild
    int tradeRequestLifetimeSecs = 0;          // and so long the next one has to wait
    int tradeRequestRemovalDelaySecs = 10;     // from a request's end to its removal
    int donationReceiptLifetimeSecs = 0;       // the same for what the player gave to it
    int maxNonExpiredTradeRequests = 0;
    int maxDonationsPerDay = 0;
    int maxDonationsPerTradeRequest = 0;  // by one player
    std::shared_ptr<ActionShopItemConfig> skipTradeRequestCooldownShopItemConfig;
    std::vector<DayOfWeek> unrestrictedTradeDays;
    std::vector<WorkerRarity> restrictedWorkerRarities;  // can be asked for on those days only
    OrderedMap<WorkerRarity, int> workerRequestAmountsByRarity;
    OrderedMap<WorkerRarity, std::shared_ptr<IReward>> donorRewardByWorkerRarity;

    WENDLOW_DESCRIBE(TradeConfig, (),
                     (enablePrereqs, unlockPrereqs, extendedTradeRequestCooldownSecs, tradeRequestLifetimeSecs,
                      tradeRequestRemovalDelaySecs, donationReceiptLifetimeSecs, maxNonExpiredTradeRequests,
                      maxDonationsPerDay, maxDonationsPerTradeRequest, skipTradeRequestCooldownShopItemConfig,
                      unrestrictedTradeDays, restrictedWorkerRarities, workerRequestAmountsByRarity,
                      donorRewardByWorkerRarity))
};

}  // namespace wendlow
