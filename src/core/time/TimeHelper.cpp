#include "core/time/TimeHelper.h"

#include <algorithm>
#include <cstdlib>

#include "core/configuration/ConfigManager.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(TimeConfig)

namespace {

std::chrono::sys_days GetStudioDay() {
    return std::chrono::floor<std::chrono::days>(TimeHelper::GetStudioDateTime());
}

int64_t ToServerTime(std::chrono::sys_days studioDay, double timeOfDay) {
    return TimeHelper::ToServerTimestamp(TimeUtil::ToUnixTimestamp(studioDay) + static_cast<int>(timeOfDay));
}

}  // namespace

const TimeConfig* TimeHelper::GetConfig() {
    return ConfigManager::instance().GetConfig<TimeConfig>("config");
}

int TimeHelper::GetStudioTimeOffset() {
    const TimeConfig* config = GetConfig();
    return config ? config->studioTimeOffset : 0;
}

int64_t TimeHelper::GetStudioTime(bool ignoreTimeTravel) {
    return ToStudioTimestamp(TimeManager::instance().GetServerTime(ignoreTimeTravel));
}

TimeHelper::Date TimeHelper::GetStudioDateTime(bool ignoreTimeTravel) {
    return TimeUtil::ToDate(GetStudioTime(ignoreTimeTravel));
}

std::chrono::weekday TimeHelper::GetStudioDayOfWeek(bool ignoreTimeTravel) {
    return std::chrono::weekday(std::chrono::floor<std::chrono::days>(GetStudioDateTime(ignoreTimeTravel)));
}

int64_t TimeHelper::ToServerTimestamp(int64_t studioTimestamp) {
    return studioTimestamp < 1 ? 0 : studioTimestamp - GetStudioTimeOffset();
}

int64_t TimeHelper::ToStudioTimestamp(int64_t serverTimestamp) {
    return serverTimestamp < 1 ? 0 : serverTimestamp + GetStudioTimeOffset();
}

int64_t TimeHelper::GetTimeElapsedSinceEvent(int64_t eventTime) {
    return Now() - eventTime;
}

int64_t TimeHelper::GetTimeRemainingUntilEvent(int64_t eventTime) {
    return eventTime - Now();
}

bool TimeHelper::HasPassed(int64_t eventTime, int period) {
    return std::abs(GetTimeElapsedSinceEvent(eventTime)) >= period;
}

bool TimeHelper::RepairStart(int64_t& start, int64_t* end) {
    const int64_t now = Now();
    if (start <= now)
        return false;
    if (end)
        *end = now + std::max<int64_t>(*end - start, 0);
    start = now;
    return true;
}

int64_t TimeHelper::GetDailyExpirationServerTime(double studioTimeOfDay) {
    const int64_t today = ToServerTime(GetStudioDay(), studioTimeOfDay);
    return today < Now() ? today + TimeUtil::SECONDS_PER_DAY : today;
}

int64_t TimeHelper::GetMonthlyExpirationServerTime(double studioTimeOfDay) {
    const std::chrono::year_month_day today = GetStudioDay();
    const auto nextMonth = today.year() / today.month() / std::chrono::day(1) + std::chrono::months(1);
    return ToServerTime(nextMonth, studioTimeOfDay);
}

}  // namespace wendlow
