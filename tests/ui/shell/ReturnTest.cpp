#include "core/utilities/StringUtil.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/resources/ResourceManager.h"
#include "engine/ui/Label.h"
#include "events/MicroeventManager.h"
#include "messaging/dailyrewards/DailyRewardConfig.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "platform/Platform.h"
#include "tests/support/Reports.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/DialogHelper.h"
#include "workers/WorkerManager.h"

namespace wendlow {
namespace {

class ReturnTest : public ShellFixture {
protected:
    void StartVillage() {
        InvestmentManager& investments = InvestmentManager::instance();
        ResourceManager::instance().SetResourceAmount("Points", 1e7);
        for (const char* name : {"HoneyTerrace", "Porter", "SkyHarbour"}) {
            ASSERT_TRUE(investments.PurchaseInvestment(name, 1));
            for (const std::string& worker : investments.GetWorkersForAutomation(name))
                WorkerManager::instance().SetWorkerLevel(worker, 5);
            ASSERT_TRUE(investments.UnlockAutomation(name));
        }
    }
    void Leave(int seconds) {
        game->GetApplication().SetPaused(true);
        Run(10);  // until all is saved
        clock->Advance(seconds);
    }
    void ComeBackAfter(int seconds) {
        Leave(seconds);
        game->GetApplication().SetPaused(false);
        Run(10);
    }
    // The dialogs that open, as a player reads and closes them, until none comes for a while.
    std::string ReadDialogs() {
        std::string names;
        for (int idle = 0; idle < 300; ++idle) {
            Run();
            const Ref<BaseDialog> dialog(Views().activeDialog());
            if (!dialog)
                continue;
            names += std::string(ClassName(*dialog)) + "\n";
            Settle();
            EXPECT_TRUE(Views().IsActiveDialog(dialog.Get())) << "something covers " << ClassName(*dialog);
            Views().CloseAllDialogs();
            idle = 0;
        }
        return names;
    }
};

// Results and news all come, in one order. Of gift, calendar and sale one does; the others wait for the next visit.
TEST_F(ReturnTest, AReturnBringsNoRowOfDialogs) {
    StartVillage();
    ReadDialogs();
    ASSERT_TRUE(MicroeventManager::instance().IsMicroeventActive());

    Leave(4 * 86400);
    PrestigeManager::instance().GetPrestigeModel()->prestigeLevel = 2;
    WorkerManager::instance().ModifyWorkerCards("Greta", 1);
    Platform::Current().dispatcher.SetFault("backend/GetUserData", {Fault::Kind::Late, {}, 200});
    game->GetApplication().SetPaused(false);
    Run(180);
    EXPECT_FALSE(Views().activeDialog()) << "the welcome comes first, however long the backend takes";
    Run(60);
    EXPECT_EQ(ReadDialogs(),
              "WelcomeBackDialog\nWorkerUnlockDialog\nMicroeventEndDialog\nNarratorConfirmDialog\nNarratorDialog\n")
        << "the last one explains the next festival";
    Run(900);
    EXPECT_EQ(ReadDialogs(), "") << "there is no offer where something is taught";

    MicroeventManager::instance().FinishMicroeventTutorial();
    ComeBackAfter(300);
    EXPECT_EQ(ReadDialogs(), "WelcomeBackDialog\nDailyRewardDialog\n");
    Run(900);
    EXPECT_EQ(ReadDialogs(), "");

    ComeBackAfter(60);
    EXPECT_EQ(ReadDialogs(), "") << "a short absence is paid without a word";
    Run(600);
    EXPECT_EQ(ReadDialogs(), "SmartCategoryInterstitialDialog\n") << "offers wait until he has played a little";

    ComeBackAfter(5 * 3600);
    ReadDialogs();
    Run(900);
    EXPECT_EQ(ReadDialogs(), "") << "he knows this sale";
}

TEST_F(ReturnTest, EachReturnIsReportedOnce) {
    StartVillage();
    ReadDialogs();
    const auto countEnds = [] { return CountReports({"analytics.welcome_dialog_closed"}); };
    const int before = countEnds();
    ComeBackAfter(60);
    EXPECT_EQ(countEnds(), before + 1) << "nobody needs to be told of a minute";

    ComeBackAfter(5 * 3600);
    ASSERT_TRUE(RunUntil([] { return GetDialog() == "WelcomeBackDialog"; }));
    DialogHelper::DisplayAlertDialog("NotForSale");
    Settle();
    Views().activeDialog()->Close();
    ASSERT_EQ(AwaitDialog(), "WelcomeBackDialog");
    EXPECT_EQ(CountReports({"nav_actions", "WelcomeBackDialog", "impression"}), 1);
    EXPECT_EQ(countEnds(), before + 1);
    Views().activeDialog()->OnCloseButtonClick();
    EXPECT_EQ(CountReports({"WelcomeBackDialog", "close_button", "clicked"}), 1);
    EXPECT_EQ(countEnds(), before + 2);
}

// Whatever is open when he comes, and before he is told.
TEST_F(ReturnTest, WhatTheVillageHasEarnedReachesItsCounterOnce) {
    StartVillage();
    ReadDialogs();
    ResourceManager& resources = ResourceManager::instance();
    resources.SetResourceAmount("Points", 0);
    const Label& counter = *Find("trackedResourceContainer")->FindDescendant("label")->GetComponent<Label>();
    const auto isAllCounted = [&] {
        return counter.GetText() == StringUtil::Abbreviate(resources.GetResourceAmount("Points"));
    };
    DialogHelper::DisplayAlertDialog("NotForSale");
    ASSERT_TRUE(RunUntil(isAllCounted));
    ComeBackAfter(5 * 3600);
    EXPECT_FALSE(RunUntil(isAllCounted, 120));
    ReadDialogs();
    EXPECT_TRUE(RunUntil(isAllCounted));

    Views().LoadScreen("ShopScreen");
    Settle();
    ComeBackAfter(5 * 3600);
    EXPECT_TRUE(RunUntil(isAllCounted, 180)) << "there is another counter, which tells all";
}

// The absences are longer than one can be, and only one of them is told.
TEST_F(ReturnTest, ADayAwayIsToldWhateverShortAbsenceComesBesideIt) {
    StartVillage();
    ReadDialogs();
    constexpr int DAY = 86400, QUARTER = 900;
    for (const auto& [first, second] : {std::pair(DAY, QUARTER), std::pair(QUARTER, DAY)}) {
        DialogHelper::DisplayAlertDialog("NotForSale");
        ComeBackAfter(first);
        ComeBackAfter(second);
        Views().CloseAllDialogs();
        ASSERT_TRUE(RunUntil([] { return GetDialog() == "WelcomeBackDialog"; }));
        EXPECT_EQ(Find("offlineTimeText")->GetComponent<Label>()->GetText(), "On our own we earn for 1 day at most");
        ReadDialogs();
    }
}

// Who comes a little earlier each day finds the day's gift, too.
TEST_F(ReturnTest, TheCalendarOpensOncePerDate) {
    StartVillage();
    ReadDialogs();
    DailyRewardManager& calendar = DailyRewardManager::instance();
    for (int day = 1; day <= 4; ++day) {
        ComeBackAfter(86400 - 600);
        EXPECT_NE(ReadDialogs().find("DailyRewardDialog"), std::string::npos) << "day " << day;
        const int today = calendar.GetCurrentCourseModel()->GetCurrentDayIndexClamped();
        calendar.ClaimDayFreeReward(calendar.GetCurrentCourseConfig()->days[static_cast<size_t>(today)].get(),
                                    &calendar.GetCurrentCourseModel()->days[static_cast<size_t>(today)]);
        ReadDialogs();
        ComeBackAfter(60);
        EXPECT_EQ(ReadDialogs().find("DailyRewardDialog"), std::string::npos) << "day " << day;
    }
    EXPECT_FALSE(calendar.HasMissedDay());
}

}  // namespace
}  // namespace wendlow
