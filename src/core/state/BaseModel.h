#pragma once

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// The base of everything that is saved with the player.
class BaseModel : public Object {
public:
    WENDLOW_DESCRIBE(BaseModel, (), ())
};

}  // namespace wendlow
