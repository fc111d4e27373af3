#include "core/time/TimeUtil.h"

#include <fmt/format.h>

#include <algorithm>
#include <ctime>

#include "platform/ServiceClock.h"

namespace wendlow {

int64_t TimeUtil::GetDeviceTime() {
    return ServiceClock::Now();
}

std::tm TimeUtil::GetLocalDateTime(int64_t eventTime) {
    const std::time_t time = eventTime;
    std::tm local{};
    localtime_r(&time, &local);
    return local;
}

int TimeUtil::GetLocalOffset(int64_t eventTime) {
    return static_cast<int>(GetLocalDateTime(eventTime).tm_gmtoff);
}

std::string TimeUtil::FormatClockRemaining(int64_t secondsRemaining) {
    return fmt::format("{}:{:02}", secondsRemaining / 60 % 60, secondsRemaining % 60);
}

std::string TimeUtil::FormatCalendarRemaining(int64_t secondsRemaining, int displayPrecision, bool leadingZeros) {
    if (secondsRemaining <= 0)
        return {};
    const int64_t days = secondsRemaining / SECONDS_PER_DAY;
    std::string text = days > 0 ? fmt::format("{}{}", days, dayUnit) : std::string();
    int count = days > 0 ? 1 : 0;
    const std::pair<int64_t, char> parts[] = {
        {secondsRemaining / 3600 % 24, 'h'}, {secondsRemaining / 60 % 60, 'm'}, {secondsRemaining % 60, 's'}};
    for (const auto& [number, unit] : parts) {
        if (number == 0 || (displayPrecision > 0 && count >= displayPrecision))
            continue;
        text += fmt::format("{}{}{}", leadingZeros && number < 10 ? " 0" : " ", number, unit);
        ++count;
    }
    return text;
}

std::string TimeUtil::FormatCountdown(int64_t secondsRemaining, int displayPrecision, bool leadingZeros) {
    const std::string text =
        FormatCalendarRemaining(std::max<int64_t>(secondsRemaining, 1), displayPrecision, leadingZeros);
    return text.substr(text.starts_with(' '));
}

}  // namespace wendlow
