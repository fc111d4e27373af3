#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// The base of everything that is saved with the player.
class BaseModel : public Object {
public:
    // The class name and the content as indented JSON.
    std::string ToString() const;

    WENDLOW_DESCRIBE(BaseModel, (), ())
};

}  // namespace wendlow
