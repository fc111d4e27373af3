#include "engine/ui/Label.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "messaging/dailyrewards/views/DailyRewardCells.h"
#include "messaging/dailyrewards/views/DailyRewardDialogs.h"
#include "shop/store/IAPManager.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {

using DailyRewardViewsTest = ShellFixture;

TEST_F(DailyRewardViewsTest, WhoeverHasTheBoostGetsTheSecondGiftAndNoSecondBill) {
    DailyRewardManager& rewards = DailyRewardManager::instance();
    rewards.ActivatePremium(1);
    DialogHelper::DisplayDailyRewardDialog();
    Settle();
    ASSERT_TRUE(Find("DailyRewardDialog"));
    const auto days = Find("DailyRewardDialog")->GetComponentsInChildren<DayCell>();
    ASSERT_FALSE(days.empty());
    Tap(*days.front()->GetObject().FindDescendant("premiumReward")->FindDescendant("claimButton"));
    EXPECT_TRUE(rewards.GetCurrentCourseModel()->days.front().hasClaimedPremiumReward);

    rewards.PurchaseRewardBoostIAP("Test");
    EXPECT_FALSE(IAPManager::instance().HasPendingPurchase());
    EXPECT_FALSE(rewards.isPendingRewardBoostPurchase);
}

TEST_F(DailyRewardViewsTest, TheTimeToTheNextGiftPasses) {
    DialogHelper::DisplayDailyRewardDialog();
    Settle();
    const auto* timer =
        Find("DailyRewardDialog")->FindDescendant("DailyRewardTimer")->GetComponentInChildren<Label>(true);
    const std::string before = timer->GetText();
    Run(120);
    EXPECT_NE(timer->GetText(), before);
}

}  // namespace wendlow
