#include "core/time/TimeScaleManager.h"

#include "core/time/TargetFrameRateYielder.h"
#include "tests/support/LogWatch.h"
#include "tests/support/SceneFixture.h"

namespace wendlow {

using TimeScaleTest = SceneFixture;

TEST_F(TimeScaleTest, TheLastFactorAppliesAndItsEndRestoresTheOneBefore) {
    LogWatch log;
    TimeScaleManager& scales = TimeScaleManager::instance();
    EXPECT_TRUE(scales.TryAddTimeScale("Slow", 0.5f));
    EXPECT_TRUE(scales.TryAddTimeScale("Pause", 0));
    EXPECT_FALSE(scales.TryAddTimeScale("Pause", 2));
    EXPECT_EQ(clock.GetTimeScale(), 0);
    EXPECT_TRUE(scales.TryRemoveTimeScale("Pause"));
    EXPECT_EQ(clock.GetTimeScale(), 0.5f);
    EXPECT_FALSE(scales.TryRemoveTimeScale("Pause"));
    EXPECT_EQ(log.messages.size(), 2u);
    scales.GetObject().DestroyNow();
    EXPECT_EQ(clock.GetTimeScale(), 1);
}

TEST_F(TimeScaleTest, TheFrameIsGivenBackOnceItsTimeIsUsedUp) {
    TargetFrameRateYielder yielder;
    EXPECT_FALSE(yielder.Check());
    time->Advance(0.066);
    EXPECT_FALSE(yielder.Check());
    time->Advance(0.001);
    EXPECT_TRUE(yielder.Check());
    EXPECT_FALSE(yielder.Check());
}

}  // namespace wendlow
