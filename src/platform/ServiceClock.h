#pragma once

#include <cstdint>

namespace wendlow {

class SettingsStore;

// The time that hosted services would tell, though only the device's clock is here. When that is set back, as after an
// empty battery, time goes on from where it was until the clock has caught up. A clock that stays behind for a day is
// taken to be right, and what was ahead of it to be wrong, unless it tells a time before there was this game.
class ServiceClock {
public:
    explicit ServiceClock(SettingsStore& settings);
    ~ServiceClock();

    // Seconds since 1970.
    static int64_t Now();
    // The last moment, in this time, at which the device's clock was found behind; 0 if it wasn't at this or the last
    // start. It lies ahead of now when that clock has turned out to be right.
    static int64_t GetBehindUntil();

private:
    void Follow(int64_t deviceTime);
    void Store();

    SettingsStore& m_settings;
    ServiceClock* m_previous;
    int64_t m_time;         // as last told
    int64_t m_deviceTime;   // at that moment
    int64_t m_behindSince;  // by the device's clock
    int64_t m_behindUntil;
    int64_t m_storedTime = 0;
};

}  // namespace wendlow
