#pragma once

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// Has no settings yet.
class TraitsConfig : public Object {
public:
    WENDLOW_DESCRIBE(TraitsConfig, (), ())
};

}  // namespace wendlow
