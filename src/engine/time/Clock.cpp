/*
 * Keeps game time and real time from a replaceable source. Building a Clock makes it the current
 * one and destroying it restores the one before, so clocks must end in the reverse order of their
 * creation.
 */
#include "engine/time/Clock.h"

#include <algorithm>
#include <chrono>

namespace wendlow {

namespace {

class SystemTimeSource final : public TimeSource {
public:
    double GetRealSeconds() override { return Seconds(std::chrono::steady_clock::now()); }
    double GetUtcSeconds() override { return Seconds(std::chrono::system_clock::now()); }

private:
    template <class Point>
    static double Seconds(Point now) {
        return std::chrono::duration<double>(now.time_since_epoch()).count();
    }
};

Clock* s_current = nullptr;

}  // namespace

Clock::Clock() : Clock(std::make_shared<SystemTimeSource>()) {}

Clock::Clock(std::shared_ptr<TimeSource> source)
    : m_source(std::move(source)), m_previous(s_current), m_start(m_source->GetRealSeconds()) {
    s_current = this;
}

Clock::~Clock() {
    s_current = m_previous;
}

Clock& Clock::Current() {
    if (!s_current) {
        static Clock fallback;
        s_current = &fallback;
    }
    return *s_current;
}

void Clock::BeginFrame() {
    const double now = GetRealTimeNow();
    // Only the step is clamped; m_realTime takes the full time, so the rest of a stall is dropped
    // and not made up later. After 2 s at a time scale of 0.5, real time moves by 2 s and game
    // time by 1/6 s.
    const double step = std::clamp(now - m_realTime, 0.0, MAX_DELTA);
    m_realTime = now;
    m_realDelta = static_cast<float>(step);
    m_delta = static_cast<float>(step * m_timeScale);
    m_gameTime += step * m_timeScale;
    ++m_frame;
}

double Clock::GetRealTimeNow() const {
    return m_source->GetRealSeconds() - m_start;
}

double Clock::GetUtcTime() const {
    return m_source->GetUtcSeconds();
}

}  // namespace wendlow
