#pragma once

#include <memory>
#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"

namespace wendlow {

// A guild member's public wish for worker cards. Times of the server.
class TradeRequestModel : public BaseModel {
public:
    std::string requesterId;
    std::string requestId;
    std::string originEventScheduleName;  // empty in the main game
    int quantityRequested = 0;
    int quantityReceived = 0;
    int quantityRedeemed = 0;
    int64_t expireTime = 0;
    int64_t cancelTime = 0;             // 0: not cancelled
    std::shared_ptr<IReward> tradable;  // one unit of what is wished for, an ITradableReward

    WENDLOW_DESCRIBE(TradeRequestModel, (BaseModel),
                     (requesterId, requestId, originEventScheduleName, quantityRequested, quantityReceived,
                      quantityRedeemed, expireTime, cancelTime, tradable))
};

using TradeRequestModels = OrderedMap<std::string, std::shared_ptr<TradeRequestModel>>;

// What the player gave, wished for and got. Times of the server.
class TradeModel : public BaseModel {
public:
    class DonationReceipt : public Object {
    public:
        int quantity = 0;                                      // given to that request in all
        std::shared_ptr<TradeRequestModel> tradeRequestModel;  // as it was then

        WENDLOW_DESCRIBE(DonationReceipt, (), (quantity, tradeRequestModel))
    };

    int64_t nextAllowedTradeRequestTime = 0;
    OrderedMap<std::string, int> escrowedDonationsByRequestId;       // taken, and not yet answered for
    OrderedMap<std::string, int> lastServerAckedQuantitiesRedeemed;  // by own request
    // By the requester's id, a comma and the request's.
    OrderedMap<std::string, DonationReceipt> donationReceiptsById;

    WENDLOW_DESCRIBE(TradeModel, (BaseModel),
                     (nextAllowedTradeRequestTime, escrowedDonationsByRequestId, lastServerAckedQuantitiesRedeemed,
                      donationReceiptsById))
};

}  // namespace wendlow
