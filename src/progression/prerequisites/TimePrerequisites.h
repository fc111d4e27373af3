#pragma once

#include "core/GameMode.h"
#include "core/utilities/ComparisonUtil.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
WENDLOW_DESCRIBE_ENUM(DayOfWeek, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)

enum class TimerEvaluationType { None, Expired, NotExpired, StartedAndExpired, StartedAndNotExpired };
WENDLOW_DESCRIBE_ENUM(TimerEvaluationType, None, Expired, NotExpired, StartedAndExpired, StartedAndNotExpired)

// A date as configuration writes it: a reading of the studio's clock, as "2031-05-20 18:30:00" or "5/20/2031 18:30",
// the time of day left out for midnight. Kept as server time once it has been read.
class StudioDate {
public:
    // 0 for a text that is no date.
    static int64_t Parse(std::string_view text);
    // 0, with a warning from `owner`, when the text is empty or no date.
    int64_t Get(const Object& owner, std::string_view field, const std::string& text) const;

private:
    mutable int64_t m_timestamp = 0;
};

// Forcing these sets the debug tools' time travel.
class StartPrerequisite : public ValidatablePrerequisite {
public:
    std::string date;

    int64_t GetTimestamp() const { return m_date.Get(*this, "date", date); }
    bool Check() const override;

    WENDLOW_DESCRIBE(StartPrerequisite, (ValidatablePrerequisite), (date))

protected:
    bool Force(bool valid) override;

private:
    StudioDate m_date;
};

class EndPrerequisite : public ValidatablePrerequisite {
public:
    std::string date;

    int64_t GetTimestamp() const { return m_date.Get(*this, "date", date); }
    bool Check() const override;

    WENDLOW_DESCRIBE(EndPrerequisite, (ValidatablePrerequisite), (date))

protected:
    bool Force(bool valid) override;

private:
    StudioDate m_date;
};

class StartEndPrerequisite : public ValidatablePrerequisite {
public:
    std::string start;
    std::string end;

    int64_t GetStartTimestamp() const { return m_start.Get(*this, "start", start); }
    int64_t GetEndTimestamp() const { return m_end.Get(*this, "end", end); }
    static int64_t GetTimestamp(std::string_view date) { return StudioDate::Parse(date); }
    bool IsWithinStartEndTimestamps(int64_t timestamp) const;
    bool Check() const override;

    WENDLOW_DESCRIBE(StartEndPrerequisite, (ValidatablePrerequisite), (start, end))

protected:
    bool Force(bool valid) override;

private:
    StudioDate m_start;
    StudioDate m_end;
};

class DaysOfWeekPrerequisite : public ValidatablePrerequisite {
public:
    std::vector<DayOfWeek> daysOfWeek;  // of the studio

    bool Check() const override;

    WENDLOW_DESCRIBE(DaysOfWeekPrerequisite, (ValidatablePrerequisite), (daysOfWeek))

protected:
    bool Force(bool valid) override;

private:
    unsigned FindDay(std::chrono::weekday today, bool listed) const;
};

// How far the live event is: 0 at its start, 1 at its end.
class EventTimeProgressPrerequisite : public ValidatablePrerequisite {
public:
    double percent = 0;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(EventTimeProgressPrerequisite, (ValidatablePrerequisite), (percent, comparisonType))

protected:
    bool Force(bool valid) override;
};

// How long the game has been running, by the device's clock.
class SessionTimePrerequisite : public BasePrerequisite {
public:
    int sessionTime = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(SessionTimePrerequisite, (BasePrerequisite), (sessionTime, comparisonType))
};

// A time kept with the player, and a period after it.
class TimerPrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    std::string key;
    int period = ValidatableUtil::UNDEFINED_INT;
    TimerEvaluationType evaluationType = TimerEvaluationType::NotExpired;

    bool Check() const override;

    WENDLOW_DESCRIBE(TimerPrerequisite, (ValidatablePrerequisite), (gameMode, key, period, evaluationType))

protected:
    bool Force(bool valid) override;
};

// A time kept with the player, and a fixed date.
class TimerDatePrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    std::string key;
    std::string date;
    std::string comparisonType = "ge";

    int64_t GetTimestamp() const { return m_date.Get(*this, "date", date); }
    bool Check() const override;

    WENDLOW_DESCRIBE(TimerDatePrerequisite, (ValidatablePrerequisite), (gameMode, key, date, comparisonType))

protected:
    bool Force(bool valid) override;

private:
    StudioDate m_date;
};

class CounterPrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    std::string key;
    int value = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    int GetCounter() const;
    bool IsEquivalent(const CounterPrerequisite* other) const;
    bool Check() const override;

    WENDLOW_DESCRIBE(CounterPrerequisite, (ValidatablePrerequisite), (gameMode, key, value, comparisonType))

protected:
    bool Force(bool valid) override;
};

// At most `count` uses in an interval that opens with the first. Whoever uses it keeps a timer and a counter of that
// key.
class IntervalCounterPrerequisite : public ValidatablePrerequisite {
public:
    std::string key;
    int interval = ValidatableUtil::UNDEFINED_INT;
    int count = ValidatableUtil::UNDEFINED_INT;

    bool IsExpired() const;
    bool IsWithinCount() const;
    bool Check() const override;

    WENDLOW_DESCRIBE(IntervalCounterPrerequisite, (ValidatablePrerequisite), (key, interval, count))

protected:
    bool Force(bool valid) override;
};

// A counter that starts anew with each start of the game.
class SessionCounterPrerequisite : public ValidatablePrerequisite {
public:
    std::string key;
    int value = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(SessionCounterPrerequisite, (ValidatablePrerequisite), (key, value, comparisonType))

protected:
    bool Force(bool valid) override;
};

class FlagPrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    std::string key;
    bool value = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(FlagPrerequisite, (ValidatablePrerequisite), (gameMode, key, value))

protected:
    bool Force(bool valid) override;
};

}  // namespace wendlow
