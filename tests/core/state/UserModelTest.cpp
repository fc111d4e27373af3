#include "core/state/UserModel.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <random>

#include "core/state/UserReadOnlyModel.h"
#include "core/utilities/PackedText.h"
#include "engine/reflection/Register.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

namespace {

UserModel& FillWithALongGame(UserModel& user) {
    std::mt19937 random(11);
    const auto amount = [&random] {
        return std::ldexp(static_cast<double>(random()), static_cast<int>(random() % 900));
    };
    for (int i = 0; i < 300; ++i) {
        StatisticModel& statistic = user.statistics["Statistic_" + std::to_string(i)];
        statistic.career = amount();
        statistic.prestige = amount();
        statistic.day = static_cast<double>(random() % 1000);
        statistic.contexts["Quest_" + std::to_string(i)] = amount();
        user.counters["Counter_" + std::to_string(i)] = static_cast<int>(random());
        user.flags["Flag_" + std::to_string(i)] = i % 2 == 0;
    }
    for (int i = 0; i < 60; ++i) {
        WorkerModel& worker = user.workers["Worker_" + std::to_string(i)];
        worker.level = i;
        worker.activeSkin = "Skin \"" + std::to_string(i) + "\"";
    }
    for (int i = 0; i < 30; ++i) {
        InvestmentModel& investment = user.investments["Investment_" + std::to_string(i)];
        investment.level = 10 * i;
        investment.storage = amount();
        investment.automated = true;
    }
    user.resources["Points"] = DBL_MAX;
    user.resources["Premium"] = 0;
    user.prestigeModel.prestigeLevel = 0;
    user.trophies["Quest"]["Harvest"] = std::make_shared<ResourceQuestTrophyModel>();
    user.smartShopItemModels["BlackMarket"]["Anna"] = std::make_shared<PurchaseCounterShopItemModel>();
    user.gameLogs["premium"].emplace_back(7, "\u00e4\n");
    user.playerProfile.guild.emplace().guildName = "The Terraces";
    const auto cosmetic = std::make_shared<CosmeticModel>();
    cosmetic->activeTier = 2;
    user.playerProfile.ownedCosmetics["Lantern"] = cosmetic;
    user.playerProfile.activeCosmetics["Lantern"] = cosmetic;
    return user;
}

}  // namespace

TEST(UserModel, NothingIsLostInASave) {
    UserModel user;
    const std::string saved = UserModel::Serialize(FillWithALongGame(user));
    const auto loaded = UserModel::Deserialize(saved);
    ASSERT_TRUE(loaded);
    EXPECT_EQ(UserModel::Serialize(*loaded), saved);
    EXPECT_EQ(loaded->resources.Get("Points"), DBL_MAX);
    EXPECT_TRUE(loaded->resources.contains("Premium"));
    EXPECT_EQ(loaded->prestigeModel.prestigeLevel, 0);
    EXPECT_EQ(ClassName(*loaded->trophies["Quest"]["Harvest"]), "ResourceQuestTrophyModel");
    EXPECT_EQ(loaded->playerProfile.activeCosmetics["Lantern"], loaded->playerProfile.ownedCosmetics["Lantern"]);

    const auto copy = user.Clone();
    EXPECT_EQ(UserModel::Serialize(*copy), saved);
    EXPECT_NE(copy->trophies["Quest"]["Harvest"], user.trophies["Quest"]["Harvest"]);
}

TEST(UserModel, TheOlderFormGivesWhatCanBeRead) {
    LogWatch log;
    EXPECT_FALSE(UserModel::UnPack({}));
    const auto user = UserModel::UnPack({{"resources", {"{\"Points\": 5}"}},
                                         {"workers", {"{\"Anna\": {\"level\": 3}, \"Ben\": {\"level\": [}}"}},
                                         {"prestigeModel", {"null"}},
                                         {"adminInbox", {"{"}}});
    ASSERT_TRUE(user);
    EXPECT_EQ(user->resources.Get("Points"), 5);
    EXPECT_TRUE(user->workers.empty());
    EXPECT_EQ(user->prestigeModel.prestigeLevel, 1);
    EXPECT_EQ(log.Take(), "Failed to deserialize UserModel.workers: Ben.level (line 1): expected a plain value");
    EXPECT_TRUE(UserReadOnlyModel::UnPack({{"isCheater", {"true"}}})->isCheater);
}

TEST(UserModel, WhatAnotherVersionSavedCostsNoMoreThanItself) {
    LogWatch log;
    const auto user = UserModel::Deserialize(R"({
        "resources": {"Premium": 5050, "Points": {}},
        "inboxItems": [{"customName": "a", "reward": {"$type": "SeasonTicketReward, Wendlow", "season": 4}}],
        "trophies": {"Quest": {"Old": {"$type": "ForgottenTrophyModel", "claimedTier": 2},
                               "New": {"achievedTier": 3}}},
        "workers": {"Anna": {"level": "high", "activeSkin": "Red"}},
        "flags": "none",
        "counters": {"mark": 7}})");
    ASSERT_TRUE(user);
    const auto expected = UserModel::Deserialize(R"({
        "resources": {"Premium": 5050}, "inboxItems": [{"customName": "a"}],
        "trophies": {"Quest": {"New": {"achievedTier": 3}}},
        "workers": {"Anna": {"activeSkin": "Red"}}, "counters": {"mark": 7}})");
    EXPECT_EQ(UserModel::Serialize(*user), UserModel::Serialize(*expected));
    EXPECT_EQ(log.messages.size(), 1u);
}

TEST(UserModel, BrokenSavesGiveOneMessageAtMost) {
    UserModel user;
    const std::string saved = UserModel::Serialize(FillWithALongGame(user));
    std::mt19937 random(13);
    LogWatch log;
    for (int i = 0; i < 300; ++i) {
        std::string text = saved;
        if (i % 2)
            text.resize(random() % text.size());
        else
            text[random() % text.size()] = static_cast<char>(random());
        log.Take();
        const auto loaded = UserModel::Deserialize(text);
        EXPECT_LE(log.messages.size(), 1u);
        EXPECT_TRUE(loaded || text.empty() || log.messages.size() == 1);
    }
}

}  // namespace wendlow
