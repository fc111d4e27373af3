#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

#include "engine/motion/Curve.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "tests/support/Allocations.h"

namespace wendlow {
namespace {

class TweenTest : public testing::Test {
protected:
    void Step(double seconds) {
        source->Advance(seconds);
        clock.BeginFrame();
        Tween::UpdateAll();
    }
    Vec2 Position() const { return object.GetRect().GetAnchoredPosition(); }

    std::shared_ptr<ManualTimeSource> source = std::make_shared<ManualTimeSource>(0);
    Clock clock{source};
    Scene scene;
    SceneObject& object = SceneObject::Create("box");
};

TEST_F(TweenTest, StartsFromWhatTheObjectShowsWhenItsDelayIsOver) {
    int completed = 0;
    Tween::MoveX(object, 100, 0.2f).SetDelay(0.1f).OnComplete([&] { ++completed; });
    Step(0.05);
    object.GetRect().SetAnchoredPosition({50, 7});
    Step(0.15);
    EXPECT_NEAR(Position().x, 75, 0.01);
    EXPECT_EQ(Position().y, 7);
    EXPECT_EQ(completed, 0);
    Step(0.15);
    EXPECT_EQ(Position(), (Vec2{100, 7}));
    EXPECT_EQ(completed, 1);
    Step(0.1);
    EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, LoopsCarryTheRestOfAFrameOver) {
    struct Case {
        TweenLoop loop;
        int passes;
        double steps, expected;
        bool running;
    };
    for (const Case& c : {Case{TweenLoop::PingPong, 2, 3, 0.5, true},
                          {TweenLoop::PingPong, 2, 4, 0, false},
                          {TweenLoop::PingPong, Tween::ENDLESS, 5, 0.5, true},
                          {TweenLoop::Restart, 2, 3, 0.5, true},
                          {TweenLoop::Restart, 2, 4, 1, false},
                          {TweenLoop::Restart, 3, 5, 0.5, true}}) {
        float value = -1;
        const Tween tween = Tween::Value(object, 0, 1, 0.125f, [&](float v) { value = v; }).SetLoop(c.loop, c.passes);
        for (int i = 0; i < c.steps; ++i)
            Step(0.0625);
        EXPECT_NEAR(value, c.expected, 1e-4) << int(c.loop) << " " << c.passes << " " << c.steps;
        EXPECT_EQ(tween.IsRunning(), c.running);
        tween.Cancel();
    }
}

TEST_F(TweenTest, CancelledPausedAndOrphanedTweensStandStill) {
    int completed = 0;
    const auto count = [&] { ++completed; };
    const Tween paused = Tween::Rotate(object, 90, 0.1f).OnComplete(count);
    paused.Pause();
    Step(0.2);
    EXPECT_EQ(object.GetRect().GetRotation(), 0);
    paused.Resume();
    Step(0.05);
    EXPECT_NEAR(object.GetRect().GetRotation(), 45, 0.01);
    Tween::CancelAll(object);
    EXPECT_FALSE(paused.IsRunning());

    SceneObject& other = SceneObject::Create("other");
    Tween::Scale(other, 2, 0.1f).OnComplete(count);
    Tween::MoveX(other, 10, 0.1f).Pause();
    other.DestroyNow();
    Step(0.2);
    EXPECT_EQ(completed, 0);
    EXPECT_EQ(Tween::GetRunningCount(), 0u);
}

TEST_F(TweenTest, RealTimeRunsOnWhileTheGameStands) {
    clock.SetTimeScale(0);
    Tween::MoveX(object, 10, 0.1f);
    Tween::MoveY(object, 10, 0.1f).SetRealTime();
    Step(0.2);
    EXPECT_EQ(Position(), (Vec2{0, 10}));
    Tween::CancelAll(object);
}

TEST_F(TweenTest, TweensWithTheSameElapsedTimeAndDirectionKeepStep) {
    float first = 0, second = 0;
    Tween::Value(object, 0, 1, 0.25f, [&](float v) { first = v; }).SetLoop(TweenLoop::PingPong);
    Step(0.3125);
    Tween::Value(object, 0, 1, 0.25f, [&](float v) { second = v; })
        .SetLoop(TweenLoop::PingPong)
        .SetElapsed(0.1875f)
        .SetBackwards(true);
    Step(0.25);
    EXPECT_NEAR(first, 0.25f, 1e-4);
    EXPECT_EQ(first, second);
    Tween::CancelAll(object);
}

TEST_F(TweenTest, CallbacksMayCancelAndStartTweens) {
    Tween self;
    int steps = 0;
    self = Tween::Value(object, 0, 1, 1, [&](float) {
        ++steps;
        self.Cancel();
        for (int i = 0; i < 600; ++i)
            Tween::Scale(object, 2, 0.01f);
    });
    Step(0.1);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(Tween::GetRunningCount(), 600u);
    Step(0.1);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(Tween::GetRunningCount(), 0u);
}

TEST_F(TweenTest, FiveHundredAndFiftyAtOnceAllocateNothing) {
    Tween::Scale(object, 1, 0.1f);  // whoever is first remembered gets a mark
    Step(0.1);
    const Allocations allocations;
    float sum = 0;
    for (int i = 0; i < 550; ++i)
        Tween::Scale(object, 2, 0.5f).SetEase(Ease::OutBack).OnStep([&sum](float share) { sum += share; });
    for (int i = 0; i < 60; ++i)
        Step(1.0 / 60);
    const size_t count = allocations.Count();
    EXPECT_EQ(count, 0u);
    EXPECT_EQ(Tween::GetRunningCount(), 0u);
    EXPECT_GT(sum, 0);
}

TEST(CurveTest, FollowsItsKeysAndReportsBadOnes) {
    struct Case {
        const char* text;
        float time, expected;
    };
    for (const Case& c : {Case{"0.5", 9, 0.5f},
                          {"1 10, 3 20", 0, 10},
                          {"1 10, 3 20", 2, 15},
                          {"1 10, 3 20 InQuad", 2, 12.5f},
                          {"1 10, 3 20 Step", 2.9f, 10},
                          {"1 10, 3 20", 9, 20},
                          {"0 0, 2 4 loop", 5, 2},
                          {"0 0, 2 4 pingpong", 3.5f, 1},
                          {"0 0, 1 5, 1 7, 2 9", 1, 7}}) {
        Curve curve;
        std::string error;
        ASSERT_TRUE(Curve::Parse(c.text, curve, error)) << error;
        EXPECT_NEAR(curve.Evaluate(c.time), c.expected, 1e-4) << c.text << " at " << c.time;
    }
    for (const char* text : {"", "0 1,", "0 x", "0 1 Wobbly", "0 1 Linear 2", "inf nan"}) {
        Curve curve(3);
        std::string error;
        EXPECT_FALSE(Curve::Parse(text, curve, error)) << text;
        EXPECT_EQ(curve.Evaluate(0), 3);
    }
}

TEST(EaseTest, EveryEaseIsContinuousAndReachesItsEnd) {
    for (int i = 0; i < static_cast<int>(Ease::Step); ++i) {
        const Ease ease = static_cast<Ease>(i);
        EXPECT_EQ(ApplyEase(ease, 0), 0);
        EXPECT_EQ(ApplyEase(ease, 1), 1);
        for (int j = 0; j < 1000; ++j)
            EXPECT_NEAR(ApplyEase(ease, j / 1000.f), ApplyEase(ease, (j + 1) / 1000.f), 0.012f) << i << " " << j;
    }
}

TEST(EaseTest, SmoothDampArrivesWithoutPassingTheTarget) {
    float value = 0, velocity = 0;
    for (int i = 0; i < 300; ++i) {
        const float next = SmoothDamp(value, 1, velocity, 0.5f, 1 / 60.f);
        EXPECT_GE(next, value);
        EXPECT_LE(next, 1);
        value = next;
    }
    EXPECT_NEAR(value, 1, 1e-4);
}

}  // namespace
}  // namespace wendlow
