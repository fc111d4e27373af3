/*
 * Registers GameLogModel with the engine's reflection, as a class derived from BaseModel.
 */
#include "core/state/GameLogModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GameLogModel)

}  // namespace wendlow
