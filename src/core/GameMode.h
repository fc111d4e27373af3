#pragma once

#include "engine/reflection/Describe.h"

namespace wendlow {

// None stands for the mode being played.
enum class GameMode { None, Default, UserEvent };
WENDLOW_DESCRIBE_ENUM(GameMode, None, Default, UserEvent)

}  // namespace wendlow
