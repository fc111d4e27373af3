#include "shop/store/RealMoneyCacheModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(RealMoneyCacheModel)

}  // namespace wendlow
