/*
 * Checks dates, weekdays, event progress, timers, counters and flags against the clock and the
 * values kept for the player or session. Date texts go through StudioDate, which turns them into a
 * timestamp, with 0 for no usable date. Forcing a date or weekday leaves the condition alone and
 * shifts the clock by time travel, counted from the real present; forcing a timer, counter or flag
 * writes the stored value instead.
 */
#include "progression/prerequisites/TimePrerequisites.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <ctime>
#include <limits>

#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"

namespace wendlow {

WENDLOW_REGISTER(DayOfWeek)
WENDLOW_REGISTER(TimerEvaluationType)
WENDLOW_REGISTER(StartPrerequisite)
WENDLOW_REGISTER(EndPrerequisite)
WENDLOW_REGISTER(StartEndPrerequisite)
WENDLOW_REGISTER(DaysOfWeekPrerequisite)
WENDLOW_REGISTER(EventTimeProgressPrerequisite)
WENDLOW_REGISTER(SessionTimePrerequisite)
WENDLOW_REGISTER(TimerPrerequisite)
WENDLOW_REGISTER(TimerDatePrerequisite)
WENDLOW_REGISTER(CounterPrerequisite)
WENDLOW_REGISTER(IntervalCounterPrerequisite)
WENDLOW_REGISTER(SessionCounterPrerequisite)
WENDLOW_REGISTER(FlagPrerequisite)

namespace {

// The margin, in seconds, by which travel lands before a start or an end.
constexpr int HOUR = 3600;

// Takes the whole distance from the present, so callers must measure from the time without travel,
// or an earlier trip would be counted twice. Always returns true, which lets a Force() return the
// call directly.
bool TravelBy(int64_t seconds) {
    TimeManager::instance().SetTimeTravelDuration(seconds);
    return true;
}

// From the present, without time travel.
int64_t GetSecondsTo(int64_t timestamp) {
    return timestamp - TimeManager::instance().GetServerTime(true);
}

// For a moment already past the distance is cut to 0, which brings the clock back to the present.
bool TravelForwardTo(int64_t timestamp) {
    return TravelBy(std::max<int64_t>(0, timestamp - TimeManager::instance().GetServerTime(true)));
}

// strptime checks the day only against 31, so "2024-02-30" gets through it, and timegm would
// quietly make it March 1. The tm fields count years from 1900 and months from 0, hence the two
// additions.
bool IsDate(const std::tm& time) {
    return (std::chrono::year(time.tm_year + 1900) / (time.tm_mon + 1) / time.tm_mday).ok();
}

}  // namespace

// --- Dates ---

int64_t StudioDate::Parse(std::string_view text) {
    // strptime needs a terminating zero, which a string_view doesn't promise.
    const std::string date(text);
    for (const char* format : {"%Y-%m-%d", "%m/%d/%Y"}) {
        std::tm time{};
        const char* rest = strptime(date.c_str(), format, &time);
        if (!rest || !IsDate(time))
            continue;
        // Lets "2024-03-05T14:30" be read like the same text with a space.
        if (*rest == 'T')
            ++rest;
        // A format must use up the whole rest. For "2:30 PM" the 24-hour format stops at "PM" and
        // is passed over, and the one with %p then gives 14:30. A space in a format also matches
        // no space at all, so the first one accepts a bare date as midnight.
        for (const char* timeFormat : {" ", " %H:%M ", " %H:%M:%S ", " %I:%M %p ", " %I:%M:%S %p "}) {
            // A fresh copy for each attempt, so that hours read by a format that failed halfway
            // don't stay behind.
            std::tm exact = time;
            const char* end = strptime(rest, timeFormat, &exact);
            if (!end || *end)
                continue;
            // timegm takes the fields as UTC whatever the machine's time zone; getting from there
            // to server time is left to TimeHelper.
            return TimeHelper::ToServerTimestamp(timegm(&exact));
        }
    }
    return 0;
}

int64_t StudioDate::Get(const Object& owner, std::string_view field, const std::string& text) const {
    // Once parsed, the timestamp is kept and a later change of the text has no effect. A failure
    // leaves 0, so the next call parses and warns again.
    if (m_timestamp != 0)
        return m_timestamp;
    if (text.empty()) {
        Log::Warning(fmt::format("Cannot check {}; \"{}\" field is not set.", ClassName(owner), field));
        return 0;
    }
    m_timestamp = Parse(text);
    if (m_timestamp == 0)
        Log::Warning(fmt::format("Cannot check {}; {} not valid \"{}\"", ClassName(owner),
                                 field == "date" ? "\"date\" field is" : "start or end date fields are", text));
    return m_timestamp;
}

bool StartPrerequisite::Check() const {
    const int64_t start = GetTimestamp();
    // Without the first test a date that couldn't be read, being 0, would count as long begun.
    return start >= 1 && Now() >= start;
}

bool StartPrerequisite::Force(bool valid) {
    const int64_t start = GetTimestamp();
    if (start <= 0)
        return false;
    // A start 5000 seconds ago gives -5000 - 3600, so 8600 seconds back. A start 7200 seconds
    // ahead gives 3600, which is cut to 0, for the present already lies before it.
    return valid ? TravelForwardTo(start) : TravelBy(std::min<int64_t>(0, GetSecondsTo(start) - HOUR));
}

bool EndPrerequisite::Check() const {
    const int64_t end = GetTimestamp();
    return end >= 1 && end >= Now();
}

bool EndPrerequisite::Force(bool valid) {
    const int64_t end = GetTimestamp();
    if (end <= 0)
        return false;
    // The end itself still passes Check(), so failing takes one second more.
    return valid ? TravelBy(std::min<int64_t>(0, GetSecondsTo(end) - HOUR)) : TravelForwardTo(int64_t{end} + 1);
}

bool StartEndPrerequisite::IsWithinStartEndTimestamps(int64_t timestamp) const {
    return GetStartTimestamp() <= timestamp && timestamp <= GetEndTimestamp();
}

bool StartEndPrerequisite::Check() const {
    // Both dates must be usable, or a missing start of 0 would leave the range open at the bottom.
    return GetStartTimestamp() >= 1 && GetEndTimestamp() >= 1 && IsWithinStartEndTimestamps(Now());
}

bool StartEndPrerequisite::Force(bool valid) {
    const int64_t target = valid ? GetStartTimestamp() : GetEndTimestamp();
    return target > 0 && TravelForwardTo(valid ? target : target + 1);
}

bool DaysOfWeekPrerequisite::Check() const {
    if (daysOfWeek.empty())
        return WarnFieldNotSet("daysOfWeek");
    return FindDay(TimeHelper::GetStudioDayOfWeek(), true) == 0;
}

// In how many days the first one comes that is listed, or isn't; 7 for none.
unsigned DaysOfWeekPrerequisite::FindDay(std::chrono::weekday today, bool listed) const {
    unsigned days = 0;
    // With only Monday listed and today a Friday, 5 + 3 is 8, and modulo 7 that is 1, Monday: the
    // result is 3. The cast relies on DayOfWeek counting from Sunday as 0, as c_encoding() does.
    while (days < 7 && (std::ranges::find(daysOfWeek, static_cast<DayOfWeek>((today.c_encoding() + days) % 7)) !=
                        daysOfWeek.end()) != listed)
        ++days;
    return days;
}

// Goes on to the next day that is listed, or isn't.
bool DaysOfWeekPrerequisite::Force(bool valid) {
    return !daysOfWeek.empty() &&
           TravelBy(int64_t{FindDay(TimeHelper::GetStudioDayOfWeek(true), valid)} * TimeUtil::SECONDS_PER_DAY);
}

bool EventTimeProgressPrerequisite::Check() const {
    const UserEventScheduleConfig* schedule = UserEventManager::instance().GetEligibleScheduleConfig();
    // An event without length would make the division below one by zero.
    if (!schedule || schedule->GetStartTimestamp() == schedule->GetEndTimestamp())
        return false;
    const double start = schedule->GetStartTimestamp();
    // A fraction and not hundredths, in spite of the name `percent`: from 1000 to 3000, a time of
    // 1500 gives 0.25. `start` is a double so that the division keeps its decimals.
    const double elapsed = (Now() - start) / (schedule->GetEndTimestamp() - start);
    return ComparisonUtil::Compare(elapsed, percent, comparisonType);
}

// Nothing can be changed here; tells only whether a fitting time exists.
bool EventTimeProgressPrerequisite::Force(bool valid) {
    return GetForcedValue(percent, comparisonType, valid).has_value();
}

bool SessionTimePrerequisite::Check() const {
    if (sessionTime == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("sessionTime");
    // Milliseconds to full seconds: 59999 still counts as 59.
    const int64_t seconds = TimeManager::instance().GetTimeSinceGameStart() / 1000;
    return ComparisonUtil::Compare(static_cast<int>(seconds), sessionTime, comparisonType);
}

// --- What is kept with the player ---

bool TimerPrerequisite::Check() const {
    if (key.empty())
        return WarnFieldNotSet("key");
    if (period == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("period");
    if (evaluationType == TimerEvaluationType::None)
        return WarnFieldNotSet("evaluationType");
    const int64_t now = Now();
    const int64_t timer = UserManager::instance().GetTimer(key, gameMode);
    // A timer that starts more than a period from now comes from a clock that has been set right since: it counts as
    // long over. Without a period it may hold the end of something.
    const int64_t start = period > 0 && timer > now + period ? 1 : timer;
    // With a period of 60 and now at 1000, a timer of 5000 becomes a start of 1 and an end of 61.
    // It is 1 because 0 would mean never started.
    const int64_t end = start + period;
    // A timer of 0 passes NotExpired, and also Expired once `now` has reached `period`; the two
    // Started types turn it away.
    switch (evaluationType) {
        case TimerEvaluationType::Expired:
            return now >= end;
        case TimerEvaluationType::NotExpired:
            return start == 0 || now < end;
        case TimerEvaluationType::StartedAndExpired:
            return start > 0 && now >= end;
        case TimerEvaluationType::StartedAndNotExpired:
            return start > 0 && now <= end;
        case TimerEvaluationType::None:
            break;
    }
    return false;
}

bool TimerPrerequisite::Force(bool valid) {
    if (key.empty() || period == ValidatableUtil::UNDEFINED_INT)
        return false;
    const int64_t now = Now();
    UserManager& users = UserManager::instance();
    switch (evaluationType) {
        case TimerEvaluationType::Expired:
        case TimerEvaluationType::StartedAndExpired:
            // Starting exactly a period ago puts the end at `now`, which already counts as
            // expired. A period ahead is the furthest start Check() accepts: with 60 at 1000, 1060
            // is kept and ends at 1120, while 1061 would be taken for a wrong clock.
            return users.SetTimer(key, valid ? now - period : now + period, gameMode);
        case TimerEvaluationType::NotExpired:
            return users.SetTimer(key, valid ? 0 : now - period, gameMode);
        default:
            Log::Warning(fmt::format("Unhandled evaluation type {}", EnumName(evaluationType)));
            return false;
    }
}

bool TimerDatePrerequisite::Check() const {
    const int64_t timestamp = GetTimestamp();
    // A timer of 0 is compared like any other and so lies before every usable date.
    return timestamp >= 1 &&
           ComparisonUtil::Compare(UserManager::instance().GetTimer(key, gameMode), timestamp, comparisonType);
}

bool TimerDatePrerequisite::Force(bool valid) {
    const auto time = GetForcedValue(static_cast<double>(GetTimestamp()), comparisonType, valid);
    // The value went through a double, which is exact for seconds of this size; llrint makes it a
    // whole number again.
    return time && UserManager::instance().SetTimer(key, std::llrint(*time), gameMode);
}

int CounterPrerequisite::GetCounter() const {
    return key.empty() ? 0 : UserManager::instance().GetCounter(key, gameMode);
}

// Compares by content, so two separate objects can match; null never does. A new field that
// affects Check() has to be added here too.
bool CounterPrerequisite::IsEquivalent(const CounterPrerequisite* other) const {
    return other && key == other->key && value == other->value && comparisonType == other->comparisonType &&
           gameMode == other->gameMode;
}

bool CounterPrerequisite::Check() const {
    if (key.empty())
        return WarnFieldNotSet("key");
    if (value == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("value");
    return ComparisonUtil::Compare(UserManager::instance().GetCounter(key, gameMode), value, comparisonType);
}

bool CounterPrerequisite::Force(bool valid) {
    const auto count = GetForcedValue(value, comparisonType, valid);
    return count && UserManager::instance().SetCounter(key, *count, gameMode);
}

// With an interval of 60 and a timer of 1000, 1060 is still inside and 1061 is over, as is 939.
bool IntervalCounterPrerequisite::IsExpired() const {
    // Either way, for the clock may have been set back.
    return std::abs(Now() - UserManager::instance().GetTimer(key)) > interval;
}

bool IntervalCounterPrerequisite::IsWithinCount() const {
    return UserManager::instance().GetCounter(key) < count;
}

// Passes when the interval is over or the count isn't used up: a count of 3 allows counters of 0
// to 2. Neither timer nor counter is changed here, so whoever counts has to restart them.
bool IntervalCounterPrerequisite::Check() const {
    if (key.empty())
        return WarnFieldNotSet("key");
    if (interval == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("interval");
    if (count == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("count");
    return IsExpired() || IsWithinCount();
}

// Failing needs both writes: the timer at now keeps the interval running and the counter at
// `count` uses up the allowance. Either alone could leave the other half of Check() true.
bool IntervalCounterPrerequisite::Force(bool valid) {
    UserManager::instance().SetTimer(key, valid ? 0 : Now());
    UserManager::instance().SetCounter(key, valid ? 0 : count);
    return true;
}

bool SessionCounterPrerequisite::Check() const {
    if (key.empty())
        return WarnFieldNotSet("key");
    if (value == ValidatableUtil::UNDEFINED_INT)
        return WarnFieldNotSet("value");
    return ComparisonUtil::Compare(SessionManager::instance().GetSessionCounter(key), value, comparisonType);
}

bool SessionCounterPrerequisite::Force(bool valid) {
    const auto count = GetForcedValue(value, comparisonType, valid);
    if (count)
        SessionManager::instance().SetSessionCounter(key, *count);
    return count.has_value();
}

bool FlagPrerequisite::Check() const {
    // An empty key reads as a flag that isn't set, without a warning, so it passes when `value` is
    // false.
    return (!key.empty() && UserManager::instance().GetFlag(key, gameMode)) == value;
}

bool FlagPrerequisite::Force(bool valid) {
    // Forcing true stores `value` itself, forcing false its opposite: with `value` false and
    // `valid` false the flag is set.
    return UserManager::instance().SetFlag(key, value == valid, gameMode);
}

}  // namespace wendlow
