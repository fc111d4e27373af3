#pragma once

#include <cstdint>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: the device's clock is taken for the server's.
class TimeManager : public BaseManager<TimeManager> {
public:
    void Initialize() { initialized = true; }
    int64_t GetServerTime(bool ignoreTimeTravel) const;
    int64_t GetElapsedTimeInMillis() const;
};

}  // namespace wendlow
