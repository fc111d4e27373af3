#include "core/state/UserModel.h"
#include "progression/statistics/Objectives.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/statistics/StatisticName.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class StatisticsTest : public SmallEconomy {
protected:
    StatisticsTest() { WriteConfig("StatisticsConfig", R"({"dailyResetTimeInSeconds": 3600})"); }

    void Start() {
        statistics.StartRoutine(statistics.PreInitialize());
        statistics.StartRoutine(statistics.initialized ? statistics.Reset(true) : statistics.Initialize());
    }
    // In the order of the model's fields.
    std::vector<double> Scopes(std::string_view name) {
        std::vector<double> values;
        for (const char* scope : {"Prestige", "Career", "Day", "Month", "EventStart", "EventMax"})
            values.push_back(statistics.GetStatisticValue(scope, name));
        return values;
    }

    StatisticManager& statistics = StatisticManager::instance();
};

using Values = std::vector<double>;

TEST_F(StatisticsTest, ScopesGrowTogetherAndEndApart) {
    int raised = 0;
    const Connection connection =
        StatisticManager::statisticModifiedEvent.Subscribe([&](const std::string&) { ++raised; });
    LogWatch log;
    statistics.ModifyStatistic("Jumps", 100);
    statistics.AddContextToStatistic("Jumps", "Quest");
    statistics.ModifyStatistic("Jumps", 7);
    statistics.ModifyCareerStatistic("Jumps", 1);
    for (const double refused : {0.0, -5.0, std::nan("")})
        statistics.ModifyStatistic("Jumps", refused);
    EXPECT_EQ(log.messages.size(), 3u);
    EXPECT_EQ(raised, 3);
    EXPECT_EQ(Scopes("Jumps"), (Values{107, 108, 107, 107, 107, 107}));
    EXPECT_EQ(statistics.GetStatisticContextValue("Jumps", "Quest"), 7);

    statistics.ResetEventStartStatistics();
    statistics.ResetPrestigeStatistics();
    statistics.ModifyEventStartStatistic("Jumps", 10);
    EXPECT_EQ(Scopes("Jumps"), (Values{0, 108, 107, 107, 10, 107}));
    EXPECT_EQ(statistics.GetStatisticValue("Context", "Jumps", ""), 0);
    statistics.GetStatisticValue("Week", "Jumps");
    EXPECT_EQ(log.messages.back(), "Unsupported stat type Week, unable to retrieve stat Jumps");
}

TEST_F(StatisticsTest, DaysAndMonthsBeginAnewAtTheStudiosHour) {
    const auto goTo = [&](int hours) {
        TimeManager::instance().SetServerTime(static_cast<int>(START) + hours * 3600);
        NextFrame();
        statistics.ResetTimeBasedStatistics();
    };
    Start();  // 1800000000 is 15 January 2027, 8:00
    statistics.ModifyStatistic("Jumps", 5);
    goTo(16);  // midnight
    EXPECT_EQ(statistics.GetStatisticDayValue("Jumps"), 5);
    goTo(18);
    EXPECT_EQ(Scopes("Jumps"), (Values{5, 5, 0, 5, 5, 5}));
    goTo(24 * 20);
    EXPECT_EQ(statistics.GetStatisticMonthValue("Jumps"), 0);

    goTo(26);  // the clock was wrong, and has been set right
    statistics.ModifyStatistic("Jumps", 5);
    goTo(26 + 24);
    EXPECT_EQ(statistics.GetStatisticDayValue("Jumps"), 0);
    EXPECT_EQ(statistics.GetStatisticMonthValue("Jumps"), 5);
}

TEST_F(StatisticsTest, TheBestPositionIsTheLowest) {
    for (const int position : {12, 30, 5}) {
        statistics.UpdatePlayerLeaderboardStatistics("softwall", position);
        EXPECT_EQ(statistics.GetStatisticCareerValue("LatestSoftWallLeaderboardPosition"), position);
        EXPECT_EQ(statistics.GetStatisticCareerValue("BestSoftWallLeaderboardPosition_All"), position == 5 ? 5 : 12);
    }
    statistics.UpdatePlayerTierStatistics(1);
    EXPECT_EQ(statistics.GetStatisticCareerValue("TimesAchievedLeaderboardTier_1"), 1);
    EXPECT_EQ(statistics.GetStatisticCareerValue("TimesAchievedLeaderboardTier_2"), 0);
}

TEST(StatisticName, ComesApartIntoPrefixSubjectAndSuffix) {
    const struct {
        const char *name, *prefix, *subject, *suffix;
    } cases[] = {{"InvestmentPurchase_Type_Seller", "InvestmentPurchase_Type_", "Seller", ""},
                 {"InvestmentPurchase_Mill", "InvestmentPurchase_", "Mill", ""},
                 {"Resource_Points_Earned", "Resource_", "Points", "_Earned"},
                 {"Resource_Points", "Resource_", "Points", ""},
                 {"Resource_", "Resource_", "", ""},
                 {"GameTime", "", "GameTime", ""},
                 {"", "", "", ""}};
    for (const auto& [name, prefix, subject, suffix] : cases) {
        EXPECT_EQ(StatisticName::GetPrefix(name, true), prefix) << name;
        EXPECT_EQ(StatisticName::GetSubject(name), subject) << name;
        EXPECT_EQ(StatisticName::GetSuffix(name, true), suffix) << name;
    }
}

TEST_F(StatisticsTest, ObjectivesMeasureProgress) {
    const auto reach = [](const char* name, double value) {
        auto objective = std::make_shared<StatisticObjective>();
        objective->type = "Career";
        objective->name = name;
        objective->value = value;
        return objective;
    };
    statistics.ModifyStatistic("Jumps", 40);
    statistics.ModifyStatistic("Resource_Points_Earned", 70);
    const auto jumps = reach("Jumps", 50);
    const auto points = reach("Resource_Points_Earned", 60);
    EXPECT_FALSE(jumps->Check());
    EXPECT_TRUE(points->Check());
    EXPECT_EQ(points->GetLocalizationKey(), "StatisticObjective_Career_Resource_Earned");

    ComplexObjective complex;
    complex.objectives = {jumps, points};
    for (const auto& [operatorType, required, passes] :
         {std::tuple{"and", 2, false}, std::tuple{"or", 1, true}, std::tuple{"xor", 0, true}}) {
        complex.operatorType = operatorType;
        EXPECT_EQ(complex.GetRequiredAmount(), required);
        EXPECT_EQ(complex.Check(), passes) << operatorType;
    }
    CumulativeObjective cumulative;
    cumulative.objectives = {jumps, points};
    cumulative.requiredAmount = 110;
    EXPECT_TRUE(cumulative.Check());

    jumps->CheatProgress();
    EXPECT_TRUE(jumps->Check());
}

}  // namespace wendlow
