#include "social/trade/TradeModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(TradeRequestModel)
WENDLOW_REGISTER(TradeModel::DonationReceipt)
WENDLOW_REGISTER(TradeModel)

}  // namespace wendlow
