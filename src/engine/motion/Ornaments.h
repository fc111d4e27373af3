#pragma once

#include <cstdint>
#include <utility>

#include "engine/time/Clock.h"

namespace wendlow {

// Slow ornaments move on in some frames alone, as smooth as they need it and all at the same time: every step costs
// painting, and what moves together is painted once.
class Ornaments {
public:
    static bool MoveNow() {
        constexpr double STEPS_PER_SECOND = 20;
        const Clock& clock = Clock::Current();
        if (clock.GetFrame() != s_frame) {
            s_frame = clock.GetFrame();
            // From half a step on, so that no step begins right when a frame does.
            const auto step = static_cast<int64_t>(clock.GetRealTime() * STEPS_PER_SECOND + 0.5);
            s_moves = step != std::exchange(s_step, step);
        }
        return s_moves;
    }

private:
    static inline uint64_t s_frame = 0;
    static inline int64_t s_step = -1;
    static inline bool s_moves = true;
};

}  // namespace wendlow
