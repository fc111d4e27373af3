#include "collection/CosmeticModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(CosmeticModel)

}  // namespace wendlow
