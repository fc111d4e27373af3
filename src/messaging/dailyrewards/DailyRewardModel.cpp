#include "messaging/dailyrewards/DailyRewardModel.h"

#include <algorithm>
#include <chrono>

#include "backend/analytics/AnalyticsHelper.h"
#include "backend/analytics/FeatureAnalyticsEvents.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "messaging/dailyrewards/DailyRewardConfig.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "platform/ServiceClock.h"

namespace wendlow {

WENDLOW_REGISTER(DayModel)
WENDLOW_REGISTER(CourseModel)
WENDLOW_REGISTER(DailyRewardModel)

namespace {

constexpr int DAY = DailyRewardManager::DAY_IN_SECONDS;

bool UsesCalendarDays() {
    const DailyRewardConfig* config = DailyRewardManager::instance().config;
    return config && config->useCalendarDays;
}

std::chrono::sys_days GetDate(int64_t serverTime, int offset) {
    return std::chrono::floor<std::chrono::days>(TimeUtil::ToDate(serverTime + offset));
}

}  // namespace

// --- A day

void DayModel::Reset() {
    hasClaimedFreeReward = hasClaimedPremiumReward = false;
    state = Blocked;
}

bool DayModel::CanClaimFreeReward(bool isPremium) const {
    return !hasClaimedFreeReward && (state == Claimable || (state == Missed && isPremium));
}

bool DayModel::CanClaimPremiumReward(bool isPremium) const {
    return !hasClaimedPremiumReward && isPremium && (state == Claimable || state == Missed);
}

void DayModel::ClaimReward(bool claimFreeReward, bool claimPremiumReward) {
    const bool isPremium = DailyRewardManager::instance().IsPremium();
    hasClaimedFreeReward |= claimFreeReward;
    hasClaimedPremiumReward |= claimPremiumReward && isPremium;
    if (hasClaimedFreeReward && (hasClaimedPremiumReward || !isPremium))
        state = Claimed;
}

// --- A course

int CourseModel::GetNumDaysSinceStart() const {
    if (startTime == 0) {
        Log::Error("Cannot calculate # of days since course start, startTime is not set.");
        return -1;
    }
    return GetDayAt(Now());
}

int CourseModel::GetDayAt(int64_t time) const {
    if (!UsesCalendarDays())
        return static_cast<int>((time - startTime) / DAY);
    const auto passed = GetDate(time, TimeUtil::GetLocalOffset(time)) - GetDate(startTime, GetStartOffset());
    return std::max(static_cast<int>(passed.count()), 0);  // the player may have flown back behind the first day
}

int CourseModel::GetStartOffset() const {
    return startOffset == UNKNOWN_OFFSET ? TimeUtil::GetLocalOffset(startTime) : startOffset;
}

int CourseModel::GetCurrentDayIndexClamped() const {
    return std::min(GetNumDaysSinceStart(), static_cast<int>(days.size()) - 1);
}

bool CourseModel::IsAfterLastDay() const {
    return GetNumDaysSinceStart() >= static_cast<int>(days.size());
}

int CourseModel::LastUnblockedDayIndex(int maxDayIndexToCheck) const {
    int index = std::min(maxDayIndexToCheck, static_cast<int>(days.size()) - 1);
    while (index >= 0 && days[index].state == DayModel::Blocked)
        --index;
    return std::max(index, -1);
}

int CourseModel::CountDays(int state) const {
    return static_cast<int>(std::ranges::count(days, state, &DayModel::state));
}

int CourseModel::GetNumDaysLoggedIn() const {
    return CountDays(DayModel::Claimable) + CountDays(DayModel::Claimed) + CountDays(DayModel::CompletelyMissed);
}

bool CourseModel::MissedDaysOverLimit() const {
    return CountDays(DayModel::Missed) > 1;
}

CourseModel::Score CourseModel::GetScore() const {
    const auto all = static_cast<int>(days.size());
    const int loggedIn = GetNumDaysLoggedIn();
    const bool isOver = IsAfterLastDay();
    if (loggedIn == all)
        return isOver ? PerfectComplete : PerfectIncomplete;
    if (loggedIn + CountDays(DayModel::Blocked) >= all)
        return PerfectIncomplete;
    return isOver || MissedDaysOverLimit() ? FailComplete : FailIncomplete;
}

double CourseModel::GetSecondsRemainingToNextDay() const {
    if (startTime == 0)
        return 0;
    if (!UsesCalendarDays())
        return startTime + (GetCurrentDayIndexClamped() + 1) * DAY - Now();
    std::tm midnight = TimeUtil::GetLocalDateTime(Now());
    ++midnight.tm_mday;
    midnight.tm_hour = midnight.tm_min = midnight.tm_sec = 0;
    midnight.tm_isdst = -1;
    return static_cast<double>(std::mktime(&midnight) - Now());
}

void CourseModel::Reset(int64_t newStartTime) {
    startTime = newStartTime;
    startOffset = UNKNOWN_OFFSET;
    std::ranges::for_each(days, &DayModel::Reset);
    if (startTime != 0)
        ++restarts;
    DailyRewardManager::instance().UpdateAnalyticsCourseClaimFlags(*this);
}

void CourseModel::Update(const CourseConfig* courseConfig) {
    if (startTime == 0 || days.empty())
        return;
    startOffset = GetStartOffset();
    while (MoveStart()) {
    }
    const int today = GetCurrentDayIndexClamped();
    const bool isPremium = DailyRewardManager::instance().IsPremium();
    OpenDays(today, isPremium);
    if (courseConfig)
        ReportUnlockedRewards(*courseConfig, today, isPremium);
    DailyRewardManager::instance().UpdateAnalyticsCourseClaimFlags(*this);
}

// Makes up for days on which nothing could go on; true when the start has moved, and has to be looked at again.
bool CourseModel::MoveStart() {
    const auto count = static_cast<int>(days.size());
    // The clock was set back: today is the last day that was reached before, or what was missed by the wrong clock.
    const bool missedFuture = ServiceClock::GetBehindUntil() > Now() && CountDays(DayModel::Missed) > 0;
    if (startTime > Now() || missedFuture) {
        for (DayModel& day : days)
            if (day.state == DayModel::Missed)
                day.state = DayModel::Claimable;
        startTime = Now() - int64_t{DAY} * std::max(LastUnblockedDayIndex(count - 1), 0);
        startOffset = TimeUtil::GetLocalOffset(Now());
        return false;
    }
    const int sinceStart = GetNumDaysSinceStart();
    if (sinceStart >= count && days.back().state == DayModel::Blocked) {
        startTime += int64_t{DAY} * (sinceStart - count + 1);
        return true;
    }
    if (DailyRewardManager::instance().IsPremium())
        return false;
    const int today = std::min(sinceStart, count - 1);
    const int lastReached = LastUnblockedDayIndex(today);
    if (lastReached < 0 || lastReached >= today)
        return false;
    const int holdDay = FindHoldDay(lastReached, today);
    if (holdDay >= today)
        return false;
    for (int day = holdDay + 1; day <= today; ++day)
        days[day].state = DayModel::Blocked;
    startTime += int64_t{DAY} * (today - holdDay);
    return true;
}

// The day on which the course waits for a player who wasn't there.
int CourseModel::FindHoldDay(int lastReached, int today) {
    DayModel& last = days[lastReached];
    DayModel& next = days[lastReached + 1];
    // Who came while the clock was behind has missed nothing since.
    const int64_t behindUntil = ServiceClock::GetBehindUntil();
    if (behindUntil > startTime && GetDayAt(behindUntil) >= lastReached)
        return last.state == DayModel::Claimed ? lastReached + 1 : lastReached;
    if (last.state == DayModel::Claimed) {
        if (lastReached + 1 != today)
            next.state = DayModel::Missed;
        return lastReached + 1;
    }
    if (lastReached == 0)
        return 0;
    if (last.state == DayModel::Missed) {
        next.state = DayModel::Missed;
        return lastReached + 1;
    }
    if (last.state == DayModel::Claimable)
        last.state = DayModel::Missed;
    return lastReached;
}

void CourseModel::OpenDays(int today, bool isPremium) {
    for (int i = 0; i <= today; ++i) {
        DayModel& day = days[i];
        const bool isOpen = isPremium ? day.state != DayModel::Claimed || !day.hasClaimedPremiumReward
                                      : day.state == DayModel::Blocked || day.state == DayModel::CompletelyMissed;
        if (isOpen)
            day.state = DayModel::Claimable;
    }
}

void CourseModel::ReportUnlockedRewards(const CourseConfig& courseConfig, int today, bool isPremium) const {
    const DailyRewardManager& manager = DailyRewardManager::instance();
    const auto report = [&](int day, const std::shared_ptr<IReward>& reward, std::string_view action) {
        DailyRewardsAnalyticsEvent event;
        event.courseAction = std::string(action);
        event.dayName = std::to_string(day + 1);
        event.unlockedReward = manager.GetClaimedRewardStringForAnalytics(reward.get());
        event.boostActive = isPremium;
        event.courseRestartedCount = restarts;
        AnalyticsHelper::TrackEvent(event);
    };
    const int last = std::min(today, static_cast<int>(courseConfig.days.size()) - 1);
    for (int i = 0; i <= last; ++i)
        if (days[i].CanClaimFreeReward(isPremium) && !manager.GetAnalyticsFreeRewardClaimFlag(*this, i))
            report(i, courseConfig.days[i]->reward, DailyRewardsAnalyticsEvent::ACTION_UNLOCK_FREE_REWARD);
    for (int i = 0; i <= last; ++i)
        if (days[i].CanClaimPremiumReward(isPremium) && !manager.GetAnalyticsPremiumRewardClaimFlag(*this, i))
            report(i, courseConfig.days[i]->premiumReward, DailyRewardsAnalyticsEvent::ACTION_UNLOCK_PREMIUM_REWARD);
}

// --- The calendar

CourseModel* DailyRewardModel::GetCurrentCourse() {
    const auto index = static_cast<size_t>(currentCourseIndex);
    return currentCourseIndex >= 0 && index < courses.size() ? &courses[index] : nullptr;
}

void DailyRewardModel::Update(const DailyRewardConfig* config) {
    if (!config)
        return;
    if (courses.empty() && !config->courseConfigs.empty()) {
        for (const auto& courseConfig : config->courseConfigs)
            courses.emplace_back().days.resize(courseConfig->days.size());
        Reset();
    }
    for (size_t i = 0; i < std::min(courses.size(), config->courseConfigs.size()); ++i)
        courses[i].Update(config->courseConfigs[i].get());
    modelUpdated.Raise(*this);
}

void DailyRewardModel::Reset() {
    for (CourseModel& course : courses)
        course.Reset(0);
    currentCourseIndex = 0;
    if (!courses.empty())
        courses.front().startTime = Now();
}

void DailyRewardModel::UpdateElapsedBoostCourses() {
    if (boostDuration >= 1 && ++boostElapsedCourses >= boostDuration)
        boostElapsedCourses = boostDuration = 0;
}

void DailyRewardModel::RestartCurrentCourse(const DailyRewardConfig* config) {
    if (CourseModel* course = GetCurrentCourse()) {
        course->Reset(Now());
        UpdateElapsedBoostCourses();
        DailyRewardsAnalyticsEvent event;
        event.courseAction = "CourseFailed";
        event.boostActive = DailyRewardManager::instance().IsPremium();
        event.courseRestartedCount = course->restarts;
        AnalyticsHelper::TrackEvent(event);
    }
    Update(config);
}

void DailyRewardModel::StartNextCourse(const DailyRewardConfig* config) {
    if (courses.empty())
        return;
    UpdateElapsedBoostCourses();
    currentCourseIndex = (currentCourseIndex + 1) % static_cast<int>(courses.size());
    if (currentCourseIndex == 0)
        Reset();
    else
        courses[currentCourseIndex].startTime = Now();
    Update(config);
}

}  // namespace wendlow
