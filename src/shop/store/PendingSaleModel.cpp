#include "shop/store/PendingSaleModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(PendingSaleModel)

}  // namespace wendlow
