#pragma once

#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// What the player has earned while away, and hasn't been told yet.
class UntoldEarningsModel : public BaseModel {
public:
    OrderedMap<std::string, double> resources;
    int time = 0;            // that was paid, in seconds
    bool isLongest = false;  // more is never paid

    WENDLOW_DESCRIBE(UntoldEarningsModel, (BaseModel), (resources, time, isLongest))
};

}  // namespace wendlow
