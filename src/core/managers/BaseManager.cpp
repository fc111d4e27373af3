/*
 * Logs the warning for a manager whose initialization is begun again.
 */
#include "core/managers/BaseManager.h"

#include "engine/base/Log.h"

namespace wendlow {

void WarnAlreadyInitialized(const Object& manager) {
    Log::Warning(std::string(ClassName(manager)) + " is already initialized.");
}

}  // namespace wendlow
