#pragma once

#include <gtest/gtest.h>

#include "app/GameDriver.h"
#include "engine/time/Clock.h"
#include "tests/platform/TemporaryFolder.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

// The whole game, played by commands. Every start takes up what the player has left on the device.
class PlayFixture : public testing::Test {
protected:
    // Friday, the 15th of January 2027, in the morning, unless the game has run before.
    virtual void Start() {
        driver = std::make_unique<GameDriver>(GameDriver::Options{folder.path, {540, 960}, utcSeconds, contentFolder});
        Do("ready");
        Do("skip-tutorials");
    }
    // Nothing is saved, and nobody is told.
    void Kill(double secondsAway = 0) {
        utcSeconds = Clock::Current().GetUtcTime() + secondsAway;
        driver.reset();
        Start();
    }
    std::string Do(const std::string& command) {
        const GameDriver::Answer answer = driver->Execute(command);
        EXPECT_TRUE(answer.ok) << command << ": " << answer.text;
        return answer.text;
    }
    template <class Condition>
    bool RunUntil(Condition condition, int seconds = 120) {
        for (int i = 0; i < seconds * 10 && !condition(); ++i)
            Do("run 0.1");
        return condition();
    }
    // As a player who closes whatever opens.
    template <class Condition>
    bool CloseDialogsUntil(Condition condition, int seconds = 60) {
        return RunUntil(
            [&condition] {
                if (condition())
                    return true;
                if (BaseDialog* dialog = ViewManager::instance().activeDialog())
                    dialog->Close();
                return false;
            },
            seconds);
    }
    void CloseDialogs() {
        CloseDialogsUntil([] { return false; }, 10);
    }

    TemporaryFolder folder;
    std::filesystem::path contentFolder;  // if the test has its own
    double utcSeconds = 1'800'000'000;
    std::unique_ptr<GameDriver> driver;
};

}  // namespace wendlow
