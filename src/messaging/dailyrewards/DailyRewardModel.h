#pragma once

#include <vector>

#include "core/state/BaseModel.h"

namespace wendlow {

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

    WENDLOW_DESCRIBE(DayModel, (BaseModel), (hasClaimedFreeReward, hasClaimedPremiumReward, state))
};

class CourseModel : public BaseModel {
public:
    int startTime = 0;  // 0: not started
    std::vector<DayModel> days;
    int restarts = 0;

    WENDLOW_DESCRIBE(CourseModel, (BaseModel), (startTime, days, restarts))
};

// The calendar of daily rewards, with one course of days after the other.
class DailyRewardModel : public BaseModel {
public:
    int currentCourseIndex = 0;
    int boostElapsedCourses = 0;
    int boostDuration = 0;  // in courses; 0: no boost
    std::vector<CourseModel> courses;

    WENDLOW_DESCRIBE(DailyRewardModel, (BaseModel), (currentCourseIndex, boostElapsedCourses, boostDuration, courses))
};

}  // namespace wendlow
