#include "core/time/TargetFrameRateYielder.h"

#include "engine/time/Clock.h"

namespace wendlow {

TargetFrameRateYielder::TargetFrameRateYielder(int targetFrameRate)
    : m_secondsPerFrame(1.0 / targetFrameRate),
      m_nextYieldTime(Clock::Current().GetRealTimeNow() + m_secondsPerFrame) {}

bool TargetFrameRateYielder::Check() {
    const double now = Clock::Current().GetRealTimeNow();
    if (now < m_nextYieldTime)
        return false;
    m_nextYieldTime = now + m_secondsPerFrame;
    return true;
}

}  // namespace wendlow
