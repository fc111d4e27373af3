#include "progression/prerequisites/GamePrerequisites.h"

#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(DisabledPrerequisite)
WENDLOW_REGISTER(GameModePrerequisite)

bool GameModePrerequisite::Check() const {
    return GameManager::instance().gameMode == gameMode;
}

}  // namespace wendlow
