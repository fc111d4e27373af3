#include "economy/abilities/AbilityManager.h"

#include <climits>

#include "economy/abilities/AbilityModel.h"
#include "economy/abilities/MicroboostManager.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

class AbilitiesTest : public SmallEconomy {
protected:
    AbilitiesTest() {
        const std::string effects = R"("effects": [{"$type": "MultiplyTraitEffect", "trait": "InvestmentSpeed_Mill",
                                                   "multiple": 2}])";
        WriteConfig("AbilitiesConfig", R"({"abilities": [
            {"name": "Wind", "maxDuration": 3600, "maxDurationResetWindow": 600, "cooldown": 300, )" +
                                           effects + R"(},
            {"name": "Song", "stack": "Effects", )" +
                                           effects + R"(}, {"name": "Luck", "permanent": true}]})");
        WriteConfig("MicroboostConfig", R"({"template": {"smallBoostDurationTime": 60, "boostedSpeed": 2}})");
        UserManager::instance().GetUser()->investments["Mill"].level = 1;
        StartEconomy();
    }

    double GetSpeed() const { return investments.GetInvestmentCurrentProductionSpeed("Mill"); }

    AbilityManager& abilities = AbilityManager::instance();
};

TEST_F(AbilitiesTest, ActivationsAddTimeUpToTheLongest) {
    ASSERT_TRUE(abilities.ActivateAbility("Wind", 600));
    EXPECT_EQ(GetSpeed(), 2);
    NextFrame(100);
    EXPECT_TRUE(abilities.ActivateAbility("Wind", 600, 2));
    EXPECT_EQ(abilities.GetDurationRemaining("Wind"), 1700);
    EXPECT_EQ(abilities.GetRemainingActivations("Wind", 600), 3);
    EXPECT_TRUE(abilities.ActivateAbility("Wind", 600, 100));
    EXPECT_EQ(abilities.GetDurationRemaining("Wind"), 3500);
    EXPECT_EQ(GetSpeed(), 2);

    NextFrame(3500);
    abilities.OnTick(1);
    EXPECT_EQ(GetSpeed(), 1);
    NextFrame(100);
    EXPECT_FALSE(abilities.ActivateAbility("Wind", 600));
    NextFrame(200);
    EXPECT_TRUE(abilities.ActivateAbility("Wind", 600));
}

TEST_F(AbilitiesTest, ActivationsStrengthenStackedEffectsAndSurviveARestart) {
    for (int i = 0; i < 3; ++i)
        EXPECT_TRUE(abilities.ActivateAbility("Song", 60));
    EXPECT_EQ(GetSpeed(), 6);
    abilities.ActivateAbility("Luck", 0);
    EXPECT_EQ(abilities.GetEndTime("Luck"), INT_MAX);
    StartEconomy();
    EXPECT_EQ(GetSpeed(), 6);
}

TEST_F(AbilitiesTest, BoostsOfAWalkerAddUp) {
    MicroboostManager& boosts = MicroboostManager::instance();
    (void)boosts.PreInitialize();
    boosts.AddBoost(MicroboostType::Seller, MicroboostDuration::Small);
    NextFrame(10);
    boosts.AddBoost(MicroboostType::SellerCollector, MicroboostDuration::Small);
    EXPECT_EQ(boosts.GetSellerEndTime(), START + 120);
    EXPECT_EQ(boosts.GetCollectorEndTime(), START + 70);
    NextFrame(60);
    for (int i = 0; i < 2; ++i)
        boosts.OnTick(MicroboostManager::UPDATE_INTERVAL + 0.1f);
    EXPECT_EQ(boosts.GetSellerSpeed(), 2);
    EXPECT_EQ(boosts.GetCollectorSpeed(), 1);
}

TEST_F(AbilitiesTest, AClockThatIsSetBackProlongsNothing) {
    MicroboostManager& boosts = MicroboostManager::instance();
    (void)boosts.PreInitialize();
    boosts.AddBoost(MicroboostType::Seller, MicroboostDuration::Small);
    ASSERT_TRUE(abilities.ActivateAbility("Wind", 600));
    TimeManager::instance().SetServerTime(START - 86400);
    abilities.OnTick(1);
    for (int i = 0; i < 2; ++i)
        boosts.OnTick(MicroboostManager::UPDATE_INTERVAL + 0.1f);
    EXPECT_EQ(abilities.GetDurationRemaining("Wind"), 600);
    EXPECT_EQ(boosts.GetSellerEndTime(), START - 86400 + 60);
}

// With the numbers that ship with the game.
class FilmBonusTest : public testing::Test, protected EconomyWorld {
protected:
    FilmBonusTest() : EconomyWorld(false) {
        SetPlayer(std::make_unique<UserModel>());
        StartEconomy();
    }
};

TEST_F(FilmBonusTest, LastsAsLongAsPromisedHoursAfterTheFirstFilm) {
    constexpr std::string_view BONUS = "AdInvestmentBonus";
    constexpr int PROMISED = 1800;
    AbilityManager& abilities = AbilityManager::instance();
    ASSERT_TRUE(abilities.ActivateAbility(BONUS, PROMISED));
    NextFrame(abilities.GetMaxDuration(BONUS) - 60);
    ASSERT_TRUE(abilities.ActivateAbility(BONUS, PROMISED));
    EXPECT_EQ(abilities.GetDurationRemaining(BONUS), PROMISED);
}

}  // namespace wendlow
