/*
 * Plays through the event pass in a running game: the helpers it lends to buildings, the second
 * gifts of milestones, and what becomes of a pass bought outside an event or shortly before its
 * end. The cases travel to an event, grant the pass through its reward and let time go by with
 * Kill and Do, then ask the managers what is left. Since the managers are shared instances, the
 * order of travelling, building and buying matters, and references into the board hold for the
 * current journey.
 */
#include "events/EventPassManager.h"

#include <gmock/gmock.h>

#include "board/Gameboard.h"
#include "board/locators/BaseInvestmentLocator.h"
#include "board/locators/WorkerLocator.h"
#include "board/views/InvestmentScenery.h"
#include "board/widgets/AutomationFeatureButton.h"
#include "board/widgets/InvestmentAutomationButtonContainer.h"
#include "core/session/SessionManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/InvestmentInfoDialog.h"
#include "economy/resources/ResourceName.h"
#include "engine/ui/Button.h"
#include "events/EventPassModel.h"
#include "events/UserEventConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/EventPassReward.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "shop/ShopManager.h"
#include "tests/events/UserEventPlay.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

class EventPassTest : public UserEventPlayTest {
protected:
    // In seconds, as Kill and the "away" command take them.
    static constexpr int HOUR = 3600;
    // One more than the three automations of a day, so that the last can be refused.
    static constexpr const char* BUILDINGS[]{"IceCarver", "IceHole", "Smokehouse", "MittenLoft"};

    static EventPassManager& Pass() { return EventPassManager::instance(); }
    // Returns whether the helper was placed, which needs an active pass, an automation that is
    // left and a building without one.
    static bool Automate(std::string_view building) {
        return InvestmentManager::instance().SetAutomationUsingEventPass(building, true);
    }
    static bool IsAutomated(std::string_view building) {
        return InvestmentManager::instance().IsAutomationUnlocked(building);
    }
    // Travels first, because the buildings belong to the event, then sets their levels directly
    // instead of paying for them.
    void Build() {
        Travel(FIRST);
        for (const char* building : BUILDINGS)
            InvestmentManager::instance().GetInvestment(building, true)->level = 1;
    }
    // Applies the reward itself, without going through the shop, so it also works where the shop
    // wouldn't sell the pass.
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
    // The refusal costs nothing: two more buildings can still be given a helper after it.
    EXPECT_FALSE(Automate(BUILDINGS[0])) << "the same one again";
    EXPECT_TRUE(Automate(BUILDINGS[1]));
    EXPECT_TRUE(Automate(BUILDINGS[2]));
    EXPECT_FALSE(Automate(BUILDINGS[3])) << "none is left";
    // Away from the event the pass counts as inactive and its helpers aren't reported, but neither
    // is lost, as the next journey shows.
    Return();
    EXPECT_FALSE(Pass().IsActive());
    EXPECT_FALSE(Pass().IsInvestmentAutomatedWithEventPass(BUILDINGS[0]));

    // Seven hours pass while the game isn't running. One more makes eight and ends the shift.
    Kill(7 * HOUR);
    Travel(FIRST);
    EXPECT_TRUE(IsAutomated(BUILDINGS[0]));
    Do("away " + std::to_string(HOUR));
    EXPECT_TRUE(RunUntil([] { return !IsAutomated(BUILDINGS[0]) && !IsAutomated(BUILDINGS[2]); }, 10));
    EXPECT_FALSE(Automate(BUILDINGS[0])) << "the day isn't over";
    // 7 + 1 + 16 = 24 hours since the helpers were placed, so a new day brings three automations
    // again.
    Do("away " + std::to_string(16 * HOUR));
    EXPECT_TRUE(RunUntil([] { return Pass().GetRemainingAutomations() == 3; }, 10));
}

TEST_F(EventPassTest, OnlyMilestonesThatAreReachedWithThePassPayTheirSecondGift) {
    Travel(FIRST);
    TrophyManager& trophies = TrophyManager::instance();
    const auto milestone = trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT).front();
    const auto getSunstones = [] { return Village().resources.Get(ResourceName::PREMIUM); };
    // Two tiers are claimed before there is a pass. Buying it afterwards must not pay their second
    // gifts, so the balance is read in between.
    ASSERT_TRUE(trophies.TryClaimNextTrophyTier(milestone.get()));
    ASSERT_TRUE(trophies.TryClaimNextTrophyTier(milestone.get()));
    const double before = getSunstones();
    Buy();
    EXPECT_EQ(getSunstones(), before);
    ASSERT_TRUE(trophies.TryClaimNextTrophyTier(milestone.get()));
    // The tier's own 10 and the 10 that come with the pass.
    EXPECT_EQ(getSunstones(), before + 10 + 10);
}

// Nobody on the journey knows them.
TEST_F(EventPassTest, GiftsForTheVillagesHelpersHaveAPictureOnTheJourney) {
    // A week later the second event is on.
    Kill(7 * 24 * HOUR);
    Travel(SECOND);
    const TrophyManager& trophies = TrophyManager::instance();
    const auto milestone = trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT).front();
    DialogHelper::DisplayRewardConfirmDialog(trophies.GetEventPassTrophyTierRewards(milestone.get(), 4), true);
    int outfits = 0;
    for (const RewardCell* cell :
         ViewManager::instance().activeDialog()->GetObject().GetComponentsInChildren<RewardCell>(true)) {
        // Gifts for the village travel as a letter that holds the real reward. Cells with other
        // contents are skipped.
        const auto* letter = dynamic_cast<const InboxReward*>(cell->data.get());
        if (!letter || !dynamic_cast<const WorkerCardReward*>(letter->reward.get()))
            continue;
        ++outfits;
        EXPECT_TRUE(cell->GetObject().FindDescendant("iconImage")->IsActiveSelf());
        EXPECT_EQ(letter->LocalizeInfo(), "") << "he works elsewhere";
    }
    // The expectations in the loop say nothing if no cell qualifies, so at least one has to.
    EXPECT_GT(outfits, 0);
}

TEST_F(EventPassTest, APassThatComesTooLateForItsEventBeginsWithTheNextJourney) {
    // Bought without a journey under way, so the pass has to wait, and it must be saved to survive
    // the restart.
    Buy();
    SessionManager::instance().SaveUserImmediately(nullptr, false);  // as the store does
    Do("run 1");
    Kill(7 * 24 * HOUR);
    Travel(SECOND);
    ASSERT_TRUE(RunUntil([] { return Pass().IsActive(); }, 5));
    Do("run 20");
    // The second restart shows that the pass was used and stored: it is still active, and none is
    // left waiting to be used again.
    Kill();
    Travel(SECOND);
    EXPECT_TRUE(Pass().IsActive());
    // The waiting passes are counted in the default mode, not in that of the event.
    EXPECT_EQ(UserManager::instance().GetCounter(EventPassManager::WAITING_PASSES, GameMode::Default), 0);
}

TEST_F(EventPassTest, InTheLastMinutesItIsSoldOnceAndKeptForTheNextJourney) {
    Travel(FIRST);
    TrophyManager& trophies = TrophyManager::instance();
    ASSERT_TRUE(trophies.TryClaimNextTrophyTier(
        trophies.GetTrophyConfigsByType(TrophyType::USER_EVENT_ACHIEVEMENT).front().get()));
    const UserEventManager& events = UserEventManager::instance();
    // Leaves 240 seconds, four minutes, until the end of the event.
    Do("away " + std::to_string(events.GetActivatedSchedule()->GetTimeLeftToEnd() - 240));
    const auto isForSale = [] { return ShopManager::instance().IsActiveShopCategory(ShopCategory::EVENT_PASS); };
    ASSERT_TRUE(isForSale());
    Buy();
    Do("run 5");
    // The pass isn't started for the time that is left. It is bound to the second schedule, and
    // the offer is gone so that it can't be bought twice.
    EXPECT_FALSE(Pass().IsActive());
    EXPECT_FALSE(isForSale());
    EXPECT_FALSE(Pass().IsForSchedule(*events.GetScheduleConfig(FIRST)));
    EXPECT_TRUE(Pass().IsForSchedule(*events.GetScheduleConfig(SECOND)));
}

// His figure goes from one building to the next.
TEST_F(EventPassTest, AHelperWhoLeavesMakesRoomForTheButtonAndTellsOfHisNewPlace) {
    Build();
    Buy();
    // Looks the building up anew on each call, and expects a gameboard with a locator of that
    // name.
    const auto getScenery = [](const char* building) -> InvestmentScenery& {
        return *ViewManager::instance().GetGameboard()->GetInvestmentLocatorByName(building)->investmentScenery;
    };
    const auto hasButton = [&](const char* building) {
        return getScenery(building)
            .automationFeatureButtonContainer->automationButtonInstance->GetObject()
            .IsActiveSelf();
    };
    ASSERT_TRUE(Automate(BUILDINGS[0]));
    EXPECT_FALSE(hasButton(BUILDINGS[0]));
    // Ends the shift without letting hours pass. The update that follows brings the button back,
    // with no frame in between.
    Pass().ExpireAllAutomations();
    Pass().UpdateAutomations();
    EXPECT_TRUE(hasButton(BUILDINGS[0]));

    ASSERT_TRUE(Automate(BUILDINGS[1]));
    // The figure is the first child of the worker's place. It has served the first building
    // before, so its button must now open the dialog of the second.
    const SceneObject& helper = getScenery(BUILDINGS[1]).GetWorkerLocator(0)->GetObject().GetChild(0);
    helper.FindChild("Button")->GetComponent<Button>()->Click();
    const auto* dialog = dynamic_cast<InvestmentInfoDialog*>(ViewManager::instance().activeDialog());
    // The cast gives null if another dialog is open, and the next line would dereference it.
    ASSERT_TRUE(dialog);
    EXPECT_EQ(dialog->investmentName, BUILDINGS[1]);
}

TEST_F(EventPassTest, ANewPassBeginsAnewAndLeavesNoHelperBehind) {
    Build();
    Buy();
    ASSERT_TRUE(Automate(BUILDINGS[0]));
    // Uses up something of the old pass besides the helper, so that both can be seen to come back.
    Pass().ConsumeFreeGachaPull();
    EXPECT_FALSE(Pass().IsFreeGachaPullAvailable());
    Buy();
    EXPECT_FALSE(IsAutomated(BUILDINGS[0]));
    // Three and not two: the automation spent under the old pass doesn't count against the new
    // one.
    EXPECT_EQ(Pass().GetRemainingAutomations(), 3);
    EXPECT_TRUE(Pass().IsFreeGachaPullAvailable());
}

}  // namespace
}  // namespace wendlow
