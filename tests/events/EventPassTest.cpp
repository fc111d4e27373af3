#include "events/EventPassManager.h"

#include "economy/investments/InvestmentManager.h"
#include "events/EventPassModel.h"
#include "rewards/kinds/EventPassReward.h"
#include "tests/events/UserEventPlay.h"

namespace wendlow {
namespace {

class EventPassTest : public UserEventPlayTest {
protected:
    static constexpr int HOUR = 3600;
    static constexpr const char* BUILDINGS[]{"IceCarver", "IceHole", "Smokehouse", "MittenLoft"};

    static EventPassManager& Pass() { return EventPassManager::instance(); }
    static bool Automate(std::string_view building) {
        return InvestmentManager::instance().SetAutomationUsingEventPass(building, true);
    }
    static bool IsAutomated(std::string_view building) {
        return InvestmentManager::instance().IsAutomationUnlocked(building);
    }
    void Build() {
        Travel(FIRST);
        for (const char* building : BUILDINGS)
            InvestmentManager::instance().GetInvestment(building, true)->level = 1;
    }
    void Buy() {
        EventPassReward reward;
        reward.name = "EventPass";
        reward.Apply(1, false, nullptr, 0);
    }
};

TEST_F(EventPassTest, ThreeHelpersADayWorkForEightHoursAndOutliveTheGamesEnd) {
    Build();
    EXPECT_FALSE(Pass().IsActive());
    EXPECT_FALSE(Automate(BUILDINGS[0]));
    Buy();
    ASSERT_TRUE(Pass().IsActive());
    EXPECT_TRUE(Automate(BUILDINGS[0]));
    EXPECT_FALSE(Automate(BUILDINGS[0])) << "the same one again";
    EXPECT_TRUE(Automate(BUILDINGS[1]));
    EXPECT_TRUE(Automate(BUILDINGS[2]));
    EXPECT_FALSE(Automate(BUILDINGS[3])) << "none is left";
    Return();
    EXPECT_FALSE(Pass().IsActive());
    EXPECT_FALSE(Pass().IsInvestmentAutomatedWithEventPass(BUILDINGS[0]));

    Kill(7 * HOUR);
    Travel(FIRST);
    EXPECT_TRUE(IsAutomated(BUILDINGS[0]));
    Do("away " + std::to_string(HOUR));
    EXPECT_TRUE(RunUntil([] { return !IsAutomated(BUILDINGS[0]) && !IsAutomated(BUILDINGS[2]); }, 10));
    EXPECT_FALSE(Automate(BUILDINGS[0])) << "the day isn't over";
    Do("away " + std::to_string(16 * HOUR));
    EXPECT_TRUE(RunUntil([] { return Pass().GetRemainingAutomations() == 3; }, 10));
}

TEST_F(EventPassTest, ANewPassBeginsAnewAndLeavesNoHelperBehind) {
    Build();
    Buy();
    ASSERT_TRUE(Automate(BUILDINGS[0]));
    Pass().ConsumeFreeGachaPull();
    EXPECT_FALSE(Pass().IsFreeGachaPullAvailable());
    Buy();
    EXPECT_FALSE(IsAutomated(BUILDINGS[0]));
    EXPECT_EQ(Pass().GetRemainingAutomations(), 3);
    EXPECT_TRUE(Pass().IsFreeGachaPullAvailable());
}

}  // namespace
}  // namespace wendlow
