#include "engine/app/Application.h"

#include <gtest/gtest.h>

#include "engine/scene/SceneObject.h"

namespace wendlow {

namespace {

constexpr int STEPS = 200;

// Ends the program after a chain of steps, one in each frame.
class ChainOfSteps : public Component {
public:
    std::shared_ptr<const void> hurry = Application::Current().Hurry();

    void OnTick(float) override {
        if (++m_steps == STEPS)
            Application::Current().Quit();
    }

private:
    int m_steps = 0;
};

}  // namespace

// On a display with 60 pictures a second the steps would take more than three.
TEST(ApplicationTest, WhoIsInAHurryDoesNotWaitForTheDisplay) {
    Application application({"ApplicationTest", {64, 64}});
    application.Start([] { SceneObject::Create("object").AddComponent<ChainOfSteps>(); });
    application.Run();
    EXPECT_LT(Clock::Current().GetRealTimeNow(), STEPS / 60. / 2);
}

}  // namespace wendlow
