#pragma once

#include "core/state/BaseModel.h"

namespace wendlow {

class ResourceGeneratorModel : public BaseModel {
public:
    float generatorTime = 0;  // seconds toward the next payout

    WENDLOW_DESCRIBE(ResourceGeneratorModel, (BaseModel), (generatorTime))
};

}  // namespace wendlow
