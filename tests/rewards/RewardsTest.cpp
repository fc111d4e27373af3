#include <filesystem>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>

#include "BuildPaths.h"
#include "core/state/UserModel.h"
#include "engine/base/Random.h"
#include "engine/reflection/Json.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ContainerRewards.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/loot/ILootTableRule.h"
#include "rewards/loot/LootManager.h"
#include "rewards/loot/LootsConfig.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

class RewardsTest : public SmallEconomy {
protected:
    RewardsTest() {
        WriteConfig("prestige/Levels", R"([{"name": "One", "maxWorkerLevel": 9, "investments": [
            {"name": "Ship"}, {"name": "Cart"}, {"name": "Mill"}, {"name": "Forge"}]}])");
        WriteConfig("WorkersConfig", R"({"workerFileNames": {"People": false}, "levels": {"cardCosts": [1, 5, 10]}})");
        WriteConfig("workers/People", R"([{"name": "Ann", "rarity": "Common"}, {"name": "Ben", "rarity": "Rare"},
                                          {"name": "Cat", "rarity": "Rare"}])");
        WriteConfig("LootsConfig", R"({
            "lootTableNameFallback": "Comfort",
            "lootTables": [
                {"name": "Comfort", "lootOdds": [{"odds": 1, "loot": {"$type": "ResourceLoot", "resourceName": "Gems", "amount": 7}}]},
                {"name": "Mixed", "lootOdds": [
                    {"odds": 1, "loot": {"$type": "ResourceLoot", "resourceName": "Points", "amount": 1}},
                    {"odds": 0, "loot": {"$type": "ResourceLoot", "resourceName": "Points", "amount": 1000}},
                    {"odds": 3, "modifier": -0.5, "loot": {"$type": "ResourceLoot", "resourceName": "Points", "amount": 100}}]},
                {"name": "Ann", "lootOdds": [{"odds": 1, "loot": {"$type": "WorkerCardLoot", "workerName": "Ann", "count": 2}}]},
                {"name": "Tea", "lootOdds": [{"odds": 1, "loot": {"$type": "ResourceRangeLoot", "resourceName": "Gems", "min": 8, "max": 14}}]},
                {"name": "Ann"}, {"name": "Nothing", "lootOdds": [{"odds": 0}]}],
            "investmentPurchaseReward": {"Generator": {"$type": "ResourceReward", "resourceName": "Gems", "amount": 3}},
            "prestigeMilestones": {"5": {"$type": "ResourceReward", "resourceName": "Gems", "amount": 5},
                                   "1": {"$type": "ResourceReward", "resourceName": "Gems", "amount": 1}}})");
        StartEconomy();
        LogWatch log;
        loot.StartRoutine(loot.PreInitialize());
        startLog = log.Take();
    }

    // By summaries, in order.
    static std::string Describe(const Rewards& rewards) { return RewardHelper::SummarizeRewards(rewards); }
    static std::shared_ptr<IReward> Read(std::string_view json) {
        return std::dynamic_pointer_cast<IReward>(std::shared_ptr<Object>(ReadJsonObject(Type::Of<IReward>(), json)));
    }
    double Amount(const char* name) { return resources.GetResourceAmount(name); }

    LootManager& loot = LootManager::instance();
    WorkerManager& workers = WorkerManager::instance();
    std::string startLog;
};

// A reward that draws between two equal bounds is refused, and the player goes without.
TEST(RewardsOfTheGameTest, WhateverIsDrawnHasSomethingToDrawFrom) {
    const std::filesystem::path content = WENDLOW_SOURCE_DIR "/content";
    int ranges = 0;
    std::filesystem::path path;
    const std::function<void(const nlohmann::json&)> check = [&](const nlohmann::json& value) {
        if (value.is_object() && value.value("$type", "").ends_with("RangeReward")) {
            ++ranges;
            EXPECT_LT(value.value("min", 0.0), value.value("max", 0.0)) << path << ": " << value;
        }
        if (value.is_structured())
            for (const nlohmann::json& part : value)
                check(part);
    };
    for (const auto& file : std::filesystem::recursive_directory_iterator(content))
        if (file.path().extension() == ".json") {
            path = file.path();
            std::ifstream stream(path);
            check(nlohmann::json::parse(stream));
        }
    EXPECT_GT(ranges, 0);
}

TEST_F(RewardsTest, AmountsAreMultipliedAndUnsetFieldsRefused) {
    Read(R"({"$type": "ResourceReward", "resourceName": "Points", "amount": 2.5})")->Apply(3);
    EXPECT_EQ(Amount("Points"), 7);  // of 7.5
    Read(R"({"$type": "ResourceReward", "resourceName": "Points", "amount": 1e308})")->Apply(100);
    EXPECT_TRUE(std::isfinite(Amount("Points")));

    LogWatch log;
    const struct {
        const char *json, *field;
    } refused[] = {{R"({"$type": "ResourceReward", "resourceName": "Gems"})", "amount"},
                   {R"({"$type": "ResourceRangeReward", "resourceName": "Gems", "min": 10, "max": 10})", "max"},
                   {R"({"$type": "ItemReward", "name": "Hat", "count": 0})", "count"},
                   {R"({"$type": "TimeWarpReward"})", "period"},
                   {R"({"$type": "WorkerCardRangeReward", "workerName": "Ann", "max": 3})", "min"},
                   {R"({"$type": "WorkerCardReward", "workerName": "Ann"})", "count"}};
    for (const auto& [json, field] : refused) {
        Read(json)->Apply();
        EXPECT_NE(log.Take().find("\"" + std::string(field) + "\" field is not set."), std::string::npos) << json;
    }
    EXPECT_EQ(Amount("Gems"), 0);
}

TEST_F(RewardsTest, RangesStayWithinTheirBoundsHoweverLargeTheyAre) {
    ResourceRangeReward points;
    points.resourceName = "Points";
    points.min = 1e12;
    points.max = 2e12;
    WorkerCardRangeReward cards;
    cards.workerName = "Ann";
    cards.min = 1'000'000'000;
    cards.max = 2'000'000'000;
    for (int i = 0; i < 50; ++i) {
        points.Apply(2, false, nullptr, 0);
        EXPECT_GE(points.GetResourceGranted(), 2e12);
        EXPECT_LE(points.GetResourceGranted(), 4e12);
        cards.Apply(4, false, nullptr, 0);
        EXPECT_EQ(cards.GetCardsGranted(), INT_MAX);
        workers.SetWorkerCards("Ann", 0);
    }
}

TEST_F(RewardsTest, AWorkerThatWasShownIsTheOneThatComes) {
    WorkerRarityCardReward reward;
    reward.rarity = WorkerRarity::Rare;
    reward.count = 3;
    for (int i = 0; i < 20; ++i) {
        const WorkerConfig* shown = reward.GetWorker();
        ASSERT_TRUE(shown);
        const int before = workers.GetWorkerCards(shown->name);
        reward.Apply(2, false, nullptr, 0);
        EXPECT_EQ(workers.GetWorkerCards(shown->name), before + 6);
    }
    EXPECT_GT(workers.GetWorkerCards("Ben"), 0);
    EXPECT_GT(workers.GetWorkerCards("Cat"), 0);
}

TEST_F(RewardsTest, RewardsOfOneThingBecomeOneAndNothingIsLost) {
    auto ofPlot = std::make_shared<InvestmentProductionRateReward>();
    ofPlot->plot = 1;
    const Rewards rewards = {std::make_shared<WorkerCardReward>("Ben", 1),
                             std::make_shared<ResourceReward>("Points", 100),
                             std::make_shared<BundleReward>(),
                             std::make_shared<ResourceReward>("Points", 50),
                             std::make_shared<WorkerCardReward>("Ann", 2),
                             std::make_shared<WorkerCardReward>("Ben", 3),
                             std::make_shared<InvestmentProductionRateReward>(),
                             ofPlot};
    const Rewards combined = RewardHelper::CombineRewards(rewards, false);
    ASSERT_EQ(combined.size(), 6u);
    EXPECT_EQ(combined[1], ofPlot) << "shares its key with the other one, but they don't fit";
    EXPECT_EQ(RewardHelper::GetResourceReward(combined, "Points")->amount, 150);

    Rewards cards = {combined[2], nullptr, std::make_shared<WorkerCardReward>("Ann", 2)};
    RewardHelper::SortRewards(cards);
    EXPECT_FALSE(cards[0]);
    EXPECT_EQ(Describe(cards), "+2 Ann, +4 Ben");
}

TEST_F(RewardsTest, AppliedRewardsAreListedInPlaceOfWhatHeldThem) {
    const auto bundle = std::dynamic_pointer_cast<BundleReward>(
        Read(R"({"$type": "BundleReward", "rewards": [{"$type": "WorkerCardReward", "workerName": "Ann", "count": 1},
                 {"$type": "LootTableReward", "name": "Comfort", "count": 2}]})"));
    LogWatch log;
    EXPECT_TRUE(RewardHelper::GetAppliedRewards(bundle).empty());
    EXPECT_NE(log.Take().find("BundleReward failed to set applied rewards"), std::string::npos);
    bundle->Apply(2, false, nullptr, 0);
    EXPECT_EQ(RewardHelper::GetAppliedRewards(bundle).size(), 5u);
    EXPECT_EQ(Amount("Gems"), 28);
    EXPECT_EQ(workers.GetWorkerCards("Ann"), 2);
}

TEST_F(RewardsTest, MergedLootShowsAllThatWasGranted) {
    const auto chest = Read(R"({"$type": "LootTablesReward", "rolls": {"Tea": 3}, "combine": true})");
    chest->Apply();
    const Rewards shown = RewardHelper::GetAppliedRewards(chest);
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(RewardHelper::GetResourceReward(shown, "Gems")->amount, Amount("Gems"));
}

TEST_F(RewardsTest, ADonorKeepsTheCardThatUnlockedTheWorker) {
    WorkerCardReward reward("Ann", 2);
    workers.ModifyWorkerCards("Ann", 4);
    EXPECT_FALSE(reward.CanDeduct(2, ""));
    workers.SetWorkerLevel("Ann", 2);
    EXPECT_TRUE(reward.Deduct(2, ""));
    EXPECT_EQ(workers.GetWorkerCards("Ann"), 0);
    EXPECT_FALSE(reward.CanDeduct(1, "SomeEvent"));
}

TEST_F(RewardsTest, SavedRewardsComeBackAsTheyWere) {
    const auto warp = Read(R"({"$type": "TimeWarpReward", "period": 0, "advanceTime": false})");
    const std::string text = WriteJson(dynamic_cast<Object&>(*warp), {.allTypeNames = true});
    const auto back = std::dynamic_pointer_cast<TimeWarpReward>(Read(text));
    ASSERT_TRUE(back);
    EXPECT_EQ(back->period, 0);
    EXPECT_FALSE(back->advanceTime);
}

// --- Loot ---

TEST_F(RewardsTest, LootFollowsItsWeights) {
    EXPECT_NE(startLog.find("duplicated entry for Ann at index 4"), std::string::npos);
    const auto countSmall = [&](int modifierIndex) {
        int small = 0;
        for (int i = 0; i < 4000; ++i)
            small +=
                std::dynamic_pointer_cast<ResourceReward>(loot.RollForReward("Mixed", false, modifierIndex))->amount ==
                1;
        return small;
    };
    Random::Seed(5);
    EXPECT_NEAR(countSmall(0), 1000, 120);
    EXPECT_NEAR(countSmall(1), 1600, 150);  // 1 against 1.5
    EXPECT_EQ(countSmall(2), 4000);         // 1 against nothing
    EXPECT_EQ(Amount("Points"), 0);
}

TEST_F(RewardsTest, ATableWithNothingLeftIsReplaced) {
    EXPECT_EQ(Describe(loot.RollForRewards("Ann", 3, true, true, false)), "+6 Ann");
    workers.SetWorkerLevel("Ann", 3);
    EXPECT_FALSE(loot.IsLootTableValid("Ann"));
    loot.RollForRewards("Ann", 2, true, true, false);
    EXPECT_EQ(Amount("Gems"), 14);
    EXPECT_EQ(workers.GetWorkerCards("Ann"), 6);

    LogWatch log;
    EXPECT_TRUE(loot.RollForReward(std::vector<std::string>{"Missing", "Mixed"}, false));
    EXPECT_EQ(log.Take(), "Cannot roll for reward; loot table \"Missing\" is null.");
}

TEST_F(RewardsTest, MilestonesHoldUntilTheNextOne) {
    const auto gems = [&](int level) {
        const auto reward = std::dynamic_pointer_cast<ResourceReward>(loot.GetPrestigeMilestoneReward(level));
        return reward ? reward->amount : 0;
    };
    EXPECT_EQ(gems(4), 1);
    EXPECT_EQ(gems(12), 5);
    LogWatch log;
    EXPECT_EQ(gems(0), 0);
    EXPECT_FALSE(loot.GetInvestmentPurchaseMilestoneReward(InvestmentType::Seller));
    EXPECT_EQ(log.Take(),
              "Failed to get IReward; missing data for prestige level 0\n"
              "Failed to get IReward; missing data for investment type Seller");
}

// Offers one amount of a resource, as long as that has not been granted.
class OneTimeRule : public ILootTableRule {
public:
    bool IsEnabled() const override { return true; }
    std::shared_ptr<LootTableConfig> GetLootTableConfig(int, double) const override {
        const bool granted = !LootManager::instance().GetStatisticNamesForGrantedRewards().empty();
        return granted ? nullptr
                       : LootManager::instance().GetValidLootTableConfig(
                             LootManager::instance().GetLootTableConfig("Comfort"));
    }
    std::shared_ptr<LootTableConfig> GetFallbackLootTableConfig(int, double) const override { return nullptr; }
    void GetRewardNameAndAmount(const IReward& reward, std::string& name, double& amount) const override {
        const auto& resource = dynamic_cast<const ResourceReward&>(reward);
        name = resource.resourceName;
        amount = resource.amount;
    }
};

TEST_F(RewardsTest, RulesSeeWhatTheyHaveGranted) {
    const auto rule = std::make_shared<OneTimeRule>();
    EXPECT_TRUE(loot.RollForLootTableRule(rule.get(), 1, false).empty());
    EXPECT_EQ(loot.RollForRewardsOnCombinedRewardRules({rule, nullptr}, 1, true).size(), 1u);
    EXPECT_EQ(StatisticManager::instance().GetStatisticPrestigeValue("LootTableRuleReward_Gems"), 7);
    EXPECT_TRUE(loot.RollForLootTableRule(rule.get(), 1, true).empty());
    EXPECT_EQ(Amount("Gems"), 7);
}

}  // namespace wendlow
