#include "platform/ServiceClock.h"

#include <gtest/gtest.h>

#include <memory>

#include "engine/time/Clock.h"
#include "platform/Dispatcher.h"
#include "platform/SettingsStore.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {
namespace {

constexpr int64_t NOON = 1'800'000'000;
constexpr int64_t HOUR = 3600, DAY = 24 * HOUR, MONTH = 30 * DAY;

struct Moment {
    const char* what;
    int64_t device;
    int64_t expected;
};

// Each moment is one start of the game, on the same device.
void ExpectTimes(std::initializer_list<Moment> moments) {
    const TemporaryFolder folder;
    const auto source = std::make_shared<ManualTimeSource>(NOON);
    const Clock clock(source);
    Dispatcher dispatcher;
    for (const Moment& moment : moments) {
        SettingsStore settings(folder.path / "settings.db", dispatcher);
        const ServiceClock services(settings);
        source->SetUtc(static_cast<double>(moment.device));
        EXPECT_EQ(ServiceClock::Now() - NOON, moment.expected - NOON) << moment.what;
        source->Advance(120);
        EXPECT_EQ(ServiceClock::Now() - NOON, moment.expected + 120 - NOON) << moment.what << ", and goes on";
    }
}

TEST(ServiceClock, AVisitAfterAnEmptyBatteryTakesNoTimeBack) {
    ExpectTimes({{"right", NOON, NOON},
                 {"reset", 86400, NOON + 120},
                 {"reset once more", 0, NOON + 240},
                 {"an hour later", HOUR, NOON + 240 + HOUR},
                 {"two days later", HOUR + 2 * DAY, NOON + 240 + HOUR + 2 * DAY},
                 {"right again", NOON + 3 * DAY, NOON + 3 * DAY}});
}

TEST(ServiceClock, AClockThatWasAheadIsForgottenAfterADay) {
    ExpectTimes({{"right", NOON, NOON},
                 {"ahead", NOON + MONTH, NOON + MONTH},
                 {"set right", NOON + HOUR, NOON + MONTH + 120},
                 {"later that day", NOON + 9 * HOUR, NOON + MONTH + 120 + 8 * HOUR},
                 {"the day after", NOON + HOUR + DAY, NOON + HOUR + DAY}});
}

TEST(ServiceClock, AClockThatIsSetInStepsLeadsNowhereElse) {
    ExpectTimes({{"right", NOON, NOON},
                 {"reset", 0, NOON + 120},
                 {"set to yesterday", NOON - DAY, NOON - DAY},
                 {"right again", NOON + HOUR, NOON + HOUR}});
}

TEST(ServiceClock, AClockThatIsSetRightToTheMinuteMakesNoLeap) {
    ExpectTimes({{"right", NOON, NOON},
                 {"behind", NOON - 12 * HOUR, NOON + 120},
                 {"right again, but for a minute", NOON + 180, NOON + 180},
                 {"corrected by seconds", NOON + 290, NOON + 290}});
}

}  // namespace
}  // namespace wendlow
