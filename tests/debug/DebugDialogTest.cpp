#include "debug/DebugDialog.h"

#include <gmock/gmock.h>

#include <cmath>

#include "core/time/TimeManager.h"
#include "debug/TimeTravelDialog.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "platform/Platform.h"
#include "tests/events/UserEventPlay.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {
namespace {

class DebugDialogTest : public UserEventPlayTest {
protected:
    void StartDevelopmentBuild() {
        driver.reset();
        const std::filesystem::path file = content.path / "data/config/environment.json";
        nlohmann::json environment = nlohmann::json::parse(std::ifstream(file));
        environment["DevelopmentMode"] = true;
        std::ofstream(file) << environment;
        Start();
    }
    DebugDialog& Open() {
        DebugDialog* dialog = nullptr;
        const auto opens = [&dialog] {  // after what the game has to say
            ViewManager::instance().CloseAllDialogs();
            return !PrestigeManager::instance().resetting && GameManager::IsReady() &&
                   (dialog = DialogHelper::DisplayDebugDialog()) != nullptr;
        };
        EXPECT_TRUE(RunUntil(opens));
        Do("run 1");
        return *dialog;
    }
    void Close(DebugDialog& dialog) {
        dialog.Close();
        Do("run 2");
        Do("ready");
    }
    bool HasButton() {
        ViewManager::instance().LoadScreen<MoreScreen>();
        Do("run 2");
        const bool found = Do("texts").find("Workshop") != std::string::npos;
        ViewManager::instance().UnloadActiveScreen();
        Do("run 1");
        return found;
    }
};

TEST_F(DebugDialogTest, PlayersNeverMeetIt) {
    EXPECT_FALSE(HasButton());
    EXPECT_FALSE(DialogHelper::DisplayDebugDialog());
    StartDevelopmentBuild();
    EXPECT_TRUE(HasButton());
}

TEST_F(DebugDialogTest, GrantsAreFiniteAndTimeAddsUp) {
    StartDevelopmentBuild();
    ResourceManager& resources = ResourceManager::instance();
    TimeManager& time = TimeManager::instance();
    DebugDialog& dialog = Open();
    for (int i = 0; i < 3; ++i)
        dialog.AddResource("Points", 8.988465674311579e307);
    EXPECT_TRUE(std::isfinite(resources.GetResourceAmount("Points")));
    EXPECT_TRUE(std::isfinite(resources.GetResourceCareerEarned("Points")));
    dialog.AddTime(86400);
    dialog.AddTime(3600);
    dialog.AddTime(3600);
    dialog.AddTime(-86400);
    EXPECT_EQ(time.GetTimeTravelDuration(), 0);
    Close(dialog);
    EXPECT_EQ(time.GetTimeTravelDuration(), 7200);

    Open().OnTimeTravelClick();
    Do("run 1");
    auto* picker = dynamic_cast<TimeTravelDialog*>(ViewManager::instance().activeDialog());
    ASSERT_TRUE(picker);
    picker->OnCellClicked(86400);
    EXPECT_EQ(time.GetTimeTravelDuration(), 93600);
}

TEST_F(DebugDialogTest, LevelsStayWithinTheirBounds) {
    StartDevelopmentBuild();
    DebugDialog& dialog = Open();
    dialog.ModifyPrestigeDelta(-1000);
    dialog.ModifyPrestigeDelta(2);
    Close(dialog);
    EXPECT_EQ(PrestigeManager::instance().GetTotalPrestigeLevel(), 3);

    DebugDialog& quests = Open();
    quests.OnMakePrestigeReadyClicked();
    EXPECT_TRUE(PrestigeManager::instance().GetReadyForPrestige());
    WorkerManager& workers = WorkerManager::instance();
    const std::string worker = workers.GetAllWorkerConfigs().front()->name;
    quests.ModifyWorkerLevel(worker, -1000);
    EXPECT_EQ(workers.GetWorkerLevel(worker), 0);
    quests.ModifyWorkerLevel(worker, 1000);
    EXPECT_EQ(workers.GetWorkerLevel(worker), workers.GetMaxLevel());
    quests.OnUserButtonPressed("Debug_ThrowNonFatal");
    Do("run 0.1");
    EXPECT_THAT(Platform::Current().crashReporter.GetRecords().Read(),
                testing::Contains(testing::HasSubstr("A test error")));
    // Whoever begins anew takes nothing along of what was meant for the village before.
    quests.ModifyPrestigeDelta(5);
    quests.AddTime(86400);
    quests.OnUserButtonPressed("DebugUser_Reset");
    Do("run 5");
    Do("ready");
    EXPECT_EQ(PrestigeManager::instance().GetTotalPrestigeLevel(), 1);
    EXPECT_EQ(TimeManager::instance().GetTimeTravelDuration(), 0);
}

}  // namespace
}  // namespace wendlow
