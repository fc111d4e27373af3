/*
 * Registers the generator's saved progress type with the reflection system.
 */
#include "economy/resources/ResourceGeneratorModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceGeneratorModel)

}  // namespace wendlow
