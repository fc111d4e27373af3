#include "shop/store/SubscriptionModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SubscriptionModel)

}  // namespace wendlow
