#pragma once

#include <chrono>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class TimeConfig : public Object {
public:
    int studioTimeOffset = 0;  // seconds from server time to studio time

    WENDLOW_DESCRIBE(TimeConfig, (), (studioTimeOffset))
};

// Server time as the studio's clocks show it, in which the game's schedules are written, and the moments at which
// daily and monthly things begin anew. Times of day are seconds after the studio's midnight.
class TimeHelper {
public:
    using Date = std::chrono::sys_seconds;

    static const TimeConfig* GetConfig();
    static int GetStudioTimeOffset();

    static int64_t GetStudioTime(bool ignoreTimeTravel = false);
    static Date GetStudioDateTime(bool ignoreTimeTravel = false);
    static std::chrono::weekday GetStudioDayOfWeek(bool ignoreTimeTravel = false);
    // 0 for a time that isn't set.
    static int64_t ToServerTimestamp(int64_t studioTimestamp);
    static int64_t ToStudioTimestamp(int64_t serverTimestamp);

    static int64_t GetTimeElapsedSinceEvent(int64_t eventTime);
    static int64_t GetTimeRemainingUntilEvent(int64_t eventTime);
    // Whether the event is so many seconds away, either way: the clock may have been set back.
    static bool HasPassed(int64_t eventTime, int period);
    // After the clock was set back, what is saved may begin in the future and would go on for years. It begins now
    // instead, and its end moves along. Tells whether that was needed.
    static bool RepairStart(int64_t& start, int64_t* end = nullptr);

    // The next moment in server time, which may be now.
    static int64_t GetDailyExpirationServerTime(double studioTimeOfDay);
    // In the next studio month, always.
    static int64_t GetMonthlyExpirationServerTime(double studioTimeOfDay);
};

}  // namespace wendlow
