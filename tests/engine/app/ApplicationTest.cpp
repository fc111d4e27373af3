#include "engine/app/Application.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <algorithm>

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

// Where the processor draws, only what has changed is painted: the desktop must say what it has lost.
TEST(ApplicationTest, AWindowThatWasCoveredShowsAllOfThePictureAgain) {
    constexpr uint32_t LOST = 0xFF123456;
    Application application({"ApplicationTest", {64, 64}});
    application.Start([] {});
    application.RunFrame();
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_EXPOSED;
    SDL_Window* window = nullptr;
    while (!window)
        window = SDL_GetWindowFromID(++event.window.windowID);
    const SDL_Surface* picture = SDL_GetWindowSurface(window);
    ASSERT_TRUE(picture);
    const auto* pixels = static_cast<const uint32_t*>(picture->pixels);
    SDL_FillRect(SDL_GetWindowSurface(window), nullptr, LOST);
    SDL_PushEvent(&event);
    application.RunFrame();
    EXPECT_EQ(std::count(pixels, pixels + picture->pitch / 4 * picture->h, LOST), 0);
}

}  // namespace wendlow
