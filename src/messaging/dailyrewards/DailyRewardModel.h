#pragma once

#include <vector>

#include "core/state/BaseModel.h"
#include "engine/base/Event.h"

namespace wendlow {

class CourseConfig;
class DailyRewardConfig;

class DayModel : public BaseModel {
public:
    // Saved as its number.
    enum State {
        Blocked,  // not yet reached
        Claimable,
        Claimed,
        Missed,  // the course waits here
        Next,    // shown for the day after today, never kept
        CompletelyMissed,
    };

    bool hasClaimedFreeReward = false;
    bool hasClaimedPremiumReward = false;
    int state = Blocked;

    void Reset();
    bool CanClaimFreeReward(bool isPremium) const;
    bool CanClaimPremiumReward(bool isPremium) const;
    void ClaimReward(bool claimFreeReward, bool claimPremiumReward);

    WENDLOW_DESCRIBE(DayModel, (BaseModel), (hasClaimedFreeReward, hasClaimedPremiumReward, state))
};

// How the player gets on with one course. Without the boost, players who stay away find the course waiting on the day
// that they missed: its start moves on by the days away.
class CourseModel : public BaseModel {
public:
    enum Score { PerfectComplete, PerfectIncomplete, FailComplete, FailIncomplete };
    static constexpr int UNKNOWN_OFFSET = -1;

    int64_t startTime = 0;             // of the server; 0: not started
    int startOffset = UNKNOWN_OFFSET;  // of local time where the course began: travelling costs no day
    std::vector<DayModel> days;
    int restarts = 0;

    // The index of today; -1 before the start.
    int GetNumDaysSinceStart() const;
    int GetDayAt(int64_t time) const;  // after the start
    int GetCurrentDayIndexClamped() const;
    bool IsAfterLastDay() const;
    int LastUnblockedDayIndex(int maxDayIndexToCheck) const;  // -1: none
    int GetNumDaysLoggedIn() const;
    bool MissedDaysOverLimit() const;
    Score GetScore() const;
    double GetSecondsRemainingToNextDay() const;

    void Reset(int64_t newStartTime);
    // Moves the days on to today.
    void Update(const CourseConfig* courseConfig);

    WENDLOW_DESCRIBE(CourseModel, (BaseModel), (startTime, startOffset, days, restarts))

private:
    int GetStartOffset() const;
    int CountDays(int state) const;
    bool MoveStart();
    int FindHoldDay(int lastReached, int today);
    void OpenDays(int today, bool isPremium);
    void ReportUnlockedRewards(const CourseConfig& courseConfig, int today, bool isPremium) const;
};

// The calendar of daily rewards, with one course of days after the other.
class DailyRewardModel : public BaseModel {
public:
    static inline Event<DailyRewardModel&> modelUpdated;

    int currentCourseIndex = 0;
    int boostElapsedCourses = 0;
    int boostDuration = 0;  // in courses; 0: no boost
    std::vector<CourseModel> courses;

    CourseModel* GetCurrentCourse();
    bool IsPremium() const { return boostDuration != 0 && boostElapsedCourses < boostDuration; }

    void Update(const DailyRewardConfig* config);
    void Reset();
    void RestartCurrentCourse(const DailyRewardConfig* config);
    void StartNextCourse(const DailyRewardConfig* config);
    void UpdateElapsedBoostCourses();

    WENDLOW_DESCRIBE(DailyRewardModel, (BaseModel), (currentCourseIndex, boostElapsedCourses, boostDuration, courses))
};

}  // namespace wendlow
