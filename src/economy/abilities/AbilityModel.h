#pragma once

#include "core/state/BaseModel.h"

namespace wendlow {

// The saved state of an ability; it stays after the ability has ended, for the cooldown. Times of the server.
class AbilityModel : public BaseModel {
public:
    int startTime = 0;  // of the window in which the longest duration counts
    int endTime = 0;    // the largest int: never
    int effectsStackCount = 0;

    WENDLOW_DESCRIBE(AbilityModel, (BaseModel), (startTime, endTime, effectsStackCount))
};

}  // namespace wendlow
