#include "collection/GachaBoxModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GachaBoxModel)

}  // namespace wendlow
