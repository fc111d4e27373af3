#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/ValueType.h"
#include "rewards/IReward.h"

namespace wendlow {

struct JsonText;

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

    // As it travels in a public profile. What others wrote is read with care: null for a request without its ids, or
    // for anything but one card of a worker.
    static std::shared_ptr<TradeRequestModel> Parse(const JsonText& json);
    JsonText ToServerJson() const;

    // Whether cards can still be given.
    bool IsActive() const;
    bool IsOfEvent() const { return !originEventScheduleName.empty(); }
    bool IsLocalPlayerRequest() const;
    const ITradableReward* GetTradable() const;  // null without one

    // "Portrait", as long as there is room for it.
    std::string LocalizeTradableType() const { return LocalizeType("TradableType_"); }
    std::string LocalizeTradableTypeShort() const { return LocalizeType("ShortTradableType_"); }
    const Sprite* GetEventSprite() const;       // null in the main game
    const Sprite* GetInvestmentSprite() const;  // the workshop of the worker; null when it isn't known

    WENDLOW_DESCRIBE(TradeRequestModel, (BaseModel),
                     (requesterId, requestId, originEventScheduleName, quantityRequested, quantityReceived,
                      quantityRedeemed, expireTime, cancelTime, tradable))

private:
    std::string LocalizeType(std::string_view prefix) const;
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

    // Cards on their way: taken from the player, until the server's word on them has been heard. Told by its id, the
    // server counts them once however often it is asked.
    class Donation : public Object {
    public:
        std::string donationId;
        std::shared_ptr<TradeRequestModel> tradeRequestModel;

        WENDLOW_DESCRIBE(Donation, (), (donationId, tradeRequestModel))
    };

    int64_t nextAllowedTradeRequestTime = 0;
    OrderedMap<std::string, int> escrowedDonationsByRequestId;       // how many are on their way
    std::optional<Donation> openDonation;                            // there is one at a time
    OrderedMap<std::string, int> lastServerAckedQuantitiesRedeemed;  // by own request
    // By the requester's id, a comma and the request's.
    OrderedMap<std::string, DonationReceipt> donationReceiptsById;

    WENDLOW_DESCRIBE(TradeModel, (BaseModel),
                     (nextAllowedTradeRequestTime, escrowedDonationsByRequestId, openDonation,
                      lastServerAckedQuantitiesRedeemed, donationReceiptsById))
};

}  // namespace wendlow
