#include "ui/navigation/FrameRateCounter.h"

#include <cmath>

#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(FrameRateCounter)

void FrameRateCounter::OnTick(float) {
    const double now = Clock::Current().GetRealTime();
    ++m_frames;
    if (now - m_since < 0.5)
        return;
    SetText(text, std::to_string(std::lround(m_frames / (now - m_since))));
    m_frames = 0;
    m_since = now;
}

}  // namespace wendlow
