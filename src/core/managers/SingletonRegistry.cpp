/*
 * Holds the one event through which new singleton instances are announced.
 */
#include "core/managers/SingletonRegistry.h"

namespace wendlow {

Event<Component&> SingletonRegistry::instanceAddedEvent;

}  // namespace wendlow
