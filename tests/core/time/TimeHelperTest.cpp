#include "core/time/TimeHelper.h"

#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

using std::chrono::sys_days;

int64_t At(std::chrono::year_month_day day, int hours, int minutes = 0, int seconds = 0) {
    return TimeUtil::ToUnixTimestamp(sys_days(day)) + (hours * 60 + minutes) * 60 + seconds;
}

// The studio's clocks are two hours ahead of the server's.
class TimeHelperTest : public PlatformFixture {
protected:
    TimeHelperTest() : PlatformFixture(true) {
        WriteContent("config/TimeConfig.json", R"({"studioTimeOffset": 7200})");
        UserManager::instance().SetUser(std::make_unique<UserModel>());
    }
    static void SetStudioTime(int64_t time) { TimeManager::instance().SetServerTime(time - 7200); }
    static int64_t ToStudio(int64_t serverTime) { return TimeHelper::ToStudioTimestamp(serverTime); }
};

TEST_F(TimeHelperTest, ServerTimeRunsOnWithTheDeviceAndTravels) {
    TimeManager& clocks = TimeManager::instance();
    EXPECT_EQ(clocks.GetServerTime(), 0) << "nobody has told it yet";
    clocks.SetServerTime(1000);
    Frames(1, 60);
    EXPECT_EQ(clocks.GetServerTime(), 1060);
    clocks.SetTimeTravelDuration(3600);
    EXPECT_EQ(clocks.GetServerTime(), 4660);
    EXPECT_EQ(clocks.GetServerTime(true), 1060);
}

TEST_F(TimeHelperTest, ResetsComeAtTheStudiosTimes) {
    using namespace std::chrono;
    const auto wednesday = 2025y / December / 31;
    const auto thursday = 2026y / January / 1;
    struct Case {
        int64_t now, daily, monthly;
    };
    // At five o'clock.
    for (const Case& test : {Case{At(wednesday, 4, 59, 59), At(wednesday, 5), At(thursday, 5)},
                             Case{At(wednesday, 5), At(wednesday, 5), At(thursday, 5)},
                             Case{At(wednesday, 23, 59, 59), At(thursday, 5), At(thursday, 5)},
                             Case{At(thursday, 0), At(thursday, 5), At(2026y / February / 1, 5)}}) {
        SCOPED_TRACE(test.now);
        SetStudioTime(test.now);
        EXPECT_EQ(ToStudio(TimeHelper::GetDailyExpirationServerTime(5 * 3600)), test.daily);
        EXPECT_EQ(ToStudio(TimeHelper::GetMonthlyExpirationServerTime(5 * 3600)), test.monthly);
    }
}

TEST_F(TimeHelperTest, CountdownsAreShort) {
    EXPECT_EQ(TimeUtil::FormatClockRemaining(245), "4:05");
    EXPECT_EQ(TimeUtil::FormatCalendarRemaining(90061, 2, true), "1d 01h");
    EXPECT_EQ(TimeUtil::FormatCalendarRemaining(3725, 0, true), " 01h 02m 05s");
    EXPECT_EQ(TimeUtil::FormatCalendarRemaining(59, 0, false), " 59s");
    EXPECT_EQ(TimeUtil::FormatCalendarRemaining(86400, 0, true), "1d");
    EXPECT_EQ(TimeUtil::FormatCountdown(3725, 2), "01h 02m") << "it stands in sentences";
    EXPECT_EQ(TimeUtil::FormatCalendarRemaining(0, 0, true), "");
}

}  // namespace
}  // namespace wendlow
