/*
 * Registers AbilityModel for reflection, with the fields described in its header.
 */
#include "economy/abilities/AbilityModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(AbilityModel)

}  // namespace wendlow
