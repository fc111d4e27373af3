/*
 * Plays the event workbench through its screens: a test travels to an event place, sets resource
 * amounts, taps named buttons and lets the game run before it looks at the result. The managers
 * are singletons, so state can be prepared or read directly while the taps go through the
 * interface. Travel comes before the workbench is opened, because crafting is not enabled in the
 * village. Panels need some running time to notice a change made behind their back, and one test
 * taps in that gap on purpose. The older workbench appears under an experiment that is set before
 * the journey.
 */
#include "backend/PlayFabManager.h"
#include "collection/CraftingManager.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "collection/views/CraftingRecipeCell.h"
#include "core/utilities/StringUtil.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/effects/Effects.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "economy/resources/ResourcesConfig.h"
#include "economy/traits/TraitManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "events/EventPassManager.h"
#include "events/ExperimentManager.h"
#include "events/UserEventConfigs.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/AbilityReward.h"
#include "rewards/kinds/TraitRewards.h"
#include "tests/events/UserEventPlay.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/firsttime/FeatureSteps.h"
#include "ui/lists/RollingCellLayout.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// The workbench of the places that ship with the game.
class CraftingPlayTest : public UserEventPlayTest {
protected:
    static constexpr const char* TRADE = "leaderboardPage/Column/tradingBlock/Column/Row/tradeButton";
    static constexpr const char* AMOUNT = "leaderboardPage/Column/tradingBlock/Column/Row/toggle";
    static constexpr const char* UPGRADE = "AbilityUpgradePanel/Row/craftButton";

    // Tutorials and dialogs are cleared away before the tap, and the short run gives the workbench
    // time to open. The caller must have travelled to an event place first.
    void OpenWorkbench() {
        Do("skip-tutorials");
        CloseDialogs();
        Do("tap eventCraftingButton");
        Do("run 1");
    }
    // All that multiplies what the ability touches.
    static double GetStrength(const AbilityConfig& ability) {
        // Starts at 1 and multiplies in the total multiplier of the trait behind each effect. A
        // trait that isn't found is skipped, but each effect must be a BaseSingleTraitEffect,
        // since the cast to a reference throws std::bad_cast otherwise.
        double strength = 1;
        for (const auto& effect : ability.effects)
            if (const Trait* trait =
                    TraitManager::instance().GetTrait(dynamic_cast<const BaseSingleTraitEffect&>(*effect).trait))
                strength *= trait->GetTotalMultiplierValue();
        return strength;
    }
    static CraftingManager& Crafting() { return CraftingManager::instance(); }
    static double Amount(std::string_view token) { return ResourceManager::instance().GetResourceAmount(token); }
    static void SetAmount(std::string_view token, double amount) {
        // ModifyResourceAmount takes a difference, so the present amount is subtracted: going from
        // 30 to 100 passes 70, and going from 100 to 0 passes -100.
        ResourceManager::instance().ModifyResourceAmount(token, amount - Amount(token));
    }
};

TEST_F(CraftingPlayTest, TokensAreTradedWhileTheyLast) {
    EXPECT_FALSE(Crafting().IsEnabled()) << "in the village";
    Travel(FIRST);
    SetAmount("CraftingToken", 100);
    OpenWorkbench();
    Do(std::string("tap ") + TRADE);
    EXPECT_EQ(Amount("LeaderboardToken"), 1);
    const double left = Amount("CraftingToken");
    EXPECT_LT(left, 100);
    // Three taps bring the amount to a hundred, which the tokens left after the first trade can't
    // pay for. Execute is used for the trade because its result can be checked for a refusal.
    for (int i = 0; i < 3; ++i)
        Do(std::string("tap ") + AMOUNT);
    EXPECT_FALSE(driver->Execute(std::string("tap ") + TRADE).ok) << "a hundred are too dear";
    EXPECT_EQ(Amount("CraftingToken"), left);
    Do("back");
    Do("run 1");
    ViewManager::instance().CloseAllDialogs();  // the first visit has earned a dress
    Do("run 1");
    Do("tap eventCraftingButton");  // the board's buttons are there again
}

TEST_F(CraftingPlayTest, TheBoardFollowsThePlayerAfterEachTrade) {
    Travel(FIRST);
    SetAmount("CraftingToken", 1000);
    OpenWorkbench();
    const SceneObject& page = *ViewManager::instance().activeScreen()->GetObject().FindDescendant("leaderboardPage");
    // The layout lists only the rows now in view, so finding the player's id among them shows that
    // the board has scrolled to him, not merely that he is on it.
    const auto* rows = page.GetComponentInChildren<RollingCellLayout>();
    auto* list = rows->GetObject().GetComponent<ScrollView>();
    const auto isPlayerSeen = [&] {
        return std::ranges::any_of(rows->GetVisibleRows(), [](const SceneObject* row) {
            return row->GetComponent<ProgressionLeaderboardEntryCell>()->data->GetId() ==
                   PlayFabManager::instance().playFabId;
        });
    };
    Do(std::string("tap ") + TRADE);
    Do("run 10");
    EXPECT_TRUE(isPlayerSeen());
    // Such a jump in tokens moves the player far up the board without a trade, and the view has to
    // follow that too.
    SetAmount("LeaderboardToken", 1e5);
    Do("run 10");
    EXPECT_TRUE(isPlayerSeen()) << "far above";

    Do(std::string("tap ") + TRADE);
    // Position 0 is the far end from the top, which is 1. Scrolling away right after the trade
    // checks that the board still comes back to the player.
    list->SetVerticalPosition(0);
    Do("run 10");
    EXPECT_TRUE(isPlayerSeen());
}

TEST_F(CraftingPlayTest, ALessonLeadsToTheFirstTrade) {
    Travel(FIRST);
    Do("skip-tutorials");
    TutorialManager& lessons = TutorialManager::instance();
    constexpr const char* LESSON = "FTUETradeLeaderboardsTokens";
    // The tutorials have just been skipped, so this lesson's flag is cleared before it is
    // triggered again.
    lessons.SetTutorialFlag(LESSON, false);
    auto* lesson = dynamic_cast<FTUETradeLeaderboardsTokens*>(lessons.TryTriggerTutorial(LESSON));
    ASSERT_TRUE(lesson);
    EXPECT_FALSE(lesson->GetNavPointerTarget()) << "there is nothing to trade yet";
    SetAmount("CraftingToken", 100);
    CloseDialogs();  // what the first visit has brought
    // With tokens in hand the pointer has a target. Once the workbench is open it must have moved
    // on to the trade button, and the trade itself finishes the lesson.
    ASSERT_TRUE(lesson->GetNavPointerTarget());
    Do("tap eventCraftingButton");
    Do("run 1");
    ASSERT_TRUE(lesson->GetNavPointerTarget());
    EXPECT_EQ(lesson->GetNavPointerTarget()->GetName(), "tradeButton");
    Do(std::string("tap ") + TRADE);
    Do("run 1");
    EXPECT_TRUE(lessons.IsTutorialFinished(LESSON));
}

TEST_F(CraftingPlayTest, ARefusedUpgradeCanBeTriedAgain) {
    Travel(FIRST);
    // The building gets a level first, so that there is something for the upgrade to work on.
    InvestmentManager::instance().GetInvestment("SledgeStation", true)->level = 1;
    SetAmount("UpgradeToken", 50);
    OpenWorkbench();
    Do("tap upgradeTab");
    Do("run 1.1");
    // The panel was last refreshed with 50 tokens, so its button still takes the tap although
    // nothing is left to pay with. That refused tap must not leave the button dead once the tokens
    // are back.
    SetAmount("UpgradeToken", 0);
    Do(std::string("tap ") + UPGRADE);  // before the panel has noticed
    SetAmount("UpgradeToken", 50);
    Do("run 1.1");
    Do(std::string("tap ") + UPGRADE);
    EXPECT_LT(Amount("UpgradeToken"), 50);
}

TEST_F(CraftingPlayTest, ThePassKeepsItsFreePrizeUntilThereIsOne) {
    Travel(FIRST);
    EventPassManager& pass = EventPassManager::instance();
    pass.SetActive(true);
    ASSERT_TRUE(pass.IsFreeGachaPullAvailable());
    GachaBoxManager& boxes = GachaBoxManager::instance();
    // The box is both emptied and marked as completed, so that it counts as finished and is not
    // just short of prizes.
    boxes.MaxOutPulls(Crafting().GetLootBoxName());
    boxes.SetGachaBoxCompleted(Crafting().GetLootBoxName(), true);
    OpenWorkbench();
    Do("tap mysteryBoxTab");
    Do("run 1.1");
    EXPECT_FALSE(driver->Execute("tap eventPassPullButton").ok) << "an empty box offers nothing";
    EXPECT_TRUE(pass.IsFreeGachaPullAvailable());
    // Clearing the pulls puts prizes back into the box. After the panel has refreshed, the same
    // button works, and only this draw uses up the free pull.
    boxes.ClearPulls(Crafting().GetLootBoxName());
    Do("run 1.1");
    Do("tap eventPassPullButton");
    EXPECT_FALSE(pass.IsFreeGachaPullAvailable());
}

TEST_F(CraftingPlayTest, ThePassPromisesNothingFromBoxesThatStayEmpty) {
    Travel(FIRST);
    Do("skip-tutorials");
    GachaBoxManager& boxes = GachaBoxManager::instance();
    // A completed box may be filled again, so each one is drawn out repeatedly until no pulls are
    // left. The assertion ends the test if a draw brings fewer prizes than asked for, which also
    // keeps the loop from running on without progress.
    for (const auto& box : *boxes.GetGachaBoxConfigs())
        while (const int left = boxes.GetPullsLeft(box->name))
            ASSERT_EQ(boxes.PullGachaBox(box.get(), left, true, false), left);
    ViewManager::instance().CloseAllDialogs();
    DeepLinkHelper::LoadShopScreen("EventPass");
    Do("run 2");
    const std::string market = Do("texts");
    EXPECT_NE(market.find("A free crate every four hours"), std::string::npos);
    // The promise of a crate does not depend on the boxes and stays, while the one about a prize
    // from a box has to go.
    EXPECT_EQ(market.find("A free prize from a box"), std::string::npos);
}

TEST_F(CraftingPlayTest, InItsLastHoursThePassPromisesOnlyWhatStillComes) {
    Travel(FIRST);
    Do("skip-tutorials");
    DeepLinkHelper::LoadShopScreen("EventPass");
    Do("run 2");
    EXPECT_NE(Do("texts").find("free crate"), std::string::npos);
    // With 1800 seconds left, none of the three offers may be shown any more. With 300 left they
    // are all back, but now under the heading for the next journey. The time left is read anew in
    // each round, so the second absence covers only the remaining 1500 seconds or so.
    for (const int secondsLeft : {1800, 300}) {
        const int64_t left = UserEventManager::instance().GetActivatedSchedule()->GetTimeLeftToEnd();
        Do("away " + std::to_string(left - secondsLeft));
        Do("run 2");
        const std::string market = Do("texts");
        const bool isForNextJourney = market.find("For your next journey") != std::string::npos;
        EXPECT_EQ(isForNextJourney, secondsLeft == 300);
        for (const char* late : {"wind-up helpers", "free prize", "free crate"})
            EXPECT_EQ(market.find(late) != std::string::npos, isForNextJourney) << late;
    }
}

TEST_F(CraftingPlayTest, AnUpgradeCanSayWhatItsBuildingComesTo) {
    Travel(FIRST);
    SetAmount("UpgradeToken", 1e9);
    SetAmount("Points", 1e30);
    const CraftingRecipeConfig* recipe = Crafting().GetCraftingRecipeConfig("SledgeStation");
    ASSERT_TRUE(InvestmentManager::instance().PurchaseInvestment(recipe->name, 1));
    // With this flag the recipe shows the building's whole speed against its base value, not just
    // the share of this one ability.
    RewardHelper::GetReward<AbilityReward>(recipe->rewards)->showTotalAbilityEffectAmount = true;
    // Another ability runs alongside, so the promised figure has to hold while it is active.
    AbilityManager::instance().ActivateAbility("AdInvestmentBonus", 3600);
    Trait* speed = TraitManager::instance().GetTrait("InvestmentSpeed_SledgeStation");
    ASSERT_TRUE(speed);
    for (int tier = 0; tier < 3; ++tier) {
        // The second argument is the number of crafts to look ahead: 0 gives the present effect, 1
        // the effect after the next tier. What is promised before a craft must be shown as present
        // after it.
        EXPECT_EQ(recipe->LocalizeAbilityEffect(0, 0),
                  "x" + StringUtil::FormatDouble(speed->GetTraitValue() / speed->GetBaseValue()));
        const std::string promised = recipe->LocalizeAbilityEffect(0, 1);
        ASSERT_EQ(Crafting().CraftRecipe(recipe, 1), 1);
        EXPECT_EQ(recipe->LocalizeAbilityEffect(0, 0), promised);
    }
}

TEST_F(CraftingPlayTest, EachBoxIsSeenFromItsTop) {
    Travel(FIRST);
    OpenWorkbench();
    Do("tap mysteryBoxTab");
    auto& prizes = *ViewManager::instance()
                        .activeScreen()
                        ->GetObject()
                        .FindDescendant("gachaboxItemsScroll")
                        ->GetComponent<ScrollView>();
    // Position 1 is the top. Each way starts from the other end, once by turning to the next box
    // and once by leaving for another tab and coming back.
    for (const char* way : {"tap nextBoxButton", "tap upgradeTab"}) {
        prizes.SetVerticalPosition(0);
        Do(way);
        Do("tap mysteryBoxTab");
        EXPECT_EQ(prizes.GetVerticalPosition(), 1) << way;
    }
}

// An experiment can bring it back.
TEST_F(CraftingPlayTest, TheOlderWorkbenchAsksForSunstonesAndWaitsForTheBackend) {
    ExperimentManager::instance().SetExperiment("EventCraft", "Control", true);
    Travel(FIRST);
    // The loaded configs are changed in place through const_cast, so both the workbench and the
    // managers see the new cost of 5 Premium and the server tag.
    auto& recipe =
        const_cast<CraftingRecipeConfig&>(*Crafting().GetRecipeConfigsInType(CraftRecipeType::Resource).front());
    recipe.costs = {std::make_shared<ResourceCost>("Premium", 5)};
    const_cast<ResourceConfig*>(ResourceManager::instance().GetResourceConfig("LeaderboardToken"))
        ->tags.emplace_back(ResourceTag::SERVER_TRACKED);
    SetAmount("Premium", 100);
    OpenWorkbench();
    // This is a reference to the manager's own flag, so each assignment below acts on the game at
    // once. While the request is pending the craft button must refuse, as the result is a resource
    // tracked by the server.
    bool& isTold = PlayFabManager::instance().isUpdatePlayerStatisticsRequestPending;
    isTold = true;
    Do("run 1.1");
    EXPECT_FALSE(driver->Execute("tap craftButton").ok);
    isTold = false;
    Do("run 1.1");
    Do("tap craftButton");
    Do("run 1");
    EXPECT_EQ(Amount("Premium"), 100) << "he is asked first";
    // Only accepting pays: 100 less the cost of 5 leaves 95, and one token is received.
    Do("tap acceptButton");
    EXPECT_EQ(Amount("Premium"), 95);
    EXPECT_EQ(Amount("LeaderboardToken"), 1);
}

TEST_F(CraftingPlayTest, TheOlderWorkbenchShowsWhatEachUpgradeAdds) {
    ExperimentManager::instance().SetExperiment("EventCraft", "Control", true);
    Travel(FIRST);
    const auto recipe = [](const char* name) {
        return const_cast<CraftingRecipeConfig*>(Crafting().GetCraftingRecipeConfig(name));
    };
    // The recipes get different kinds of reward: a plain speed reward for SledgeStation, an
    // ability whose last effect triples for Kennel and none at all for IceHole. IceCarver stays as
    // it is configured.
    auto stronger = std::make_shared<InvestmentSpeedTraitReward>();
    stronger->investmentName = "SledgeStation";
    stronger->multiplier = 2;
    recipe("SledgeStation")->rewards = {stronger};
    dynamic_cast<MultiplyTraitEffect&>(*AbilityManager::instance().GetAbilityConfig("Craft_Kennel")->effects.back())
        .multiple = 3;
    recipe("IceHole")->rewards.clear();
    SetAmount("UpgradeToken", 50);
    for (const char* building : {"SledgeStation", "Kennel", "IceCarver", "IceHole"})
        InvestmentManager::instance().SetInvestmentLevel(building, 1);
    OpenWorkbench();
    Do("tap nextPageButton");
    Do("run 1.1");
    // Joins the amounts of a recipe's item cells in order, each followed by a space. The result is
    // empty when the recipe shows no item cells.
    const auto read = [](std::string_view name) {
        std::string amounts;
        for (const CraftingRecipeCell* cell :
             ViewManager::instance().activeDialog()->GetObject().GetComponentsInChildren<CraftingRecipeCell>())
            if (cell->data->recipe->name == name)
                for (const CraftItemCell* item : cell->GetObject().GetComponentsInChildren<CraftItemCell>())
                    amounts += item->GetObject().FindDescendant("amountText")->GetComponent<Label>()->GetText() + " ";
        return amounts;
    };
    // The present amounts come first, then those after the upgrade. Kennel has two effects, so two
    // times x1 are followed by x2 and the tripled x3.
    EXPECT_EQ(read("SledgeStation"), "x1 x2 ");
    EXPECT_EQ(read("Kennel"), "x1 x1 x2 x3 ");
    EXPECT_EQ(read("IceCarver"), "x1 x1 x2 x2 ");
    EXPECT_EQ(read("IceHole"), "");
    ASSERT_EQ(Crafting().CraftRecipe(recipe("SledgeStation"), 1), 1);
    Do("run 1.1");
    // The multiplier of 2 builds on the craft just made: x2 now, and 2 x 2 = x4 after the next.
    EXPECT_EQ(read("SledgeStation"), "x2 x4 ");
}

TEST_F(CraftingPlayTest, TheOlderWorkbenchKeepsTheAmountUntilItsRecipesAreLoadedAgain) {
    ExperimentManager::instance().SetExperiment("EventCraft", "Control", true);
    // Looks the dialog up anew on each call, because the tests close and reopen it in between.
    const auto readAmount = [] {
        const SceneObject& workbench = ViewManager::instance().activeDialog()->GetObject();
        return workbench.FindDescendant("amountButton")->GetComponentInChildren<Label>()->GetText();
    };
    Travel(FIRST);
    OpenWorkbench();
    EXPECT_EQ(readAmount(), "x1");
    Do("tap amountButton");
    // Closing the dialog alone keeps the chosen x5. Leaving the place and travelling there again
    // brings back x1.
    CloseDialogs();
    Do("tap eventCraftingButton");
    Do("run 1");
    EXPECT_EQ(readAmount(), "x5");
    Do("back");
    Return();
    Travel(FIRST);
    OpenWorkbench();
    EXPECT_EQ(readAmount(), "x1");
}

TEST_F(CraftingPlayTest, WhoeverEmptiesABoxInOneDrawHasDrawnAllOfIt) {
    Travel(FIRST);
    GachaBoxManager& boxes = GachaBoxManager::instance();
    const std::string name = Crafting().GetLootBoxName();
    const int total = boxes.GetTotalPulls(name);
    // The last prize fills the box again within the same call. The statistic must still record the
    // full total, although the box itself already counts from the start.
    EXPECT_EQ(boxes.PullGachaBox(boxes.GetGachaBoxConfig(name), total, true, false), total);
    EXPECT_EQ(boxes.GetPullsLeft(name), total) << "it is filled again";
    EXPECT_EQ(StatisticManager::instance().GetStatisticEventStartValue(
                  "TemplateMaxTotalGachaBoxPulls_Template_" + UserEventManager::instance().GetActivatedTemplateName(),
                  GameMode::Default),
              total);
}

TEST_F(CraftingPlayTest, EveryUpgradeStrengthensItsBuildingToTheLastTier) {
    constexpr double WEEK = 7 * 86400;
    for (const char* event : {FIRST, SECOND}) {
        SCOPED_TRACE(event);
        Travel(event);
        EXPECT_TRUE(GachaBoxManager::instance().GetGachaBoxConfig(Crafting().GetLootBoxName()));
        SetAmount("UpgradeToken", 1e9);
        SetAmount("Points", 1e30);
        // Counted anew for each event but across all its recipes, to match the statistic read
        // below, whose name carries the event's template.
        int crafts = 0;
        for (const CraftingRecipeConfig* recipe : Crafting().GetRecipeConfigsInType(CraftRecipeType::Ability)) {
            SCOPED_TRACE(recipe->name);
            const auto reward = RewardHelper::GetReward<AbilityReward>(recipe->rewards);
            // Each recipe of the ability type must carry an AbilityReward that names a known
            // ability. A missing reward becomes a null ability and stops the test at the
            // assertion.
            const AbilityConfig* ability =
                reward ? AbilityManager::instance().GetAbilityConfig(reward->abilityName) : nullptr;
            ASSERT_TRUE(ability);
            // The recipe's name is also that of its building, which is bought before the strength
            // is first measured. From then on each tier must raise the strength, so a tier without
            // effect fails here.
            ASSERT_TRUE(InvestmentManager::instance().PurchaseInvestment(recipe->name, 1));
            double strength = GetStrength(*ability);
            for (; !Crafting().IsCraftingRecipeMaxedOut(recipe->name); ++crafts) {
                ASSERT_EQ(Crafting().CraftRecipe(recipe, 1), 1);
                EXPECT_GT(GetStrength(*ability), strength);
                strength = GetStrength(*ability);
            }
        }
        EXPECT_GE(crafts, 6);
        const std::string statistic = "TemplateMaxTotalCraftAmount_Template_" +
                                      UserEventManager::instance().GetActivatedTemplateName() + "_RecipeType_Ability";
        EXPECT_EQ(StatisticManager::instance().GetStatisticEventStartValue(statistic, GameMode::Default), crafts);
        Return();
        Kill(WEEK);
    }
}

}  // namespace
}  // namespace wendlow
