#include "board/Gameboard.h"
#include "board/locators/BaseInvestmentLocator.h"
#include "board/views/InvestmentScenery.h"
#include "board/widgets/AutomationFeatureButton.h"
#include "board/widgets/InvestmentAutomationButtonContainer.h"
#include "core/startup/GameManager.h"
#include "core/time/TimeManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseDialog.h"
#include "workers/WorkerManager.h"
#include "workers/quests/WorkerQuestConfig.h"
#include "workers/quests/WorkerQuestEndsDialog.h"
#include "workers/quests/WorkerQuestManager.h"
#include "workers/quests/WorkerQuestReward.h"
#include "workers/quests/WorkerQuestStartConfirmDialog.h"
#include "workers/quests/WorkerQuestTrigger.h"

namespace wendlow {
namespace {

using State = WorkerQuestState;

// A village in which only the honey terrace works by itself.
class WorkerQuestsTest : public ShellFixture {
protected:
    void SetUp() override {
        ShellFixture::SetUp();
        for (const char* name : {"SkyHarbour", "Porter", "HoneyTerrace", "HerbGarden", "Pottery"})
            Investments().SetInvestmentLevel(name, 1);
        Honey().automated = true;
        Run();
    }

    void Restart() {
        for (int i = 0; i < 4; ++i)  // until the last changes are written; at once it would be a computer's sleep
            Wait(4);
        Start();
        Run(10);
        Views().CloseAllDialogs();
        Settle();
    }
    void Wait(double seconds) {
        clock->Advance(seconds);
        Run(3);
    }
    template <class Dialog>
    Dialog* Open(State state) {
        Views().CloseAllDialogs();
        Settle();
        Quests().ShowWorkerQuestPopUp(state);
        Settle();
        return dynamic_cast<Dialog*>(Views().activeDialog());
    }
    void Send() {
        Quests().OnWorkerQuestTriggered();
        Quests().StartQuest();
        ASSERT_EQ(Quests().GetState(), State::started);
    }
    static int CountCards() { return WorkerManager::instance().GetAllWorkersCount(); }
    static double GetCapacity() { return Investments().GetInvestmentCurrentCapacity("HoneyTerrace"); }
    static bool Works() { return Investments().IsAutomationUnlockedAndNotSuspended("HoneyTerrace"); }
    static InvestmentModel& Honey() { return *Investments().GetInvestment("HoneyTerrace", true); }
    static InvestmentManager& Investments() { return InvestmentManager::instance(); }
    static WorkerQuestManager& Quests() { return WorkerQuestManager::instance(); }
};

TEST_F(WorkerQuestsTest, AWorkerGoesAndComesBackWithAPresentThatIsGivenOnce) {
    Quests().OnWorkerQuestTriggered();
    ASSERT_EQ(Quests().GetState(), State::readyToStart);
    auto* request = Open<WorkerQuestStartConfirmDialog>(State::readyToStart);
    ASSERT_TRUE(request);
    request->OnPressAccept();
    request->OnPressRefuse();
    EXPECT_EQ(Quests().GetState(), State::started);
    EXPECT_EQ(Quests().GetStats().rejectedTimes, 0);
    EXPECT_FALSE(Works());

    Wait(Quests().config->workerQuestDuration - 5);
    EXPECT_EQ(Quests().GetState(), State::started);
    Wait(7);
    ASSERT_EQ(Quests().GetState(), State::readyToClaim);
    EXPECT_TRUE(Works());

    auto* present = Open<WorkerQuestEndsDialog>(State::readyToClaim);
    ASSERT_TRUE(present);
    const auto reward = Quests().GetReward(*Quests().GetActiveInvestment());
    const WorkerQuestRewardInfo& info = *Quests().GetWorkerQuestReward(2);
    EXPECT_EQ(reward->coinsAmount(), GetCapacity() * info.productionMultiplier);
    const double capacity = GetCapacity();
    const int cards = CountCards();
    const double coins = ResourceManager::instance().GetResourceAmount("Points");
    present->OnCollectPress();
    present->OnCollectPress();
    Quests().ClaimQuest(*reward);
    EXPECT_EQ(CountCards(), cards + info.cardsAmount);
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Points"), coins + reward->coinsAmount());
    EXPECT_EQ(GetCapacity(), capacity * 2);

    Wait(Quests().config->boostDuration + 1);
    EXPECT_EQ(Quests().GetState(), State::deactivated);
    EXPECT_EQ(GetCapacity(), capacity);
    EXPECT_EQ(Quests().GetStats().questFinishedTimes, 1);
    EXPECT_TRUE(Works());
}

TEST_F(WorkerQuestsTest, WhoGoesToTheStoreTakesThePresentAsItIsShown) {
    Send();
    Wait(Quests().config->workerQuestDuration + 2);
    auto* present = Open<WorkerQuestEndsDialog>(State::readyToClaim);
    ASSERT_TRUE(present);
    const double plain = Quests().GetReward(*Quests().GetActiveInvestment())->coinsAmount();
    const double coins = ResourceManager::instance().GetResourceAmount("Points");
    present->OnGoStorePress();
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Points"), coins + plain);
    Run(120);
    EXPECT_TRUE(Views().IsActiveScreen("ShopScreen"));
    EXPECT_EQ(Quests().GetState(), State::bonusProduction);
}

TEST_F(WorkerQuestsTest, AButtonLeadsToTheBuildingWhoseHelperIsAway) {
    InvestmentScenery& building =
        *Views().GetGameboard()->GetInvestmentLocatorByName("HoneyTerrace")->investmentScenery;
    AutomationFeatureButton& button = *building.automationFeatureButtonContainer->automationButtonInstance;
    EXPECT_FALSE(button.GetObject().IsActiveInHierarchy());
    Send();
    EXPECT_TRUE(button.GetObject().IsActiveInHierarchy());
    button.OnFeatureButtonClick();
    EXPECT_EQ(AwaitDialog(), "InvestmentInfoDialog");
    Views().CloseAllDialogs();
    Wait(Quests().config->workerQuestDuration + 2);
    EXPECT_FALSE(button.GetObject().IsActiveInHierarchy());
}

TEST_F(WorkerQuestsTest, EveryStepOutlivesTheGame) {
    Send();
    Restart();
    ASSERT_EQ(Quests().GetState(), State::started);
    EXPECT_FALSE(Works());
    Wait(Quests().config->workerQuestDuration);
    Restart();
    ASSERT_EQ(Quests().GetState(), State::readyToClaim);
    EXPECT_TRUE(Works());

    const int cards = CountCards();
    const double capacity = GetCapacity();
    Quests().ClaimQuest(*Quests().GetReward(*Quests().GetActiveInvestment()));
    const int richer = CountCards();
    EXPECT_GT(richer, cards);
    Restart();
    EXPECT_EQ(Quests().GetState(), State::bonusProduction);
    EXPECT_EQ(GetCapacity(), capacity * 2);
    EXPECT_EQ(CountCards(), richer);

    Honey().automationSuspended = true;  // by a quest of which nothing is known any more
    Wait(Quests().config->boostDuration);
    Restart();
    EXPECT_EQ(Quests().GetState(), State::deactivated);
    EXPECT_EQ(GetCapacity(), capacity);
    EXPECT_TRUE(Works());
    EXPECT_EQ(Quests().GetStats().questFinishedTimes, 1);
}

TEST_F(WorkerQuestsTest, AClockThatIsSetBackKeepsNobodyAway) {
    Send();
    TimeManager::instance().SetServerTime(Now() - 1000000);
    Wait(2);
    Wait(Quests().config->workerQuestDuration + 2);
    EXPECT_EQ(Quests().GetState(), State::readyToClaim);
}

TEST_F(WorkerQuestsTest, ARefusalMakesTheNextRequestLessLikelyAndAPrestigeForgetsIt) {
    Quests().OnWorkerQuestTriggered();
    Quests().RejectQuest();
    Quests().RejectQuest();
    EXPECT_EQ(Quests().GetState(), State::deactivated);
    EXPECT_EQ(Quests().probabilityPenalty(), Quests().config->probabilityPenaltyForEachQuestRejected);

    Send();
    PrestigeManager::instance().Prestige(1, true);
    Settle();
    ASSERT_TRUE(Views().activeDialog()) << "the gifts of the new village";
    Restart();
    EXPECT_EQ(Quests().probabilityPenalty(), 0);
    EXPECT_FALSE(Quests().GetStats().currentQuest);
    EXPECT_EQ(Quests().GetState(), State::deactivated);
}

TEST_F(WorkerQuestsTest, WhatAWorkerHasBroughtBackIsNotLeftInTheOldVillage) {
    Send();
    Wait(Quests().config->workerQuestDuration + 2);
    const int cards = CountCards();
    PrestigeManager::instance().Prestige(1, true);
    EXPECT_GT(CountCards(), cards);
    EXPECT_FALSE(Quests().GetStats().currentQuest);
}

// The next village is built of the same buildings.
TEST_F(WorkerQuestsTest, WhereAWorkerCameHomeTheNextVillageCanBeAutomated) {
    Send();
    Wait(Quests().config->workerQuestDuration + 5);
    ASSERT_EQ(Quests().GetState(), State::readyToClaim);
    PrestigeManager::instance().Prestige(0, false);
    const auto isThere = [] { return GameManager::IsReady() && !PrestigeManager::instance().resetting; };
    for (int i = 0; i < 3000 && (i < 10 || !isThere()); ++i)
        Run();
    ASSERT_TRUE(isThere());
    ASSERT_TRUE(Investments().PurchaseInvestment("HoneyTerrace", 1));
    Run(150);  // until the dust has settled
    EXPECT_TRUE(Find("InvestmentScenery_HoneyTerrace")->FindDescendant("featureButton")->IsActiveInHierarchy());
}

TEST_F(WorkerQuestsTest, TheTurningWindLeavesAnErrandAlone) {
    Send();
    PrestigeManager::instance().StartNextCycle();
    const auto isThere = [] { return GameManager::IsReady() && !PrestigeManager::instance().resetting; };
    for (int i = 0; i < 3000 && (i < 10 || !isThere()); ++i) {
        Run();
        if (BaseDialog* dialog = Views().activeDialog())
            dialog->Close();
    }
    ASSERT_TRUE(isThere());
    Run(10);
    ASSERT_EQ(Quests().GetState(), State::started);
    Wait(Quests().config->workerQuestDuration + 2);
    auto* present = Open<WorkerQuestEndsDialog>(State::readyToClaim);
    ASSERT_TRUE(present);
    const int cards = CountCards();
    present->OnCollectPress();
    EXPECT_GT(CountCards(), cards);
}

TEST_F(WorkerQuestsTest, WhoseWorkshopTheWindTakesAwayIsBackBefore) {
    auto& level = const_cast<PrestigeLevelConfig&>(*PrestigeManager::instance().activeLevelConfig);
    PrestigeCycleConfig wind;
    wind.cyclePeriod = 172800;
    wind.activeInvestments = {"SkyHarbour", "Porter", "HoneyTerrace"};
    level.prestigeCycleConfigs = {wind, wind};
    level.prestigeCycleConfigs.back().activeInvestments.pop_back();
    Send();
    const int cards = CountCards();
    PrestigeManager::instance().StartNextCycle();
    EXPECT_GT(CountCards(), cards);
    EXPECT_FALSE(Quests().GetStats().currentQuest);
}

TEST_F(WorkerQuestsTest, NobodyAsksWhereNothingWorksByItself) {
    Honey().automated = false;
    Quests().OnWorkerQuestTriggered();
    EXPECT_EQ(Quests().GetState(), State::deactivated);
    EXPECT_FALSE(Quests().CanStartWorkerTrigger());
}

TEST_F(WorkerQuestsTest, ChancesGrowWithTheTimeOfWaiting) {
    const struct {
        std::vector<WorkerQuestProbability> entries;
        float elapsed, chance;
    } cases[] = {{{}, 100, 0},
                 {{{0, 10}, {60, 40}}, 40, 10},
                 {{{0, 10}, {60, 40}}, 60, 40},
                 {{{100, 50}, {60, 20}}, 20, 50},
                 {{{0, 1}, {60, 2}, {60, 3}, {20, 4}}, 90, 2}};
    for (const auto& expected : cases)
        EXPECT_EQ(WorkerQuestTrigger(expected.entries, Quests()).GetProbability(expected.elapsed).chance,
                  expected.chance)
            << expected.elapsed;
}

}  // namespace
}  // namespace wendlow
