#include "core/GameMode.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GameMode)

}  // namespace wendlow
