#pragma once

#include <cstdint>
#include <limits>

#include "core/state/BaseModel.h"

namespace wendlow {

// The saved state of an ability; it stays after the ability has ended, for the cooldown. Times of the server.
class AbilityModel : public BaseModel {
public:
    static constexpr int FOREVER = std::numeric_limits<int>::max();

    int64_t startTime = 0;  // of the window in which the longest duration counts
    int64_t endTime = 0;    // or FOREVER
    int effectsStackCount = 0;

    bool RunsAt(int64_t time) const { return time < endTime || endTime == FOREVER; }

    WENDLOW_DESCRIBE(AbilityModel, (BaseModel), (startTime, endTime, effectsStackCount))
};

}  // namespace wendlow
