#include "events/Microevent.h"

#include <gtest/gtest.h>

#include "collection/GachaBoxManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "events/trackers/TrackerKinds.h"
#include "events/views/MicroeventMilestoneBar.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/loot/PackRewards.h"
#include "shop/ads/AdHocRewardManager.h"
#include "tests/economy/EconomyWorld.h"
#include "workers/WorkerManager.h"

namespace wendlow {
namespace {

struct Step {
    int points, occurrences, startAt;
};

std::shared_ptr<TrackerConfig> MakeTracker(const std::vector<Step>& steps) {
    auto config = std::make_shared<TrackerConfig>();
    config->tracker = std::make_shared<PrestigeTracker>();
    for (const Step& step : steps) {
        config->scoringSteps.push_back(std::make_shared<ScoringStepConfig>());
        ScoringStepConfig& made = *config->scoringSteps.back();
        made.victoryPoints = step.points;
        made.occurrencesToScore = step.occurrences;
        made.startAt = step.startAt;
    }
    return config;
}

Microevent::Milestones MakeMilestones(const std::vector<int>& points) {
    Microevent::Milestones milestones;
    for (const int threshold : points) {
        milestones.push_back(std::make_shared<MicroeventMilestone>());
        milestones.back()->points = threshold;
    }
    return milestones;
}

const MicroeventTemplateConfig TEMPLATE;
const MicroeventScheduleConfig SCHEDULE;

class MicroeventTest : public testing::Test, protected EconomyWorld {
protected:
    MicroeventTest() : EconomyWorld(true) { WriteConfig("TimeConfig", "{}"); }
};

TEST_F(MicroeventTest, StepsPayTheirShareOfTheAwards) {
    const struct {
        std::vector<Step> steps;
        int count, score;
    } cases[] = {
        {{{10, 1, 1}, {5, 2, 4}}, 7, 40},
        {{{10, 1, 1}, {5, 2, 4}}, 4, 30},
        {{{7, 3, 1}}, 2, 0},
        {{{7, 3, 1}}, 11, 21},
        {{{1, 1, 1}, {10, 1, 1}, {100, 1, 1}}, 4, 211},
        {{{3, 0, 1}}, 2, 6},  // a price that makes no sense
        {{}, 9, 0},
        {{{1'000'000, 1, 1}}, 1'000'000, std::numeric_limits<int>::max()},
    };
    for (const auto& entry : cases) {
        const auto config = MakeTracker(entry.steps);
        Microevent microevent(TEMPLATE, SCHEDULE, {config}, {}, {});
        config->tracker->SetOccurrencesCount(entry.count);
        microevent.Restore();
        EXPECT_EQ(microevent.GetScore(), entry.score) << entry.count;
        EXPECT_EQ(microevent.GetScoreByTracker(*config->tracker), entry.score);
    }
}

TEST_F(MicroeventTest, MilestonesAreReachedOnceEachAndNeverAfterARestore) {
    const auto config = MakeTracker({{10, 2, 1}});
    Microevent microevent(TEMPLATE, SCHEDULE, {config}, MakeMilestones({10, 20, 50, 60}), {});
    std::vector<int> reached, deltas;
    const Connection milestones = microevent.onMilestoneReached.Subscribe([&](int n) { reached.push_back(n); });
    const Connection scores = microevent.onScored.Subscribe([&](int delta) { deltas.push_back(delta); });
    int counts = 0;
    const Connection counted = microevent.onCounted.Subscribe([&] { ++counts; });
    microevent.Start();
    config->tracker->Notify(1);
    EXPECT_TRUE(deltas.empty());
    EXPECT_EQ(counts, 1) << "or it would be lost with the game";
    config->tracker->Notify(4);
    EXPECT_EQ(deltas, std::vector{20});
    EXPECT_EQ(reached, (std::vector{1, 2}));

    config->tracker->SetOccurrencesCount(10);
    microevent.Restore();
    EXPECT_EQ(microevent.GetCurrentMilestone(), 3);
    config->tracker->Notify(2);
    EXPECT_EQ(reached, (std::vector{1, 2, 4}));

    microevent.Finish();
    config->tracker->Notify(20);
    EXPECT_EQ(microevent.GetScore(), 60);
}

TEST_F(MicroeventTest, EachKindOfTrackerCountsItsAction) {
    const auto loot = [](const char* resource) {
        auto reward = std::make_shared<ResourceReward>();
        reward->resourceName = resource;
        return reward;
    };
    ChestOpenedTracker chests;
    InvestmentLevelingUpTracker ranks;
    WorkerUpgradedTracker lessons;
    WorkerResourceCollectedTracker tea;
    QuestCollectedTracker quests;
    BalloonTappedTracker balloons;
    BalloonTappedRewardTracker anyLoot;  // names no resource

    GachaBoxManager::gachaBoxPulledCallbacks.Raise();
    PackRewards::onPackApplied.Raise();
    TrophyManager::onTaskCollected.Raise();
    EXPECT_EQ(chests.GetOccurrencesCount(), 3);
    EXPECT_EQ(quests.GetOccurrencesCount(), 1);

    InvestmentManager::investmentPurchasedEvent.Raise("Mill", {}, false, true);
    InvestmentManager::investmentPurchasedEvent.Raise("Mill", {}, true, false);
    EXPECT_EQ(ranks.GetOccurrencesCount(), 1);

    WorkerManager::workerLevelUpEvent.Raise("Ada", 1);
    WorkerManager::workerLevelUpEvent.Raise("Ada", 2);
    EXPECT_EQ(lessons.GetOccurrencesCount(), 1);

    for (const auto& [resource, delta] : {std::pair("Workers", 2.7), {"Workers", -5.0}, {"Points", 9.0}})
        ResourceManager::resourceAmountModifiedEvent.Raise(resource, delta);
    EXPECT_EQ(tea.GetOccurrencesCount(), 2);

    AdHocRewardManager::instance().onAdHocClicked.Raise();
    AdHocRewardManager::instance().onAdHocRewardClicked.Raise({nullptr, loot("Points")});
    EXPECT_EQ(balloons.GetOccurrencesCount(), 1);
    EXPECT_EQ(anyLoot.GetOccurrencesCount(), 0);
    AdHocRewardManager::instance().onAdHocRewardClicked.Raise({loot(""), loot("")});
    EXPECT_EQ(anyLoot.GetOccurrencesCount(), 1);
}

TEST_F(MicroeventTest, TheBarGivesEachMilestoneItsPlace) {
    const struct {
        int progress;
        float value;
    } cases[] = {{0, 0}, {50, 12.5f}, {100, 25}, {200, 53}, {250, 60}, {300, 74}, {500, 100}, {9000, 100}};
    for (const auto& entry : cases)
        EXPECT_NEAR(MicroeventMilestoneRewardsProgressBar::GetBarValue(entry.progress, {100, 250, 500}), entry.value,
                    0.01f)
            << entry.progress;
}

}  // namespace
}  // namespace wendlow
