/*
 * Checks how cosmetics are earned, owned and worn, using a few configs that the fixture writes as
 * JSON. The configs are written first, then the economy starts, and only then does the cosmetic
 * manager run its own start routine, so that it finds them when it loads. Tests change state
 * through the CosmeticManager singleton and read it back from its models, the player's profile or
 * two counters fed by its events. An active entry is expected to be the same model object as the
 * owned one, for a guild and after a save is loaded.
 */
#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "core/state/UserModel.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/kinds/CosmeticReward.h"
#include "social/guilds/PlayerProfileModel.h"
#include "social/profiles/ProfileManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class CosmeticTest : public SmallEconomy {
protected:
    CosmeticTest() {
        // Builds one tier's objective. "ge" asks for at least the value; "le" asks for at most the
        // value, which suits a leaderboard place, where lower is better.
        const auto objective = [](const std::string& name, int value, const std::string& comparison = "ge") {
            return R"({"objective": {"$type": "StatisticObjective", "type": "Career", "name": ")" + name +
                   R"(", "comparisonType": ")" + comparison + R"(", "value": )" + std::to_string(value) + "}}";
        };
        WriteConfig("CosmeticManagerConfig", R"({"cosmeticsFileNames": ["Hats"]})");
        // Owl's steps of 1, 5 and 9 let a statistic of 5 reach exactly tier 2. Champion wants a
        // place of at most 3, and its prerequisite keeps a place of 0 from meeting that.
        WriteConfig("cosmetics/Hats", R"([{"name": "Owl", "cosmeticType": "Plaque", "tiersAscending": [)" +
                                          objective("Wisdom", 1) + "," + objective("Wisdom", 5) + "," +
                                          objective("Wisdom", 9) + R"(]},
                    {"name": "Goat", "cosmeticType": "Plaque", "tiersAscending": [{}]},
                    {"name": "Oak", "cosmeticType": "NamePlate", "tiersAscending": [{}, {}]},
                    {"name": "Champion", "cosmeticType": "Plaque", "objectiveUpdateEvent": "OnUpdateLeaderboardStatistics",
                     "prereqs": [{"$type": "StatisticPrerequisite", "name": "Place", "value": 1}],
                     "tiersAscending": [)" +
                                          objective("Place", 3, "le") + "]}]");
        WriteConfig("cosmetics/GuildCosmeticConfigList",
                    R"([{"name": "Lion", "cosmeticType": "Plaque", "tiersAscending": [{}]}])");
        StartEconomy();
        cosmetics.StartRoutine(cosmetics.PreInitialize());
        connections += CosmeticManager::CosmeticActivated.Subscribe([this](auto&&...) { ++activations; });
        connections += CosmeticManager::CosmeticEarned.Subscribe([this](auto&&...) { ++earned; });
    }
    void Redeem(const char* name, int tier) {
        cosmetics.RedeemCosmetic(cosmetics.GetPlayerCosmeticConfigByName(name), tier, false);
    }
    int OwnedTier(const char* name) {
        const CosmeticModel* model = cosmetics.GetOwnedPlayerCosmeticModelByName(name);
        return model ? model->maxOwnedTier : 0;
    }

    CosmeticManager& cosmetics = CosmeticManager::instance();
    // The subscribed lambdas capture this, so the subscriptions are kept with the fixture whose
    // counters they change.
    Connections connections;
    int activations = 0;
    int earned = 0;
};

TEST_F(CosmeticTest, ATierComesWithAllBelowItAndOnce) {
    // Tier 2 brings tier 1 along, so one call raises two earned events. Redeeming either tier
    // again raises none.
    Redeem("Owl", 2);
    EXPECT_EQ(OwnedTier("Owl"), 2);
    EXPECT_EQ(earned, 2);
    Redeem("Owl", 1);
    Redeem("Owl", 2);
    EXPECT_EQ(earned, 2);
    // The new flag belongs to a tier, not to the cosmetic: clearing tier 1 still leaves tier 2 as
    // new.
    EXPECT_TRUE(CosmeticHelper::IsCosmeticNew(cosmetics.GetOwnedPlayerCosmeticModels(), "Owl", 1));
    cosmetics.ClearCosmeticNewFlag("Owl", 1);
    EXPECT_TRUE(cosmetics.HasNewCosmetics());
    cosmetics.ClearCosmeticNewFlag("Owl", 2);
    EXPECT_FALSE(cosmetics.HasNewCosmetics());
    EXPECT_EQ(ProfileManager::instance().GetPlayerProfile()->plaquesUnlockedCount, 1);

    LogWatch log;
    // Owl has tiers 1 to 3, so 0 and 4 lie just outside the range. A refusal is logged and changes
    // nothing.
    Redeem("Owl", 0);
    Redeem("Owl", 4);
    Redeem("Nobody", 1);
    EXPECT_EQ(OwnedTier("Owl"), 2);
    EXPECT_NE(log.Take().find("Could not redeem cosmetic"), std::string::npos);
}

TEST_F(CosmeticTest, OneOfEachKindIsWornAndOnlyWhatIsOwned) {
    Redeem("Owl", 2);
    Redeem("Goat", 1);
    Redeem("Oak", 1);
    EXPECT_TRUE(cosmetics.SetPlayerCosmeticActive("Owl", 2));
    EXPECT_TRUE(cosmetics.SetPlayerCosmeticActive("Oak", 1));
    // Goat is a plaque like Owl and takes its place, while Oak is a name plate and stays on.
    EXPECT_TRUE(cosmetics.SetPlayerCosmeticActive("Goat", 1));
    EXPECT_EQ(activations, 3);
    // Refused are tiers above the owned one, a cosmetic not owned, an unknown name and tier 0.
    for (const auto& [name, tier] : {std::pair("Owl", 3), {"Oak", 2}, {"Champion", 1}, {"Nobody", 1}, {"Owl", 0}})
        EXPECT_FALSE(cosmetics.SetPlayerCosmeticActive(name, tier)) << name;
    EXPECT_EQ(activations, 3) << "nobody hears of what didn't happen";
    EXPECT_FALSE(cosmetics.IsPlayerCosmeticActive("Owl", 2));
    EXPECT_TRUE(cosmetics.IsPlayerCosmeticActive("Goat", 1));
    EXPECT_TRUE(cosmetics.IsPlayerCosmeticActive("Oak", 1));

    const auto loaded = UserModel::Deserialize(UserModel::Serialize(*UserManager::instance().GetUser()));
    const PlayerProfileModel& profile = loaded->playerProfile;
    EXPECT_EQ(profile.activeCosmetics.size(), 2u);
    // Compares the objects themselves, not their contents: loading must link the active entry to
    // the owned model again.
    EXPECT_EQ(profile.activeCosmetics.Get("Goat"), profile.ownedCosmetics.Get("Goat"));
}

TEST_F(CosmeticTest, WhatAServerTellsByHalfIsNotWorn) {
    // Only Goat comes with both the active and the highest owned tier, so only Goat is kept.
    const auto profile = PublicPlayerProfileModel::Parse({R"({"id": "A", "activeCosmetics": {
        "Owl": {"activeTier": 2}, "Oak": {"maxOwnedTier": 1}, "Goat": {"activeTier": 1, "maxOwnedTier": 1}}})"});
    ASSERT_TRUE(profile);
    ASSERT_EQ(profile->activeCosmetics.size(), 1u);
    EXPECT_EQ(profile->activeCosmetics.Get("Goat")->activeTier, 1);
}

TEST_F(CosmeticTest, ObjectivesEarnTheirTiers) {
    StatisticManager& statistics = StatisticManager::instance();
    cosmetics.ValidateEarnedCosmetics();
    EXPECT_EQ(earned, 0) << "a place that nobody has taken is no place";
    statistics.ModifyCareerStatistic("Wisdom", 5);
    cosmetics.ValidateEarnedCosmetics();
    EXPECT_EQ(OwnedTier("Owl"), 2);
    statistics.ModifyCareerStatistic("Place", 2);
    // The place of 2 already meets Champion's objective, but its config names another event, so
    // this one must not award it.
    cosmetics.TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent::OnEventDistrictComplete);
    EXPECT_EQ(OwnedTier("Champion"), 0);
    cosmetics.TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent::OnUpdateLeaderboardStatistics);
    EXPECT_EQ(OwnedTier("Champion"), 1);
}

TEST_F(CosmeticTest, ARewardGivesItsTierAndAGuildWearsItsOwn) {
    CosmeticReward reward;
    reward.cosmeticName = "Oak";
    reward.maxOwnedTier = 2;
    reward.Apply(1, false, nullptr, 0);
    EXPECT_EQ(OwnedTier("Oak"), 2);

    CosmeticModels owned, active;
    const TieredCosmeticConfig* lion = cosmetics.GetGuildCosmeticConfigByName("Lion");
    // Nothing is owned yet, so the guild can't wear it. Owning tier 1 is enough for the second
    // try.
    EXPECT_FALSE(cosmetics.SetGuildCosmeticActive(&owned, &active, lion, 1));
    owned["Lion"] = std::make_shared<CosmeticModel>();
    owned["Lion"]->maxOwnedTier = 1;
    EXPECT_TRUE(cosmetics.SetGuildCosmeticActive(&owned, &active, lion, 1));
    EXPECT_EQ(active.Get("Lion"), owned.Get("Lion"));
}

}  // namespace wendlow
