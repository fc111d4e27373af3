#pragma once

#include <gtest/gtest.h>

#include <memory>

#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"

namespace wendlow {

// A scene of its own on a clock that only the test moves.
class SceneFixture : public testing::Test {
protected:
    static constexpr double START = 1'800'000'000;

    std::shared_ptr<ManualTimeSource> time = std::make_shared<ManualTimeSource>(START);
    Clock clock{time};
    Scene scene;

    void Frames(int count, double seconds = 1.0 / 60) {
        for (int i = 0; i < count; ++i) {
            time->Advance(seconds);
            clock.BeginFrame();
            scene.Update();
            scene.EndFrame();
        }
    }
    template <class Condition>
    bool FramesUntil(Condition condition, int most = 10'000) {
        for (int i = 0; i < most && !condition(); ++i)
            Frames(1);
        return condition();
    }
};

}  // namespace wendlow
