/*
 * Registers the plain board place, the drone path point and its direction enum for reflection.
 */
#include "board/locators/BaseLocator.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseLocator)
WENDLOW_REGISTER(DroneDirection)
WENDLOW_REGISTER(DroneLocator)

}  // namespace wendlow
