#include "core/session/SessionConfig.h"

#include "core/state/UserModel.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Registers the saving and new-player settings with the engine's type reflection.
WENDLOW_REGISTER(SessionConfig)

}  // namespace wendlow
