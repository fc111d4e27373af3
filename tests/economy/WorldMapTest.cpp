/*
 * Plays the started game through its commands and checks the world map: progress, markers,
 * bonuses, rewards and signs. Most tests begin with OpenMapAtLevel, which starts the game, raises
 * the player's level, clears the dialogs and opens the map. It returns while the marker is still
 * walking, so a test can look at the map before the arrival and, after running on, once more
 * behind it. Map and Cell look up the active screen afresh on each call and need the map to be
 * open.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "economy/resources/ResourceManager.h"
#include "economy/worldmap/MilestoneProgressionMarkCell.h"
#include "economy/worldmap/WorldMapCell.h"
#include "economy/worldmap/WorldMapNode.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "tests/support/ContentCopy.h"
#include "tests/support/PlayFixture.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {
namespace {

class WorldMapTest : public PlayFixture {
protected:
    void OpenMapAtLevel(int level) {
        ReachLevel(level);
        OpenMap();
    }
    void ReachLevel(int level) {
        Start();
        // Prestige takes the number of levels to climb, not the one to reach: from 1 to 3 it gets
        // 2.
        PrestigeManager::instance().Prestige(level - PrestigeManager::instance().GetTotalPrestigeLevel(), false);
        CloseDialogs();
        ASSERT_TRUE(GameManager::IsReady());
    }
    void OpenMap() {
        WorldMapScreen::Open();
        // Long enough for the screen to open and too short for the marker to arrive; several tests
        // rely on both.
        Do("run 1");
    }
    // The cast to a reference throws when another kind of screen is active, so a wrong screen
    // can't pass unnoticed.
    static WorldMapScreen& Map() { return dynamic_cast<WorldMapScreen&>(*ViewManager::instance().activeScreen()); }
    // Only for levels that are on the map: for others the lookup gives null, as the test below
    // expects of 99.
    static WorldMapCell& Cell(int level) { return *Map().GetMapCellForPrestigeLevel(level); }
    static void ExpectProgress(int level, int done, int steps) {
        const SceneObject& sign = Cell(level).mapNode->GetObject();
        const auto* bar = sign.FindDescendant("achievedLevelProgressBar")->GetComponent<ProgressBarBehaviour>();
        const SceneObject* marks = sign.FindDescendant("milestoneMarksCellLayout");
        EXPECT_EQ(bar->GetCurrentValue(), done);
        EXPECT_EQ(bar->GetMaxValue(), steps);
        // The sign draws one mark for each step, so the marks must agree with the bar's maximum.
        EXPECT_EQ(marks->GetComponent<MilestoneProgressionMarkCellLayout>()->GetCellCount(), steps);
    }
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
    Do("run 10");
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(Map().GetFurthestPrestigeLevel(1), 3);

    const SceneObject* lock = Cell(3).GetObject().FindDescendant("MapLockIcon");
    Do("tap 180 910");  // the way back, and then the market's tab
    // So short that the map is still closing when the second tap falls on the same place.
    Do("run 0.1");
    Do("tap 180 910");
    Do("run 1");
    EXPECT_EQ(ViewManager::instance().activeScreen(), nullptr) << "the second tap was meant for the map, too";
    WorldMapScreen::Open();
    Do("run 1");
    ASSERT_NE(lock, nullptr);
    EXPECT_FALSE(lock->IsActiveInHierarchy()) << "what has opened stays open";
}

TEST_F(WorldMapTest, EachDistrictHasAMarkerThatTellsWhatItMultiplies) {
    OpenMapAtLevel(6);
    Do("run 20");
    std::string marks;
    for (int level = 1; level <= 12; ++level) {
        const SceneObject& marker = *Cell(level).GetObject().FindDescendant("districtMarker");
        const auto shows = [&](const char* part) { return marker.FindDescendant(part)->IsActiveInHierarchy(); };
        // The first part that shows decides: v for complete, x for locked, ! for the arrow and a
        // dot for none of them.
        marks += shows("completeIconImage") ? 'v' : shows("lockImage") ? 'x' : shows("arrowContainer") ? '!' : '.';
    }
    // One character for each village: the marker at 4 is complete, 6 has the arrow, 9 and 12 are
    // locked, and the others show none of the three.
    EXPECT_EQ(marks, "...v.!..x..x");

    const auto expectTexts = [this](const char* village, const char* district) {
        Do("run 1");
        const std::string texts = Do("texts");
        // The line break belongs to the search: without it a longer text that merely begins with
        // the expected one would pass, too.
        for (const std::string& text : {std::string("village/bonusText: ") + village + "\n",
                                        std::string("district/bonusText: ") + district + "\n"})
            EXPECT_NE(texts.find(text), std::string::npos) << text;
        // An open dialog would keep the next tap from the map.
        CloseDialogs();
    };
    Do("tap MapSegment_Larchwood/area/controls/Button");
    expectTexts("5.5x", "2x");
    Do("drag 270 500 270 450");
    Do("run 1");
    Do("tap MapSegment_Cascade/districtMarker/Button");
    expectTexts("6x", "1x");
}

// Whoever changes these changes how fast everybody's village earns.
TEST_F(WorldMapTest, EachVillageMultipliesWhatPlayersKnow) {
    Start();
    const auto& villages = PrestigeManager::instance().GetPrestigeLevelConfigs();
    std::vector<float> multipliers;
    for (const PrestigeLevelConfig& village : villages)
        multipliers.push_back(village.GetProductionMultiplier());
    EXPECT_EQ(multipliers, (std::vector<float>{1, 2, 3, 6, 9, 11, 14, 18, 23, 29, 36, 45}));
    // The index counts from 0, so this is the ninth village, with 23 in the list above.
    EXPECT_EQ(PrestigeConfirmDialog::GetBonusText(&villages[8]), "x23");
    // The bonus is added, 45 + 2 = 47, and not multiplied, which would give 90.
    EXPECT_EQ(villages.back().GetProductionMultiplier(2), 47) << "on the summit a bonus counts as what it says";
    for (const auto& trophy : TrophyManager::instance().GetTrophyConfigsByType(TrophyType::QUEST)) {
        const auto& quest = dynamic_cast<const BaseQuestTrophyConfig&>(*trophy);
        // Levels count from 1 and the list from 0; at() throws for a quest whose village doesn't
        // exist.
        const PrestigeLevelConfig& village = villages.at(static_cast<size_t>(quest.GetPrestigeLevel()) - 1);
        // The smaller number decides: a target of 10 with 8 difficulties shows 8 quests, and one
        // with sort order 9 would never have its turn. Sort order 99 is exempt.
        const int shown =
            std::min(village.targetQuestCompletions, static_cast<int>(village.questDifficultyProgression.size()));
        EXPECT_TRUE(quest.GetSortOrder() <= shown || quest.GetSortOrder() == 99)
            << quest.name << " never comes: its village shows " << shown;
    }
}

TEST_F(WorldMapTest, WhereThePlayerArrivesAFrameLightsUpAndAPennantFollows) {
    OpenMapAtLevel(2);
    const auto shows = [](int level, const char* part) {
        // Asks for the part's own switch, so a hidden parent makes no difference.
        return Cell(level).GetObject().FindDescendant(part)->IsActiveSelf();
    };
    EXPECT_TRUE(shows(1, "pennant")) << "this one was open before";
    EXPECT_FALSE(shows(2, "pennant") || shows(2, "borderActive")) << "the marker is still on its way";
    // Stops as soon as the frame lights up, which leaves a moment to see that the pennant is not
    // there yet.
    ASSERT_TRUE(RunUntil([&] { return shows(2, "borderActive"); }));
    EXPECT_FALSE(shows(1, "borderActive") || shows(2, "borderInactive") || shows(3, "borderActive"));
    EXPECT_FALSE(shows(2, "pennant"));
    Do("run 4.5");
    EXPECT_TRUE(shows(2, "pennant"));
    EXPECT_FALSE(shows(3, "pennant"));
}

TEST_F(WorldMapTest, ASignForSeveralVillagesCountsThem) {
    const TemporaryFolder content;
    CopyContent(content.path);
    const std::filesystem::path file = content.path / "config/PrestigeConfig.json";
    nlohmann::json config = nlohmann::json::parse(std::ifstream(file));
    // Takes away the second sign and lets the first stand for two villages, so level 2 is found on
    // the sign of level 1.
    config["mapConfigs"].erase(1);
    config["mapConfigs"][0]["prestigeLevels"] = 2;
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the game starts and reads it.
    std::ofstream(file) << config;
    contentFolder = content.path;
    OpenMapAtLevel(2);
    // Village 1 is done and village 2 is not: one step of two.
    ExpectProgress(2, 1, 2);
    // The folder is a local of this test and would otherwise be deleted while the fixture still
    // holds the running game.
    driver.reset();  // before its content goes
}

TEST_F(WorldMapTest, PaysEachTerraceOnceHoweverTheDialogCloses) {
    OpenMapAtLevel(2);
    const double before = ResourceManager::instance().GetResourceAmount("Premium");
    ASSERT_TRUE(Cell(1).CanClaimReward());
    EXPECT_FALSE(Cell(2).CanClaimReward());
    const Button& gift = *Cell(1).GetObject().FindDescendant("rewardsButton")->GetComponent<Button>();
    // The reward can already be claimed, but the button waits for the marker.
    EXPECT_FALSE(gift.IsInteractable()) << "the marker is still on its way";
    Do("run 10");
    EXPECT_TRUE(gift.IsInteractable());
    Do("tap MapSegment_Meadow/nodeContainerRect/WorldMapCellNode/progressBarButton");
    // Read while the dialog is still open: the tap itself pays, and neither closing nor a second
    // claim may add to it.
    const double after = ResourceManager::instance().GetResourceAmount("Premium");
    EXPECT_GT(after, before);
    CloseDialogs();
    Cell(1).TryClaimReward();
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Premium"), after);
    EXPECT_TRUE(Cell(1).HasClaimedReward());
}

}  // namespace
}  // namespace wendlow
