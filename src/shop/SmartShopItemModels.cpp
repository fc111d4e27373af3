#include "shop/SmartShopItemModels.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SmartShopItemModel)
WENDLOW_REGISTER(PurchaseCounterShopItemModel)
WENDLOW_REGISTER(TimedShopItemModel)
WENDLOW_REGISTER(DynamicRewardShopItemModel)

}  // namespace wendlow
