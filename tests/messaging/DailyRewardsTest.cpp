#include <cstdlib>
#include <ctime>
#include <optional>

#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeUtil.h"
#include "messaging/dailyrewards/DailyRewardConfig.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "messaging/inbox/InboxItemModel.h"
#include "messaging/inbox/InboxManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlayFixture.h"

namespace wendlow {

// A course of seven days: 10 wood each, and 5 gems for those who are premium.
class DailyRewardsTest : public SmallEconomy {
protected:
    static constexpr int DAY = DailyRewardManager::DAY_IN_SECONDS;

    explicit DailyRewardsTest(bool useCalendarDays = false) {
        std::string days;
        for (int i = 0; i < 7; ++i)
            days += std::string(i ? "," : "") +
                    R"({"reward": {"$type": "ResourceReward", "resourceName": "Wood", "amount": 10},
                        "premiumReward": {"$type": "ResourceReward", "resourceName": "Gems", "amount": 5}})";
        WriteConfig("DailyRewardConfig", R"({"useCalendarDays": )" + std::string(useCalendarDays ? "true" : "false") +
                                             R"(, "courseConfigs": [{"days": [)" + days + "]}]}");
        StartEconomy();
        LogWatch log;  // there is neither a shop nor a dialog here
        RunRoutine(rewards, rewards.Initialize());
    }

    // Time passes, and the manager takes its look of every second.
    void Pass(int seconds) {
        NextFrame(seconds);
        rewards.OnTick(1);
    }
    void Claim(int day) {
        LogWatch log;
        const auto& config = rewards.GetCurrentCourseConfig()->days[static_cast<size_t>(day)];
        rewards.ClaimDayFreeReward(config.get(), &Day(day));
        rewards.ClaimDayPremiumReward(config.get(), &Day(day));
    }
    CourseModel& Course() { return *rewards.GetCurrentCourseModel(); }
    DayModel& Day(int day) { return Course().days[static_cast<size_t>(day)]; }
    double Wood() { return resources.GetResourceAmount("Wood"); }
    double Gems() { return resources.GetResourceAmount("Gems"); }
    InboxItemModels& Inbox() { return UserManager::instance().GetUser(GameMode::Default)->inboxItems; }
    // The states of all days, a letter each.
    std::string States() {
        std::string states;
        for (const DayModel& day : Course().days)
            states += "bCxMnc"[day.state];
        return states;
    }

    DailyRewardManager& rewards = DailyRewardManager::instance();
};

TEST_F(DailyRewardsTest, ADayIsPaidOnceHoweverOftenItIsTapped) {
    EXPECT_EQ(rewards.GetUnclaimedRewardsCount(), 1);
    Claim(0);
    Claim(0);
    Claim(1);  // tomorrow's
    EXPECT_EQ(Wood(), 10);
    EXPECT_EQ(Gems(), 0) << "only for those who are premium";
    EXPECT_EQ(rewards.GetUnclaimedRewardsCount(), 0);

    // Nor after a restart, or when the clock goes back and on again.
    RunRoutine(rewards, rewards.Initialize());
    Claim(0);
    TimeManager::instance().SetServerTime(START - 3 * DAY);
    Pass(1);
    Claim(0);
    EXPECT_EQ(Wood(), 10);
    Pass(DAY);
    EXPECT_EQ(States(), "xCbbbbb") << "the next day comes a day later, not three";
    Claim(0);
    Claim(1);
    EXPECT_EQ(Wood(), 20);
}

TEST_F(DailyRewardsTest, NobodyMissesADayBecauseOfAWrongClock) {
    const auto visit = [this](int day, int clockDay) {
        time->SetUtc(START + day * DAY + clockDay * DAY);
        Pass(60);
        const std::string states = States();
        if (const size_t open = states.find('C'); open != std::string::npos)
            Claim(static_cast<int>(open));
        return states;
    };
    EXPECT_EQ(visit(0, 0), "Cbbbbbb");
    EXPECT_EQ(visit(1, 0), "xCbbbbb");
    EXPECT_EQ(visit(2, -30), "xxbbbbb") << "an empty battery";
    EXPECT_EQ(visit(3, 0), "xxCbbbb");
    EXPECT_EQ(visit(4, 9), "xxxMbbb") << "nobody can tell that from an absence";
    EXPECT_EQ(visit(5, 0), "xxxMbbb") << "the clock is set right";
    EXPECT_EQ(visit(7, 0), "xxxCbbb") << "and believed";
    EXPECT_EQ(visit(8, 0), "xxxxCbb");
}

TEST_F(DailyRewardsTest, TheCourseWaitsForWhoeverStaysAway) {
    Pass(3 * DAY);
    EXPECT_EQ(States(), "Cbbbbbb") << "nobody misses the first day";
    Claim(0);
    Pass(4 * DAY);
    EXPECT_EQ(States(), "xMbbbbb");
    EXPECT_EQ(Course().GetScore(), CourseModel::FailIncomplete);
    EXPECT_EQ(Course().GetCurrentDayIndexClamped(), 1);
    Claim(1);
    EXPECT_EQ(Wood(), 10) << "a missed day is closed";
    Pass(DAY);
    EXPECT_EQ(States(), "xMMbbbb");
    EXPECT_EQ(Course().GetScore(), CourseModel::FailComplete);

    // The boost makes up for them.
    rewards.ActivatePremium(1);
    EXPECT_EQ(States(), "CCCbbbb");
    for (int day = 0; day < 3; ++day)
        Claim(day);
    EXPECT_EQ(Wood(), 30);
    EXPECT_EQ(Gems(), 15);
    EXPECT_EQ(States(), "xxxbbbb");
}

TEST_F(DailyRewardsTest, WhatNobodyTookGoesToTheInboxWhenThePremiumCourseEnds) {
    rewards.ActivatePremium(1);
    for (int day = 0; day < 7; ++day) {
        if (day != 2 && day != 4)
            Claim(day);
        Pass(DAY);
    }
    ASSERT_EQ(Inbox().size(), 1u);
    const std::shared_ptr<InboxItemModel> item = Inbox().front();
    EXPECT_TRUE(item->HasTag(DailyRewardManager::UNCLAIMED_TAG));
    EXPECT_EQ(item->unclaimedFreeRewardsCount, 2);
    EXPECT_EQ(item->unclaimedPremiumRewardsCount, 2);
    EXPECT_TRUE(rewards.shouldShowAlertForInboxedRewards);
    EXPECT_FALSE(rewards.IsPremium()) << "the boost was for one course";
    EXPECT_EQ(States(), "Cbbbbbb");

    LogWatch log;
    InboxManager::instance().ClaimInboxItem(item);
    InboxManager::instance().ClaimInboxItem(item);
    EXPECT_EQ(Wood(), 70);
    EXPECT_EQ(Gems(), 35);
}

TEST_F(DailyRewardsTest, TheLastGiftSurvivesTheEndOfTheCourse) {
    for (int day = 0; day < 7; ++day) {
        if (day > 0)
            Pass(DAY);
        if (day < 6)
            Claim(day);
    }
    NextFrame(2 * DAY);  // the game isn't running
    RunRoutine(rewards, rewards.Initialize());
    EXPECT_EQ(States(), "Cbbbbbb");
    ASSERT_EQ(Inbox().size(), 1u);
    EXPECT_EQ(Inbox().front()->unclaimedFreeRewardsCount, 1);
}

TEST_F(DailyRewardsTest, TheNextMonthFollowsInARunningGame) {
    for (int day = 0; day < 7; ++day) {
        Claim(day);
        Pass(DAY);
    }
    EXPECT_EQ(States(), "Cbbbbbb");
    Claim(0);
    EXPECT_EQ(Wood(), 80);
    EXPECT_TRUE(Inbox().empty());
}

TEST_F(DailyRewardsTest, AnEndedSubscriptionPaysItsDaysOutOnce) {
    // The store has taken one back long before its end.
    SubscriptionManager::instance().FullVIPLastDayTime = START + 30 * DAY;
    rewards.VerifyCalendar();
    EXPECT_TRUE(Inbox().empty());

    SubscriptionManager::instance().FullVIPLastDayTime = START + 3 * DAY + 100;
    Pass(4 * DAY);
    ASSERT_EQ(Inbox().size(), 1u);
    EXPECT_EQ(Inbox().front()->unclaimedFreeRewardsCount, 4);
    EXPECT_EQ(Inbox().front()->unclaimedPremiumRewardsCount, 4);
    // The new course began after the subscription's end, though less than a day.
    SubscriptionManager::instance().FullVIPLastDayTime = Course().startTime - 100;
    rewards.VerifyCalendar();
    Pass(DAY);
    EXPECT_EQ(Inbox().size(), 1u);
}

class CalendarPlayTest : public PlayFixture {
protected:
    void SetUp() override { Start(); }
};

TEST_F(CalendarPlayTest, TheLastGiftsOfASubscriptionWaitForWhoOnlyPutTheGameAway) {
    const UserModel& user = *UserManager::instance().GetUser(GameMode::Default);
    ASSERT_TRUE(user.realMoneyCacheData.empty()) << "as after many other purchases";
    SubscriptionManager::instance().StartSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    const DailyRewardManager& rewards = DailyRewardManager::instance();
    ASSERT_TRUE(rewards.HasUnclaimedRewards());
    Do("away " + std::to_string(40 * DailyRewardManager::DAY_IN_SECONDS));
    Do("run 3");
    EXPECT_FALSE(rewards.IsPremium());
    const InboxItemModels& letters = user.inboxItems;
    const auto letter =
        std::ranges::find_if(letters, [](const auto& item) { return item->HasTag(DailyRewardManager::UNCLAIMED_TAG); });
    ASSERT_NE(letter, letters.end());
    EXPECT_EQ((*letter)->unclaimedPremiumRewardsCount, 28);
}

TEST_F(CalendarPlayTest, TodaysGiftIsThereAlsoWhenTheOtherDeviceSavedYesterday) {
    Do("run 3");
    const DailyRewardManager& rewards = DailyRewardManager::instance();
    ASSERT_TRUE(rewards.HasUnclaimedRewards());
    const Connection login =
        SessionManager::userLoadedEvent.Subscribe([&] { rewards.GetCurrentCourseModel()->days.front() = {}; });
    SessionManager::instance().RestartSession(false, false);
    ASSERT_TRUE(RunUntil([] { return GameManager::IsReady(); }));
    Do("run 3");
    EXPECT_TRUE(rewards.HasUnclaimedRewards());
}

TEST_F(CalendarPlayTest, ASubscriptionThatWasRenewedOnItsLastDayPaysUpToItsEnd) {
    constexpr int64_t DAY = DailyRewardManager::DAY_IN_SECONDS;
    UserModel& user = *UserManager::instance().GetUser(GameMode::Default);
    SubscriptionManager& subscriptions = SubscriptionManager::instance();
    subscriptions.StartSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    subscriptions.GetSubscription(SubscriptionManager::FULL_VIP_MONTHLY)->expireDate.seconds += 30 * DAY;
    user.realMoneyCacheData.emplace_back().shopItemName = SubscriptionManager::FULL_VIP_MONTHLY;
    user.realMoneyCacheData.back().timestamp = Now() + 29 * DAY;
    for (const int64_t days : {40, 1}) {
        Do("away " + std::to_string(days * DAY));
        Do("run 3");
    }
    ASSERT_TRUE(DailyRewardManager::instance().IsPremium());
    user.inboxItems.clear();
    Do("away " + std::to_string(40 * DAY));
    Do("run 3");
    const auto letter = std::ranges::find_if(
        user.inboxItems, [](const auto& item) { return item->HasTag(DailyRewardManager::UNCLAIMED_TAG); });
    ASSERT_NE(letter, user.inboxItems.end());
    EXPECT_EQ((*letter)->unclaimedPremiumRewardsCount, 20) << "from the 42nd day to the morning of the 61st";
}

class CalendarDaysTest : public DailyRewardsTest {
protected:
    CalendarDaysTest() : DailyRewardsTest(true) {}
    ~CalendarDaysTest() override { SetZone(m_home ? m_home->c_str() : nullptr); }

    static void SetZone(const char* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }

private:
    const std::optional<std::string> m_home =
        std::getenv("TZ") ? std::optional<std::string>(std::getenv("TZ")) : std::nullopt;
};

TEST_F(CalendarDaysTest, EndAtMidnight) {
    const std::tm local = TimeUtil::GetLocalDateTime(START);
    const int toMidnight = DAY - (local.tm_hour * 3600 + local.tm_min * 60 + local.tm_sec);
    Pass(toMidnight - 60);
    EXPECT_EQ(Course().GetNumDaysSinceStart(), 0);
    EXPECT_EQ(Course().GetSecondsRemainingToNextDay(), 60);
    Claim(0);
    Pass(60);
    EXPECT_EQ(States(), "xCbbbbb");
}

// It ends earlier in the day than the month began.
TEST_F(CalendarDaysTest, AnEndedSubscriptionPaysItsLastMorningToo) {
    SetZone("UTC0");
    rewards.ActivatePremium(1);
    Pass(2 * DAY - 7200);
    EXPECT_EQ(States(), "CCCbbbb");
    rewards.GetDailyRewardModel()->boostDuration = 0;
    SubscriptionManager::instance().FullVIPLastDayTime = Now() + 60;
    NextFrame(3600);
    rewards.VerifyCalendar();
    ASSERT_EQ(Inbox().size(), 1u);
    EXPECT_EQ(Inbox().front()->unclaimedPremiumRewardsCount, 3);
}

// The month began at 0:20 in summer. By 86400 seconds a day it would seem to have begun on the day before.
TEST_F(CalendarDaysTest, TheEndOfSummerTimeCostsNoDay) {
    SetZone("CET-1CEST,M3.5.0,M10.5.0/3");
    TimeManager::instance().SetServerTime(1'824'502'800);  // October 26, 2027
    rewards.GetDailyRewardModel()->Reset();
    rewards.UpdateModel();
    for (int day = 0; day < 3; ++day) {
        Claim(day);
        Pass(day < 2 ? DAY : 8 * DAY);
    }
    EXPECT_EQ(States(), "xxxMbbb");
    Pass(60);
    EXPECT_EQ(States(), "xxxMbbb");
}

TEST_F(CalendarDaysTest, WhoTravelsAndComesEveryDayMissesNone) {
    constexpr int64_t MIDNIGHT = 1'824'508'800;  // October 26, 2027
    // Noon on each date, where the player is.
    const std::pair<const char*, int> visits[] = {{"PST8", 8},   {"PST8", 8}, {"LINT-14", -14}, {"LINT-14", -14},
                                                  {"CET-1", -1}, {"PST8", 8}, {"PST8", 8}};
    for (int day = 0; day < 7; ++day) {
        const auto& [zone, hoursBehind] = visits[day];
        SetZone(zone);
        TimeManager::instance().SetServerTime(MIDNIGHT + day * DAY + (12 + hoursBehind) * 3600);
        if (day == 0)
            rewards.GetDailyRewardModel()->Reset();
        rewards.UpdateModel();
        Claim(day);
    }
    EXPECT_EQ(States(), "xxxxxxx");
}

// A first visit on the island where each day begins, then a flight back to the day before.
TEST_F(CalendarDaysTest, AFlightBackBehindTheFirstDayPaysNothingTwice) {
    SetZone("LINT-14");
    TimeManager::instance().SetServerTime(1'824'549'600);
    rewards.GetDailyRewardModel()->Reset();
    rewards.UpdateModel();
    Claim(0);
    SetZone("PST8");
    Pass(3600);
    EXPECT_EQ(rewards.GetUnclaimedRewardsCount(), 0);
    EXPECT_EQ(States(), "xbbbbbb");
}

TEST_F(DailyRewardsTest, CoursesFollowEachOtherAndBeginAnew) {
    UserManager::instance().GetUser(GameMode::Default)->dailyRewardModel = {};
    DailyRewardConfig config;
    for (int i = 0; i < 2; ++i) {
        config.courseConfigs.push_back(std::make_shared<CourseConfig>());
        config.courseConfigs.back()->days = {std::make_shared<DayConfig>()};
    }
    DailyRewardModel& model = *rewards.GetDailyRewardModel();
    model.Update(&config);
    rewards.ActivatePremium(2);
    model.StartNextCourse(&config);
    EXPECT_EQ(model.currentCourseIndex, 1);
    EXPECT_TRUE(model.IsPremium());
    model.RestartCurrentCourse(&config);
    EXPECT_FALSE(model.IsPremium());
    EXPECT_EQ(model.courses[1].restarts, 1);
    model.StartNextCourse(&config);
    EXPECT_EQ(model.currentCourseIndex, 0);
    EXPECT_EQ(model.courses[1].startTime, 0);
    EXPECT_EQ(model.courses[1].restarts, 1);
}

}  // namespace wendlow
