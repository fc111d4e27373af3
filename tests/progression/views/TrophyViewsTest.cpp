#include "BuildPaths.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "progression/statistics/Objectives.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "progression/trophies/TrophiesButtonNotificationDot.h"
#include "progression/trophies/TrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/TrophiesDialog.h"
#include "progression/views/TrophyCell.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {
namespace {

class TrophyViewsTest : public ShellFixture {
protected:
    // Tiers at 1, 5 and 50 jumps, of which each gives ten sunstones more.
    static std::shared_ptr<DefaultTrophyConfig> AddTrophy(const std::string& name) {
        auto trophy = std::make_shared<DefaultTrophyConfig>();
        trophy->name = name;
        trophy->objectives.emplace();
        for (const int jumps : {1, 5, 50}) {
            auto objective = std::make_shared<StatisticObjective>();
            objective->name = "Jumps_" + name;
            objective->type = "Career";
            objective->value = jumps;
            trophy->objectives->push_back(objective);
            auto reward = std::make_shared<ResourceReward>();
            reward->resourceName = "Premium";
            reward->amount = static_cast<double>(trophy->objectives->size() * 10);
            trophy->rewards.push_back(reward);
        }
        TrophyManager::instance().AddTrophyConfig(trophy);
        TrophyManager::instance().GetTrophy(name, trophy->GetTrophyType(), true);
        return trophy;
    }
    static void Jump(const std::string& name, int times) {
        StatisticManager::instance().ModifyStatistic("Jumps_" + name, times);
        TrophyManager::instance().UpdateAchievedTiers(TrophyType::TROPHY);
    }
    TrophyCell& Show(const std::string& name) {
        Views().StackDialog<TrophiesDialog>(false)->Populate("Trophy");
        Settle();
        SceneObject* layout = Find("trophyCellLayout");
        return *layout->GetComponent<TrophyCellLayout>()->GetCell(name);
    }
    static std::string TextOf(const TrophyCell& cell, std::string_view part) {
        return cell.GetObject().FindDescendant(part)->GetComponent<Label>()->GetText();
    }
    static Button& CollectButton(const TrophyCell& cell) {
        return *cell.GetObject().FindDescendant("collectButton")->GetComponent<Button>();
    }
};

TEST_F(TrophyViewsTest, EveryTrophyTaskAndQuestHasAPictureAndWords) {
    const Sprite* unknown = SpriteManager::instance().LoadSprite("SecretIcon");
    for (const std::string_view type : {TrophyType::TROPHY, TrophyType::DAILY, TrophyType::QUEST}) {
        EXPECT_FALSE(TrophyManager::instance().GetTrophyConfigsByType(type).empty()) << type;
        for (const auto& config : TrophyManager::instance().GetTrophyConfigsByType(type)) {
            const auto model = config->BuildTrophyModel();
            const Sprite* icon = config->GetIconSprite(1, model.get());
            EXPECT_TRUE(icon && icon != unknown) << config->GetName();
            EXPECT_FALSE(config->LocalizeName(1, model.get()).empty()) << config->GetName();
            EXPECT_FALSE(config->LocalizeDescription(1, model.get()).empty()) << config->GetName();
        }
    }
}

// Three stand beside each other on the board's sign.
TEST_F(TrophyViewsTest, EveryQuestFitsItsCardInEveryLanguage) {
    constexpr Vec2 CARD{328, 124};
    auto* card = ViewLibrary::Create<TrophyCell>("QuestCell", &Views().GetObject());
    card->GetRect().SetSize(CARD);
    Label& label = *card->GetObject().FindDescendant("trophyDesc")->GetComponent<Label>();
    for (const std::string& language : TextTable::GetLanguages()) {
        TextTable::SetLanguage(language);
        for (const auto& quest : TrophyManager::instance().GetTrophyConfigsByType(TrophyType::QUEST)) {
            label.SetText(quest->LocalizeDescription(1, quest->BuildTrophyModel().get()));
            EXPECT_LE(label.GetLayout().LineCount(), 2) << quest->GetName() << ": " << label.GetText();
        }
    }
    TextTable::SetLanguage(TextTable::DEFAULT_LANGUAGE);
}

TEST_F(TrophyViewsTest, ACellWorksOnTheNextTierAndClaimsIt) {
    AddTrophy("Jumper");
    Jump("Jumper", 7);
    TrophyCell& cell = Show("Jumper");
    EXPECT_EQ(TextOf(cell, "trophyTier"), "1/3");

    const double before = ResourceManager::instance().GetResourceAmount("Premium");
    Tap(CollectButton(cell).GetObject());
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Premium"), before + 10);
    EXPECT_EQ(TextOf(cell, "trophyTier"), "2/3");
    CollectButton(cell).Click();
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Premium"), before + 30);

    EXPECT_EQ(TextOf(cell, "trophyTier"), "3/3");
    EXPECT_FALSE(CollectButton(cell).IsInteractable());
    Jump("Jumper", 50);
    EXPECT_TRUE(CollectButton(cell).IsInteractable());
    CollectButton(cell).Click();
    EXPECT_FALSE(cell.GetObject().IsActiveSelf());
}

TEST_F(TrophyViewsTest, QuickTapsCollectOneRowAfterTheOther) {
    for (const char* name : {"Jumper", "Hopper"}) {
        AddTrophy(name);
        Jump(name, 100);
    }
    const Vec2 place = Input::Current().FindReach(CollectButton(Show("Jumper")).GetObject()).window;
    const double before = ResourceManager::instance().GetResourceAmount("Premium");
    for (int tap = 0; tap < 6; ++tap) {
        TapAt(place);
        Run(6);
    }
    EXPECT_EQ(ResourceManager::instance().GetResourceAmount("Premium"), before + 2 * (10 + 20 + 30));
}

TEST_F(TrophyViewsTest, APortraitBesideTheButtonOpensItsHelper) {
    AddTrophy("Painter")->rewards.front() = std::make_shared<WorkerCardReward>("Mira", 2);
    Jump("Painter", 7);
    TrophyCell& cell = Show("Painter");
    const auto* portraits = cell.GetObject().GetComponentInChildren<RewardCellLayout>(true);
    Tap(portraits->GetCells().front()->GetObject());
    EXPECT_EQ(AwaitDialog(), "WorkerInfoDialog");
    Views().activeDialog()->Close();
    Settle();
    Tap(CollectButton(cell).GetObject());
    EXPECT_EQ(TextOf(cell, "trophyTier"), "2/3");
}

TEST_F(TrophyViewsTest, AListThatIsOpenedBeginsAtItsTop) {
    for (int i = 0; i < 9; ++i)
        AddTrophy("Trophy" + std::to_string(i));
    Show("Trophy0");
    auto* list = Find("trophiesPanel")->GetComponentInChildren<ScrollView>();
    list->SetVerticalPosition(0);
    dynamic_cast<TrophiesDialog*>(Views().activeDialog())->Populate("Trophy");
    Settle();
    EXPECT_FLOAT_EQ(list->GetVerticalPosition(), 1);
}

TEST_F(TrophyViewsTest, AQuestExplainsItselfAndHasADot) {
    ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/tests/ui/progression");
    const auto quest = std::dynamic_pointer_cast<BaseQuestTrophyConfig>(
        TrophyManager::instance().GetTrophyConfigsByType(TrophyType::QUEST).front());
    auto* cell = ViewLibrary::Create<TrophyCell>("ExplainedQuestCell", &Views().GetObject());
    cell->Populate(quest);
    EXPECT_FALSE(quest->LocalizeInstructions().empty());
    EXPECT_EQ(TextOf(*cell, "trophyInstructions"), quest->LocalizeInstructions());

    EXPECT_FALSE(TrophiesButtonNotificationDot::HasUnclaimed(TrophyType::QUEST));
    TrophyManager::instance().GetTrophy(quest->GetName(), TrophyType::QUEST, true)->achievedTier = 1;
    EXPECT_TRUE(TrophiesButtonNotificationDot::HasUnclaimed(TrophyType::QUEST));
}

TEST_F(TrophyViewsTest, ASecretStaysOneUntilItIsCompleted) {
    AddTrophy("Hider")->secret = true;
    Jump("Hider", 1);
    TrophyCell& cell = Show("Hider");
    EXPECT_FALSE(CollectButton(cell).GetObject().IsActiveSelf());
    EXPECT_FALSE(cell.GetObject().FindDescendant("trophyTier")->IsActiveSelf());
    EXPECT_EQ(cell.description, "Nobody knows yet what this one is for.");
    Jump("Hider", 50);
    EXPECT_TRUE(CollectButton(cell).GetObject().IsActiveSelf());
}

TEST_F(TrophyViewsTest, WhatCanBeClaimedComesFirst) {
    AddTrophy("First")->sortOrder = 1;
    AddTrophy("Second")->sortOrder = 2;
    Jump("Second", 1);
    const TrophyCell& second = Show("Second");
    const TrophyCell& first = *Find("trophyCellLayout")->GetComponent<TrophyCellLayout>()->GetCell("First");
    EXPECT_TRUE(second.ComesBefore(first));
    EXPECT_LT(second.GetObject().GetSiblingIndex(), first.GetObject().GetSiblingIndex());
}

}  // namespace
}  // namespace wendlow
