#pragma once

#include <cstdint>

#include "core/managers/BaseManager.h"

namespace wendlow {

// The clock of every schedule of the game: whole seconds since 1970, as the backend last told them and running on with
// the device's clock. 0 until the backend has told them.
class TimeManager : public BaseManager<TimeManager> {
public:
    void Initialize();

    // Worked out once a frame, with the debug tools' time travel added, unless that is to be ignored.
    int64_t GetServerTime(bool ignoreTimeTravel = false);
    void SetServerTime(int64_t value);
    bool isServerTimeLoaded() const;
    bool isSynchronizedWithServerTime() const;

    // Kept with the main game's player.
    int64_t GetTimeTravelDuration() const;
    void SetTimeTravelDuration(int64_t value);
    void TimeTravel(int64_t value);
    int64_t GetGlobalCreatedAtTime() const;
    void SetGlobalCreatedAtTime(int64_t value);
    int64_t GetGlobalSavedAtTime() const;
    void SetGlobalSavedAtTime(int64_t value);

    // Since the start, in game time.
    int GetElapsedTimeInMillis() const;
    // Since the start, by the device's clock.
    int64_t GetTimeSinceGameStart() const;

private:
    double m_startTime = 0;
    double m_startGameTime = 0;
    uint64_t m_serverTimeCachedFrame = 0;
    int64_t m_cachedServerTime = 0;
    int64_t m_serverTime = 0;
    int64_t m_deviceTimeWhenServerTimeWasSet = 0;
};

// The server's time, as nearly all features mean it.
inline int64_t Now() {
    return TimeManager::instance().GetServerTime();
}

}  // namespace wendlow
