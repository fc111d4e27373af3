/*
 * Tells a time that carries on when the device's clock is set back. Asking moves it: Now hands the
 * device time to Follow, which compares it with the last one. Both times are stored, so that a
 * change between two runs is noticed too.
 */
#include "platform/ServiceClock.h"

#include <string_view>
#include <utility>

#include "engine/time/Clock.h"
#include "platform/SettingsStore.h"

namespace wendlow {

namespace {

constexpr std::string_view TIME = "ClockTime";
constexpr std::string_view DEVICE_TIME = "ClockDeviceTime";
constexpr std::string_view BEHIND_SINCE = "ClockBehindSince";
constexpr int64_t STORING_INTERVAL = 60;
constexpr int64_t DAY = 86400;
constexpr int64_t TOLERANCE = 300;               // clocks differ, and people set them by the minute
constexpr int64_t GAME_MADE_AT = 1'796'083'200;  // December 2026: an earlier time is never right

ServiceClock* s_currentClock = nullptr;

}  // namespace

// A stored time more than 300 seconds ahead of the device's means that the clock was behind when
// last stored. A minute is added because about that much may have gone unstored: 10000 against
// 9000 gives 10060.
ServiceClock::ServiceClock(SettingsStore& settings)
    : m_settings(settings),
      m_previous(std::exchange(s_currentClock, this)),
      m_time(settings.GetInt(TIME, 0)),
      m_deviceTime(settings.GetInt(DEVICE_TIME, 0)),
      m_behindSince(settings.GetInt(BEHIND_SINCE, 0)),
      m_behindUntil(m_time - m_deviceTime > TOLERANCE ? m_time + STORING_INTERVAL : 0) {}

ServiceClock::~ServiceClock() {
    s_currentClock = m_previous;
}

int64_t ServiceClock::Now() {
    const auto deviceTime = static_cast<int64_t>(Clock::Current().GetUtcTime());
    if (!s_currentClock)
        return deviceTime;
    s_currentClock->Follow(deviceTime);
    return s_currentClock->m_time;
}

int64_t ServiceClock::GetBehindUntil() {
    return s_currentClock ? s_currentClock->m_behindUntil : 0;
}

// With both times at 10000, a drop of the device to 5000 leaves the told time at 10000, and a
// later 5010 makes it 10010. A drop to 9800 is within the tolerance and is simply followed.
void ServiceClock::Follow(int64_t deviceTime) {
    const int64_t passed = deviceTime - m_deviceTime;
    const bool isSetBack = passed < -TOLERANCE;
    m_deviceTime = deviceTime;
    if (isSetBack) {
        m_behindUntil = m_time;
        m_settings.SetInt(BEHIND_SINCE, m_behindSince = deviceTime);
    } else if (deviceTime >= m_time - TOLERANCE) {
        m_time = deviceTime;
    } else {
        m_behindUntil = m_time += passed;
        if (deviceTime >= GAME_MADE_AT && deviceTime - m_behindSince >= DAY)
            m_time = deviceTime;
    }
    // A setback makes the difference negative, which alone would put off storing until the clock
    // had caught up.
    if (isSetBack || deviceTime - m_storedTime >= STORING_INTERVAL)
        Store();
}

// A game that is killed between the two reads a clock that is behind by the interval at most.
void ServiceClock::Store() {
    m_settings.SetInt(TIME, m_time);
    m_settings.SetInt(DEVICE_TIME, m_storedTime = m_deviceTime);
}

}  // namespace wendlow
