/*
 * Registers BaseModel with the engine's reflection, apart from its description in the header.
 */
#include "core/state/BaseModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseModel)

}  // namespace wendlow
