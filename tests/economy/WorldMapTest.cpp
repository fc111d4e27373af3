#include <gtest/gtest.h>

#include "app/GameDriver.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "economy/worldmap/WorldMapCell.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "tests/platform/TemporaryFolder.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

class WorldMapTest : public testing::Test {
protected:
    WorldMapTest() { Log::SetConsoleLevel(LogKind::Error); }
    ~WorldMapTest() override { Log::SetConsoleLevel(LogKind::Warning); }

    void Run(std::string_view command) {
        const GameDriver::Answer answer = driver.Execute(command);
        ASSERT_TRUE(answer.ok) << command << ": " << answer.text;
    }
    void CloseDialogs() {
        for (int i = 0; i < 40; ++i) {
            ViewManager::instance().CloseAllDialogs();
            Run("run 0.25");
        }
    }
    void OpenMapAtLevel(int level) {
        Run("ready");
        Run("skip-tutorials");
        PrestigeManager::instance().Prestige(level - PrestigeManager::instance().GetTotalPrestigeLevel(), false);
        CloseDialogs();
        ASSERT_TRUE(GameManager::IsReady());
        WorldMapScreen::Open();
        Run("run 1");
    }
    static WorldMapScreen& Map() { return dynamic_cast<WorldMapScreen&>(*ViewManager::instance().activeScreen()); }
    static WorldMapCell& Cell(int level) { return *Map().GetMapCellForPrestigeLevel(level); }

    TemporaryFolder folder;
    GameDriver driver{{folder.path}};
};

TEST_F(WorldMapTest, ShowsHowFarThePlayerIsAndWalksThere) {
    OpenMapAtLevel(3);
    EXPECT_TRUE(Cell(2).hasCompletedCell);
    EXPECT_EQ(Map().GetActiveMapCell(), &Cell(3));
    EXPECT_FALSE(Cell(4).hasCompletedCell || Cell(4).isActiveMapCell);
    EXPECT_EQ(Cell(4).data->previousCellName, Cell(3).data->cellName);
    EXPECT_EQ(Map().GetMapCellForPrestigeLevel(99), nullptr);
    // The path leads down from the summit.
    EXPECT_LT(Cell(3).linePercentage, Cell(2).linePercentage);
    EXPECT_GT(Cell(12).linePercentage, -0.1f);

    EXPECT_EQ(Map().GetFurthestPrestigeLevel(1), 1) << "the marker is still on its way";
    int arrivals = 0;
    const Connection connection = Map().onAnimationCompleteEvent.Subscribe([&](WorldMapScreen&) { ++arrivals; });
    Run("run 10");
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Map().GetFurthestPrestigeLevel(1), 3);

    Run("tap menuButton");
    Run("run 1");
    EXPECT_EQ(ViewManager::instance().activeScreen(), nullptr);
}

TEST_F(WorldMapTest, PaysEachTerraceOnceHoweverTheDialogCloses) {
    OpenMapAtLevel(2);
    const double before = ResourceManager::instance().GetResourceAmount("Premium");
    ASSERT_TRUE(Cell(1).CanClaimReward());
    EXPECT_FALSE(Cell(2).CanClaimReward());
    Run("run 10");
    Run("tap MapSegment_Meadow/nodeContainerRect/WorldMapCellNode/progressBarButton");
    const double after = ResourceManager::instance().GetResourceAmount("Premium");
    EXPECT_GT(after, before);
    CloseDialogs();
    Cell(1).TryClaimReward();
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Premium"), after);
    EXPECT_TRUE(Cell(1).HasClaimedReward());
}

}  // namespace
}  // namespace wendlow
