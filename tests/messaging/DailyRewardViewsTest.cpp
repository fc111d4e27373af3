#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "messaging/dailyrewards/views/DailyRewardCells.h"
#include "messaging/dailyrewards/views/DailyRewardDialog.h"
#include "messaging/dailyrewards/views/DailyRewardDialogs.h"
#include "shop/store/IAPManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/LoadingDialog.h"

namespace wendlow {

using DailyRewardViewsTest = ShellFixture;

TEST_F(DailyRewardViewsTest, WhoeverHasTheBoostGetsTheSecondGiftAndNoSecondBill) {
    DailyRewardManager& rewards = DailyRewardManager::instance();
    rewards.UpdateModel();
    rewards.GetCurrentCourseModel()->startTime -= 9 * DailyRewardManager::DAY_IN_SECONDS;
    rewards.ActivatePremium(1);
    const auto takeSecondGift = [this](size_t day) {
        const auto days = Find("DailyRewardDialog")->GetComponentsInChildren<DayCell>();
        Tap(*days.at(day)->GetObject().FindDescendant("premiumReward")->FindDescendant("claimButton"));
    };
    DialogHelper::DisplayDailyRewardDialog();  // which opens at today's gifts
    Settle();
    takeSecondGift(9);
    CourseModel& course = *rewards.GetCurrentCourseModel();
    EXPECT_TRUE(course.days[9].hasClaimedPremiumReward);
    Views().CloseAllDialogs();
    Settle();

    course.days[9].hasClaimedFreeReward = true;
    auto* const dialog = DialogHelper::DisplayDailyRewardDialog();
    Settle();
    dialog->GetObject().GetComponentInChildren<ScrollView>()->SetVerticalPosition(1);
    takeSecondGift(0);
    EXPECT_TRUE(course.days[0].hasClaimedPremiumReward) << "those of the days behind can be had, too";

    rewards.PurchaseRewardBoostIAP("Test");
    EXPECT_FALSE(IAPManager::instance().HasPendingPurchase());
    EXPECT_FALSE(rewards.isPendingRewardBoostPurchase);
}

TEST_F(DailyRewardViewsTest, TheSecondGiftIsForSaleWhereItLies) {
    DialogHelper::DisplayDailyRewardDialog();
    Settle();
    Tap(*Find("DailyRewardDialog")->FindDescendant("unlockPremiumButton"));
    EXPECT_EQ(AwaitDialog(), "DailyRewardBoostInterstitialDialog");
    // Nobody pays for the days of a month that is over.
    clock->Advance(5);
    DailyRewardManager::instance().RestartCurrentCourse();
    Settle();
    EXPECT_EQ(GetDialog(), "ConfirmDialog") << "the parcel with the first gift";
}

TEST_F(DailyRewardViewsTest, WhatWasMissedCanBeMadeUpFor) {
    DailyRewardManager& rewards = DailyRewardManager::instance();
    rewards.UpdateModel();
    CourseModel& course = *rewards.GetCurrentCourseModel();
    course.days[0].state = DayModel::Claimed;
    course.days[0].hasClaimedFreeReward = true;
    course.days[1].state = DayModel::Missed;
    course.startTime -= DailyRewardManager::DAY_IN_SECONDS;
    auto* const dialog = DialogHelper::DisplayDailyRewardDialog();
    Settle();
    const SceneObject& gift =
        *dialog->GetObject().GetComponentsInChildren<DayCell>()[1]->GetObject().FindDescendant("claimButton");
    EXPECT_FALSE(gift.IsActiveInHierarchy());
    const auto watchFilm = [this] {
        Tap(*Find("ContinueProgressPanel")->FindDescendant("videoButton"));
        Run(14 * 60);
    };
    watchFilm();
    Tap(*Find("doneButton"));
    Settle();
    Tap(gift);
    EXPECT_TRUE(course.days[1].hasClaimedFreeReward);
    Views().CloseAllDialogs();
    Settle();

    course.days[1].Reset();
    course.days[1].state = DayModel::Missed;
    DialogHelper::DisplayDailyRewardDialog();
    Settle();
    watchFilm();
    SessionManager::instance().RestartSession(false, false);
    ASSERT_TRUE(RunUntil([] { return GameManager::IsReady(); }));
    Settle();
    EXPECT_EQ(rewards.GetCurrentCourseModel()->days[1].state, DayModel::Claimable);
}

TEST_F(DailyRewardViewsTest, AnOpenCalendarGoesWithTheDays) {
    using Row = std::pair<std::string, size_t>;
    DailyRewardManager& rewards = DailyRewardManager::instance();
    rewards.UpdateModel();
    CourseModel& course = *rewards.GetCurrentCourseModel();
    const int restarts = course.restarts;
    const auto takeFirstGift = [&] {
        course.days[0].hasClaimedFreeReward = true;
        course.days[0].state = DayModel::Claimed;
    };
    const auto pass = [&](int days) {
        course.startTime -= days * DailyRewardManager::DAY_IN_SECONDS;
        Run(90);
    };
    const auto findRow = [this] {  // what stands among the days, and below how many of them
        Row row;
        for (const char* name : {"DailyRewardTimer", "ContinueProgressPanel"})
            if (const SceneObject* found = Find("DailyRewardDialog")->FindDescendant(name)) {
                EXPECT_EQ(row.first, "") << "beside " << name;
                row = {name, found->GetSiblingIndex()};
            }
        return row;
    };
    takeFirstGift();
    DialogHelper::DisplayDailyRewardDialog();
    Settle();
    EXPECT_EQ(findRow(), Row("DailyRewardTimer", 1));
    pass(1);
    EXPECT_EQ(findRow(), Row("DailyRewardTimer", 2));
    pass(1);
    EXPECT_EQ(findRow(), Row("ContinueProgressPanel", 2)) << "the second gift wasn't taken";
    pass(1);
    EXPECT_EQ(findRow(), Row("DailyRewardTimer", 1)) << "the course has begun anew";
    EXPECT_EQ(course.restarts, restarts + 1);

    takeFirstGift();
    pass(2);
    EXPECT_EQ(findRow(), Row("ContinueProgressPanel", 2));
    rewards.ActivatePremium(1);
    Run();
    EXPECT_EQ(findRow(), Row("DailyRewardTimer", 2)) << "nobody pays for it twice";
    pass(static_cast<int>(course.days.size()));  // today is the last one now, as nobody was there before
    pass(1);
    EXPECT_EQ(AwaitDialog(), "ConfirmDialog") << "the parcel with the gifts that weren't taken";
}

TEST_F(DailyRewardViewsTest, ACalendarThatBeginsAnewBehindAnotherDialogOpensAtItsFirstDay) {
    DailyRewardManager& rewards = DailyRewardManager::instance();
    rewards.UpdateModel();
    CourseModel& course = *rewards.GetCurrentCourseModel();
    for (int i = 0; i < 9; ++i) {
        course.days[i].hasClaimedFreeReward = true;
        course.days[i].state = DayModel::Claimed;
    }
    course.startTime -= 8 * DailyRewardManager::DAY_IN_SECONDS;
    const auto& days = *DialogHelper::DisplayDailyRewardDialog()->GetObject().GetComponentInChildren<ScrollView>();
    Settle();
    EXPECT_LT(days.GetVerticalPosition(), 1);
    auto* const other = DialogHelper::DisplayLoadingDialog(true);
    Settle();
    rewards.RestartCurrentCourse();
    other->Close();
    Settle();
    EXPECT_EQ(days.GetVerticalPosition(), 1);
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
