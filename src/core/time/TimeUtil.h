#pragma once

#include <chrono>
#include <string>

namespace wendlow {

// Dates and counts of seconds since 1970, and the countdown texts.
class TimeUtil {
public:
    static constexpr int SECONDS_PER_DAY = 86400;

    static int64_t ToUnixTimestamp(std::chrono::sys_seconds date) { return date.time_since_epoch().count(); }
    static std::chrono::sys_seconds ToDate(int64_t timestamp) {
        return std::chrono::sys_seconds(std::chrono::seconds(timestamp));
    }
    static int64_t GetDeviceTime();  // goes on when the clock is set back
    // The clock reading of the device's time zone.
    static std::tm GetLocalDateTime(int64_t eventTime);
    static int GetLocalOffset(int64_t eventTime);  // in seconds, ahead of UTC

    // Minutes and seconds, as "4:05".
    static std::string FormatClockRemaining(int64_t secondsRemaining);
    static inline std::string dayUnit = "d";  // of the player's language; the other units are the same everywhere
    // As "1d 1h"; at most `displayPrecision` parts, or all for 0. Every part but the days begins with a blank.
    static std::string FormatCalendarRemaining(int64_t secondsRemaining, int displayPrecision, bool leadingZeros);
    // The same without the first blank, for labels and sentences. Never empty: it ends at one second.
    static std::string FormatCountdown(int64_t secondsRemaining, int displayPrecision, bool leadingZeros = true);
};

}  // namespace wendlow
