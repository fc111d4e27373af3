/*
 * Reads conditions from JSON, as the game's configuration gives them, and checks them against a
 * small economy with its own player and server time. The "$type" of an entry picks its class. Most
 * tests set counters, timers, purchases or the time and then ask Check; one also forces conditions
 * to hold or fail and back again. Where a condition is set up wrongly, the log has to say why.
 */
#include "core/state/UserConfig.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/ValueTypes.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/ProgressPrerequisites.h"
#include "progression/prerequisites/TimePrerequisites.h"
#include "progression/statistics/StatisticManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class PrerequisitesTest : public SmallEconomy {
protected:
    // The files have to be written before StartEconomy. Studio time runs 3600 seconds ahead of
    // UTC, which the tests of dates and weekdays build on.
    PrerequisitesTest() {
        WriteConfig("prestige/Levels", R"([{"name": "One", "maxWorkerLevel": 9, "investments": [
            {"name": "Ship"}, {"name": "Cart"}, {"name": "Mill"}, {"name": "Forge"}]}])");
        WriteConfig("WorkersConfig", R"({"workerFileNames": {"People": false}, "levels": {"cardCosts": [1, 5, 10]}})");
        WriteConfig("workers/People", R"([{"name": "Ann", "rarity": "Common"}, {"name": "Ben", "rarity": "Rare"}])");
        WriteConfig("TimeConfig", R"({"studioTimeOffset": 3600})");
        StartEconomy();
    }

    static Prerequisites Read(std::string_view list) {
        Prerequisites prereqs;
        ReadJson(ValueType::Of<Prerequisites>(), &prereqs, list);
        return prereqs;
    }
    // Puts the object into a list of one, so that single conditions are read the same way as whole
    // lists.
    static std::shared_ptr<IPrerequisite> ReadOne(const std::string& json) { return Read("[" + json + "]").front(); }
    void GoTo(int64_t serverTime) {
        TimeManager::instance().SetServerTime(serverTime);
        NextFrame();
    }
};

TEST_F(PrerequisitesTest, AListStopsAtTheFirstFailure) {
    LogWatch log;
    const Prerequisites prereqs = Read(R"([null, {"$type": "FlagPrerequisite", "key": "Seen"},
        {"$type": "CounterPrerequisite", "key": "Visits", "value": 1}, {"$type": "CounterPrerequisite"}])");
    EXPECT_FALSE(PrerequisiteHelper::CheckPrerequisites(prereqs));
    // The counter "Visits" fails first, so the last entry, which has no key and would log a
    // complaint, isn't reached. The null at the front doesn't make the list fail.
    EXPECT_EQ(log.Take(), "");
    // With types given, only conditions of these types are checked, so the failing counter doesn't
    // matter.
    EXPECT_TRUE(PrerequisiteHelper::CheckPrerequisites(prereqs, {&Type::Of<FlagPrerequisite>()}));
    EXPECT_TRUE(PrerequisiteHelper::CheckPrerequisites({}));
    // Now the counter holds, and the check goes on to the entry without a key, which fails and
    // complains.
    UserManager::instance().SetCounter("Visits", 1);
    EXPECT_FALSE(PrerequisiteHelper::CheckPrerequisites(prereqs));
    EXPECT_EQ(log.Take(), "Cannot check CounterPrerequisite; \"key\" field is not set.");
}

TEST_F(PrerequisitesTest, AWeekendEndsAtTheStudiosMidnight) {
    constexpr int64_t SATURDAY = 1798243200;  // 26 December 2026, where the studio's clocks show 1:00
    constexpr int64_t HOUR = 3600;
    const auto weekend = std::dynamic_pointer_cast<DaysOfWeekPrerequisite>(
        ReadOne(R"({"$type": "DaysOfWeekPrerequisite", "daysOfWeek": ["Saturday", "Sunday"]})"));
    // 46 hours after Saturday 1:00 it is Sunday 23:00 in the studio; 47 hours after, it is Monday
    // 0:00 and the weekend is over.
    for (const auto& [hours, holds] : {std::pair{0, true}, {46, true}, {47, false}}) {
        GoTo(SATURDAY + hours * HOUR);
        EXPECT_EQ(weekend->Check(), holds) << hours;
    }
}

// Each condition, whether it holds for a new player, and whether it can be turned round.
TEST_F(PrerequisitesTest, ConditionsHoldOrFailAndCanBeForced) {
    // A false in the last column marks what can't be forced. Ann's level 4 is such a case, as
    // cardCosts has only three entries. Level 2 can be reached and so is forced both ways.
    const struct {
        const char* json;
        bool holds;
        bool forced = true;
    } cases[] = {
        {R"({"$type": "PrestigeLevelPrerequisite", "prestigeLevel": 1})", true, false},
        {R"({"$type": "PrestigeLevelPrerequisite", "prestigeLevel": 1, "questsCompleted": 2})", false, false},
        {R"({"$type": "InvestmentLevelPrerequisite", "name": "Mill", "level": 0})", true, false},
        {R"({"$type": "InvestmentLevelPrerequisite", "name": "Mill", "level": 3})", false},
        {R"({"$type": "InvestmentActivePrerequisite", "name": "Mill"})", false},
        {R"({"$type": "ResourceAmountPrerequisite", "resourceName": "Points", "amount": 100})", false},
        {R"({"$type": "WorkerLevelPrerequisite", "name": "Ann", "level": 2})", false},
        {R"({"$type": "WorkerLevelPrerequisite", "name": "Ann", "level": 4})", false, false},
        {R"({"$type": "AnyWorkerLevelPrerequisite", "level": 2})", false},
        {R"({"$type": "WorkerCardSurplusPrerequisite", "minimumSurplus": 3})", false},
        {R"({"$type": "StatisticPrerequisite", "name": "Jumps"})", true},
        {R"({"$type": "StatisticPrerequisite", "name": "Jumps", "type": "Day", "value": 5})", false},
        {R"({"$type": "CounterPrerequisite", "key": "Visits", "value": 3, "comparisonType": "lt"})", true},
        {R"({"$type": "SessionCounterPrerequisite", "key": "Visits", "value": 3})", false},
        {R"({"$type": "FlagPrerequisite", "key": "Seen", "value": true})", false},
        {R"({"$type": "TimerPrerequisite", "key": "Rest", "period": 60})", true},
        {R"({"$type": "TimerPrerequisite", "key": "Rest", "period": 60, "evaluationType": "StartedAndExpired"})",
         false},
        {R"({"$type": "TimerDatePrerequisite", "key": "Rest", "date": "2030-01-01"})", false},
        {R"({"$type": "IntervalCounterPrerequisite", "key": "Videos", "interval": 60, "count": 2})", true},
        {R"({"$type": "StartPrerequisite", "date": "2030-01-01"})", false},
        {R"({"$type": "EndPrerequisite", "date": "2030-01-01 12:00"})", true},
        {R"({"$type": "DaysOfWeekPrerequisite", "daysOfWeek": ["Saturday", "Sunday"]})", false},
        {R"({"$type": "RealMoneySpentInTimePeriodPrerequisite", "value": 500})", false},
        {R"({"$type": "ComplexPrerequisite", "operatorType": "and", "prereqs": [
              {"$type": "FlagPrerequisite", "key": "A", "value": true}, {"$type": "FlagPrerequisite", "key": "B"}]})",
         false}};
    for (const auto& [json, holds, forced] : cases) {
        // Each case gets a new player, since forcing changes the state that later cases would
        // start from.
        SetPlayer(std::make_unique<UserModel>());
        NextFrame();
        const auto prerequisite = ReadOne(json);
        EXPECT_EQ(prerequisite->Check(), holds) << json;
        if (!forced)
            continue;
        // The cast throws if the condition can't be forced at all, so such cases have to be
        // skipped above.
        auto& validatable = dynamic_cast<IValidatable&>(*prerequisite);
        // First the opposite of what a new player has, then back, so both directions are tried
        // whatever the case starts with.
        for (const bool target : {!holds, holds}) {
            EXPECT_TRUE(target ? validatable.TryValidate() : validatable.TryInvalidate()) << json;
            NextFrame();
            EXPECT_EQ(prerequisite->Check(), target) << json;
        }
    }
}

TEST_F(PrerequisitesTest, DatesAreReadByTheStudiosClock) {
    // The studio is an hour ahead, so its midnight is 23:00 of the day before.
    constexpr int MIDNIGHT = 1893456000 - 3600;
    for (const char* date : {"2030-01-01", "2030-01-01T00:00:00", "1/1/2030 12:00 AM", " 2030-01-01 00:00 "})
        EXPECT_EQ(StudioDate::Parse(date), MIDNIGHT) << date;
    // 0 stands for no date. Midnight of 1970-01-01 would be -3600 by the studio's clock, before
    // the epoch, and counts as none too.
    for (const char* wrong : {"", "soon", "2030-02-30", "2030-01-01 25:00", "1970-01-01"})
        EXPECT_EQ(StudioDate::Parse(wrong), 0) << wrong;

    const auto start = ReadOne(R"({"$type": "StartPrerequisite", "date": "2030-01-01"})");
    const auto end = ReadOne(R"({"$type": "EndPrerequisite", "date": "2030-01-01"})");
    // Both ends belong to the range: on the very second of the date, start and end hold together.
    for (const int distance : {-1, 0, 1}) {
        GoTo(MIDNIGHT + distance);
        EXPECT_EQ(start->Check(), distance >= 0) << distance;
        EXPECT_EQ(end->Check(), distance <= 0) << distance;
    }
    LogWatch log;
    EXPECT_FALSE(ReadOne(R"({"$type": "StartPrerequisite", "date": "soon"})")->Check());
    EXPECT_EQ(log.Take(), "Cannot check StartPrerequisite; \"date\" field is not valid \"soon\"");
}

TEST_F(PrerequisitesTest, TimersEndOnTheSecond) {
    const int start = static_cast<int>(START);
    UserManager::instance().SetTimer("Rest", start);
    for (const int elapsed : {59, 60, 61, -1000}) {  // the last by a clock that was ahead
        // A start more than one period ahead counts as over. Otherwise a timer set by a clock that
        // ran ahead would block until the time caught up: here 1000 seconds instead of 60.
        const bool isOver = elapsed >= 60 || elapsed < -60;
        GoTo(start + elapsed);
        const auto check = [](const char* type) {
            return ReadOne(R"({"$type": "TimerPrerequisite", "key": "Rest", "period": 60, "evaluationType": ")" +
                           std::string(type) + "\"}")
                ->Check();
        };
        EXPECT_EQ(check("Expired"), isOver);
        EXPECT_EQ(check("StartedAndExpired"), isOver);
        EXPECT_EQ(check("NotExpired"), !isOver);
        // At exactly 60 seconds this holds together with "StartedAndExpired". Of the four kinds,
        // it is the only one that still counts the last second as running.
        EXPECT_EQ(check("StartedAndNotExpired"), !isOver || elapsed == 60);
    }
}

TEST_F(PrerequisitesTest, MoneyIsSummedUpOrAveragedOverTheLastPurchases) {
    UserManager& users = UserManager::instance();
    UserConfig config;
    config.maxRealMoneyCacheData = 3;
    // The manager keeps a pointer to a local object, so it has to be reset at the end of the test,
    // before the object is gone.
    users.config = &config;
    const auto check = [](const std::string& fields) {
        return ReadOne(R"({"$type": "RealMoneySpentInTimePeriodPrerequisite", "period": 60, )" + fields + "}")->Check();
    };
    // Without any purchase the value is 0, so "at most 0" holds.
    EXPECT_TRUE(check(R"("value": 0, "comparisonType": "le")"));
    users.TryAddRealMoneyCache(900, "", "", {});
    GoTo(static_cast<int>(START) + 61);  // that one is too old now
    users.TryAddRealMoneyCache(400, "", "", {});
    users.TryAddRealMoneyCache(599, "", "", {});
    // Without an evaluationType the average counts: (400 + 599) / 2 = 499.5, which reaches 499 but
    // not 500. With the 900 still in it, the average would be 633 and the next check would fail.
    EXPECT_TRUE(check(R"("value": 499)"));
    EXPECT_FALSE(check(R"("value": 500)"));
    EXPECT_TRUE(check(R"("value": 999, "evaluationType": "Accumulative", "comparisonType": "eq")"));
    users.config = nullptr;
}

TEST_F(PrerequisitesTest, ConditionsOnPlatformAndModeHoldWhereTheyAreMet) {
    // A case without a warning expects silence, as the log is compared for each one. So an empty
    // list of platforms fails quietly, while a missing list fails with a complaint.
    const struct {
        const char* json;
        bool holds;
        const char* warning = "";
    } cases[] = {
        {R"({"$type": "PlatformPrerequisite", "platforms": ["Android", "Linux"]})", true},
        {R"({"$type": "PlatformPrerequisite", "platforms": []})", false},
        {R"({"$type": "PlatformPrerequisite"})", false,
         "Cannot check PlatformPrerequisite; \"platforms\" field is not set."},
        {R"({"$type": "DisabledPrerequisite"})", false},
        {R"({"$type": "GameModePrerequisite"})", false},
        {R"({"$type": "GameModePrerequisite", "gameMode": "Default"})", true},
        {R"({"$type": "IsMicroeventActive"})", false},
        {R"({"$type": "SubscriptionGroupActivePrerequisite", "subscriptionGroup": "VIP"})", true},
        {R"({"$type": "IAPBundleActivePrerequisite", "name": "Nothing", "active": false})", false},
        {R"({"$type": "AdHocOfferPrerequisite", "name": "Nothing"})", true},
    };
    for (const auto& [json, holds, warning] : cases) {
        LogWatch log;
        EXPECT_EQ(ReadOne(json)->Check(), holds) << json;
        EXPECT_EQ(log.Take(), warning) << json;
    }
}

TEST_F(PrerequisitesTest, ARewardsLimitGates) {
    const auto room = ReadOne(R"({"$type": "RewardLimitPrerequisite",
                                  "limitedReward": {"$type": "WorkerCardReward", "workerName": "Ann", "count": 1}})");
    // The 16 are the sum of cardCosts, 1 + 5 + 10. With 15 cards the one of the reward still fits;
    // with the next card the limit is reached, and the condition fails.
    WorkerManager::instance().ModifyWorkerCards("Ann", 14);  // 15 of 16 with the one that made the record
    EXPECT_TRUE(room->Check());
    WorkerManager::instance().ModifyWorkerCards("Ann", 1);
    EXPECT_FALSE(room->Check());
}

}  // namespace wendlow
