#include <cfloat>
#include <cmath>
#include <random>

#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "progression/statistics/StatisticManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class InvestmentsTest : public SmallEconomy {
protected:
    InvestmentsTest() { StartEconomy(); }

    void Give(double points) { resources.SetResourceAmount("Points", points); }
    int LevelOf(const char* name) const { return investments.GetInvestmentLevel(name); }
    double Statistic(const char* name) const { return StatisticManager::instance().GetStatisticCareerValue(name); }
};

TEST_F(InvestmentsTest, TheBoardFollowsThePrestigeLevel) {
    EXPECT_EQ(investments.enabledInvestmentNames,
              (std::vector<std::string>{"Ship", "Cart", "Mill", "Forge", "Sawmill"}));
    EXPECT_EQ(investments.GetBoardPositionForInvestment("Ship"), 0);
    EXPECT_EQ(investments.GetBoardPositionForInvestment("Cart"), 1);
    EXPECT_EQ(investments.GetBoardPositionForInvestment("Sawmill"), 4);
    EXPECT_EQ(investments.GetBoardPositionForInvestment("Palace"), -1);
    EXPECT_TRUE(investments.InvestmentUsesGlobalStorage("Sawmill"));
    EXPECT_FALSE(investments.InvestmentUsesGlobalStorage("Mill"));
}

TEST_F(InvestmentsTest, LevelsArePricedFromTheCurrentOneOn) {
    EXPECT_EQ(investments.GetInvestmentPurchaseCost("Mill", 1), 10);
    EXPECT_EQ(investments.GetInvestmentPurchaseCost("Mill", 3), 48);
    EXPECT_EQ(investments.GetInvestmentPurchaseCost("Ship", 1), 0);
    EXPECT_EQ(investments.GetInvestmentPurchaseCost("Ship", 3), 38);
    Give(47);
    EXPECT_FALSE(investments.PurchaseInvestment("Mill", 3));
    EXPECT_EQ(investments.GetMaxPurchasableInvestmentLevels("Mill"), 2);
    Give(48);
    EXPECT_TRUE(investments.PurchaseInvestment("Mill", 3));
    EXPECT_EQ(resources.GetResourceAmount("Points"), 0);
    EXPECT_EQ(investments.GetInvestmentPurchaseCost("Mill", 1), 34);
    EXPECT_TRUE(std::isfinite(investments.GetInvestmentPurchaseCost("Mill", 1997)));

    LogWatch log;
    Give(DBL_MAX);
    EXPECT_FALSE(investments.PurchaseInvestment("Mill", 1998));
    EXPECT_FALSE(investments.PurchaseInvestment("Mill", 0));
    EXPECT_EQ(log.messages.front(), "Buying 1998 Mill will break the max of 2000.");
    EXPECT_EQ(LevelOf("Mill"), 3);
}

TEST_F(InvestmentsTest, BuyingTheMostIsTheSameAsBuyingOneByOne) {
    std::mt19937_64 random(7);
    std::uniform_real_distribution<double> exponent(0, 308);
    for (int i = 0; i < 200; ++i) {
        const double points = std::floor(std::pow(10, exponent(random)));
        investments.SetInvestmentLevel("Mill", 10);  // its last rank, so that only the Points limit the purchase
        Give(points);
        const int most = investments.GetMaxPurchasableInvestmentLevels("Mill");
        ASSERT_TRUE(most == 0 || investments.PurchaseInvestment("Mill", most)) << points;
        const double left = resources.GetResourceAmount("Points");

        investments.SetInvestmentLevel("Mill", 10);
        Give(points);
        while (investments.PurchaseInvestment("Mill", 1)) {
        }
        ASSERT_EQ(LevelOf("Mill"), 10 + most) << points;
        ASSERT_EQ(resources.GetResourceAmount("Points"), left) << points;
    }
}

TEST_F(InvestmentsTest, APurchaseTellsWhatItBrought) {
    std::string events;
    const Connection connection = InvestmentManager::investmentPurchasedEvent.Subscribe(
        [&](const std::string& name, const auto&, bool rankedUp, bool unlocked) {
            events += name + (rankedUp ? " up" : "") + (unlocked ? " new" : "") + ";";
        });
    Give(1e9);
    investments.PurchaseInvestment("Cart", 1);
    investments.PurchaseInvestment("Mill", 9);
    EXPECT_EQ(investments.GetLevelsRequiredForNextRank("Mill"), 1);
    EXPECT_EQ(investments.GetMaxPurchasableInvestmentLevels("Mill"), 1);
    investments.PurchaseInvestment("Mill", 1);
    EXPECT_EQ(events, "Cart new;Mill new;Mill up;");
    EXPECT_EQ(Statistic("InvestmentPurchase_Type_Generator"), 10);
    EXPECT_EQ(Statistic("InvestmentPurchase_All"), 11);
    EXPECT_EQ(Statistic("InvestmentRank_Mill"), 1);
}

TEST_F(InvestmentsTest, AutomationIsPaidOnce) {
    Give(150);
    investments.PurchaseInvestment("Mill", 1);
    ASSERT_TRUE(investments.UnlockAutomation("Mill"));
    EXPECT_EQ(resources.GetResourceAmount("Points"), 40);
    Give(1000);
    LogWatch log;
    EXPECT_FALSE(investments.UnlockAutomation("Mill"));
    EXPECT_FALSE(investments.UnlockAutomation("Forge"));
    EXPECT_EQ(log.Take(), "Cannot unlock automation for Mill.\nCannot unlock automation for Forge.");
    EXPECT_EQ(resources.GetResourceAmount("Points"), 1000);

    // Without an event pass nothing changes hands.
    std::string events;
    const Connection unlocked = InvestmentManager::investmentAutomationUnlockedEvent.Subscribe(
        [&](const std::string& name) { events += "+" + name; });
    const Connection locked = InvestmentManager::investmentAutomationLockedEvent.Subscribe(
        [&](const std::string& name) { events += "-" + name; });
    investments.SetInvestmentLevel("Forge", 1);
    EXPECT_FALSE(investments.SetAutomationUsingEventPass("Forge", true));
    EXPECT_TRUE(investments.SetAutomationUsingEventPass("Mill", false));
    EXPECT_EQ(events, "+Mill-Mill");
    EXPECT_EQ(Statistic("InvestmentAutomate_All"), 2);
}

TEST_F(InvestmentsTest, GoodsLieInStoragesOrGoToThePlayer) {
    investments.SetInvestmentLevel("Mill", 1);
    investments.SetInvestmentLevel("Sawmill", 1);
    EXPECT_EQ(investments.ModifyInvestmentStorage("Mill", 100), 100);
    EXPECT_EQ(investments.ModifyInvestmentStorage("Mill", -40), 60);
    EXPECT_EQ(Statistic("InvestmentCollect_Mill"), 40);
    EXPECT_EQ(investments.ModifyInvestmentStorage("Sawmill", 7), 0);
    EXPECT_EQ(resources.GetResourceAmount("Wood"), 7);
    EXPECT_EQ(investments.GetInvestmentStorage("Sawmill"), 7);
}

TEST_F(InvestmentsTest, AResetLeavesOnlyPermanentLevels) {
    investments.SetInvestmentLevel("Mill", 12);
    investments.GetInvestmentConfig("Mill")->permanent = true;
    investments.GetInvestment("Mill")->automated = true;
    investments.ModifyInvestmentStorage("Mill", 5);
    investments.SetInvestmentLevel("Forge", 3);
    investments.ResetInvestments();
    EXPECT_EQ(LevelOf("Mill"), 12);
    EXPECT_EQ(investments.GetInvestmentStorage("Mill"), 0);
    EXPECT_FALSE(investments.IsAutomationUnlocked("Mill"));
    EXPECT_FALSE(investments.GetInvestment("Forge"));
}

TEST(InvestmentCurve, DronesGetFasterFromTheFirstToTheLastLevel) {
    const SegmentFunctionCalculator curve{SegmentFunctionCalculatorType::OneMinusLnX, SegmentMapping{1, 10}};
    EXPECT_FLOAT_EQ(curve.CalculatePointNormalizedCurveValueInRange(1, 1, 100, 1), 1);
    EXPECT_FLOAT_EQ(curve.CalculatePointNormalizedCurveValueInRange(100, 1, 100, 1), 0);
    EXPECT_NEAR(curve.CalculatePointNormalizedCurveValueInRange(12, 1, 100, 1), 1 - std::log10(2.0), 1e-5);
}

}  // namespace wendlow
