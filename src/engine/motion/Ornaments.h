#pragma once

#include <cmath>

#include "engine/time/Clock.h"

namespace wendlow {

// Slow ornaments move on in some frames alone, as smooth as they need it and all at the same time: every step costs
// painting, and what moves together is painted once.
class Ornaments {
public:
    static bool MoveNow() {
        constexpr double STEPS_PER_SECOND = 20;
        const Clock& clock = Clock::Current();
        const double now = clock.GetRealTime();
        return std::floor(now * STEPS_PER_SECOND) !=
               std::floor((now - clock.GetUnscaledDeltaTime()) * STEPS_PER_SECOND);
    }
};

}  // namespace wendlow
