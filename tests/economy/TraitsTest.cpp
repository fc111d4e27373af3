#include "economy/traits/InvestmentTraits.h"

#include <cfloat>
#include <cmath>

#include "economy/effects/EffectManager.h"
#include "economy/effects/EffectUtil.h"
#include "economy/effects/Effects.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/traits/TraitUtil.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

namespace {

std::shared_ptr<TraitModifier> Modifier(const char* id, double value) {
    return std::make_shared<TraitModifier>(id, value);
}

template <class T>
std::shared_ptr<T> Multiply(const std::string& trait, float multiple) {
    auto effect = std::make_shared<T>();
    effect->trait = trait;
    effect->multiple = multiple;
    return effect;
}

std::shared_ptr<AdditiveTraitEffect> Add(const std::string& trait, double amount,
                                         std::shared_ptr<AdditiveTraitEffect> effect) {
    effect->trait = trait;
    effect->amount = amount;
    return effect;
}

}  // namespace

using TraitsTest = SmallEconomy;

TEST_F(TraitsTest, AValueFollowsItsModifiersFrameByFrame) {
    Trait trait("Luck", 10);
    const auto twice = Modifier("a", 2);
    trait.AddMultiplier(twice);
    trait.AddMultiplier(Modifier("a", 3));
    trait.AddAdditive(Modifier("", 5));
    EXPECT_EQ(trait.GetTraitValue(), 65);

    twice->SetModValue(4);
    EXPECT_EQ(trait.GetTraitValue(), 65);
    NextFrame();
    EXPECT_EQ(trait.GetTraitValue(), 125);
    trait.RemoveAdditive(TraitModifier::DEFAULT_ID);
    EXPECT_EQ(trait.GetTraitValue(), 120);
    trait.RemoveMultiplier("a");
    EXPECT_EQ(trait.GetTraitValue(), 10);

    trait.AddMultiplier(Modifier("huge", 1e300));
    trait.AddMultiplier(Modifier("huge", 1e300));
    EXPECT_EQ(trait.GetTraitValue(), DBL_MAX);
    trait.AddMultiplier(Modifier("none", 0));
    EXPECT_EQ(trait.GetTraitValue(), 0);
}

TEST_F(TraitsTest, AnInvestmentProducesByLevelAndRank) {
    UserManager::instance().GetUser()->investments["Mill"].level = 9;
    UserManager::instance().GetUser()->resources["Points"] = 1e6;
    StartEconomy();
    EXPECT_EQ(investments.GetInvestmentCurrentCapacity("Mill"), 90);
    EXPECT_EQ(investments.GetInvestmentProductionTime("Mill"), 10);
    ASSERT_TRUE(investments.PurchaseInvestment("Mill", 1));
    NextFrame();
    EXPECT_EQ(investments.GetInvestmentCurrentCapacity("Mill"), 200);
    EXPECT_EQ(investments.GetInvestmentCurrentProductionSpeed("Mill"), 20);
    investments.SetWorkerQuestBoostedName("Mill");
    EXPECT_EQ(investments.GetInvestmentCurrentCapacity("Mill"), 400);
    EXPECT_EQ(investments.GetInvestmentProductionTime("Mill"), 10);
    EXPECT_EQ(investments.GetInvestmentCurrentCapacity("Forge"), 10);

    TraitUtil::SetCraftingMultiplier("InvestmentSpeed_Mill", 3);
    TraitUtil::GetInvestmentSpeedTrait("Mill")->OnRecipeCraft("Mill");
    investments.CleanWorkerQuestBoostedName();
    NextFrame();
    EXPECT_EQ(investments.GetInvestmentCurrentProductionSpeed("Mill"), 60);
}

TEST_F(TraitsTest, AChangeOfTheBaseOutlivesAPurchaseAndGoesWithoutATrace) {
    UserManager::instance().GetUser()->investments["Mill"].level = 1;
    UserManager::instance().GetUser()->resources["Points"] = 1000;
    StartEconomy();
    const auto speed = [this] { return investments.GetInvestmentCurrentProductionSpeed("Mill"); };
    traits.ModifyTraitBase("InvestmentSpeed_Mill", 2);
    EXPECT_EQ(speed(), 3);
    ASSERT_TRUE(investments.PurchaseInvestment("Mill", 1));
    NextFrame();
    EXPECT_EQ(speed(), 6);
    traits.ModifyTraitBase("InvestmentSpeed_Mill", -2);
    EXPECT_EQ(speed(), 2);
}

TEST_F(TraitsTest, EffectsChangeExactlyTheirTraitsUntilRemoved) {
    StartEconomy();
    LogWatch log;
    EffectManager& effects = EffectManager::instance();
    traits.AddTrait(std::make_unique<Trait>("Luck", 1));
    traits.AddTrait(std::make_unique<Trait>("InvestmentLuck_Mill", 1));
    traits.AddTrait(std::make_unique<Trait>("InvestmentLuck_Elsewhere", 1));

    const auto everywhere = Multiply<MultiplyTraitEffect>("InvestmentLuck", 2);
    everywhere->applyToAllActiveInvestments = true;
    const EffectApplicators applied =
        effects.ApplyEffects({Multiply<MultiplyTraitEffect>("Luck", 1.5), everywhere, nullptr}, "Charm", 2);
    EXPECT_EQ(traits.GetTraitValue("Luck"), 3);
    EXPECT_EQ(traits.GetTraitValue("InvestmentLuck_Mill"), 4);
    EXPECT_EQ(traits.GetTraitValue("InvestmentLuck_Elsewhere"), 1);
    applied.front()->Apply();
    EXPECT_EQ(traits.GetTraitValue("Luck"), 3);

    const auto again = effects.ApplyEffect(Multiply<MultiplyTraitEffect>("Luck", 10), applied.front()->GetId());
    EXPECT_EQ(traits.GetTraitValue("Luck"), 30);
    EXPECT_EQ(log.Take(), "An effect with id \"Charm-MultiplyTraitEffect\" has already been applied.");
    effects.RemoveEffects(applied);
    effects.RemoveEffect(again);
    EXPECT_EQ(traits.GetTraitValue("Luck"), 1);
    EXPECT_EQ(traits.GetTraitValue("InvestmentLuck_Mill"), 1);
    EXPECT_TRUE(effects.effectApplicators.empty());
}

TEST_F(TraitsTest, LikeEffectsAreCombinedForShowing) {
    const Effects combined = EffectUtil::CombineEffects({
        Multiply<MultiplyTraitEffect>("Speed", 2),
        Add("Time", 10, std::make_shared<AdditiveTraitEffect>()),
        Multiply<MultiplyTraitEffect>("Speed", 3),
        Add("Time", 20, std::make_shared<AdditiveTimeTraitEffect>()),
        Multiply<MultiplyTraitEffect>("Time", 9),
    });
    ASSERT_EQ(combined.size(), 2u);
    EXPECT_EQ(std::get<float>(combined[0]->GetValue(1)), 5);
    EXPECT_EQ(std::get<double>(combined[1]->GetValue(1)), 30);
}

TEST_F(TraitsTest, ThePrestigeLevelMultipliesSpeedAndCapacity) {
    UserModel& player = *UserManager::instance().GetUser();
    player.investments["Mill"].level = 1;
    player.prestigeModel.prestigeLevel = 2;
    player.prestigeModel.productionBonus = 0.5f;
    StartEconomy();
    EXPECT_EQ(investments.GetInvestmentCurrentProductionSpeed("Mill"), 3.75);
    EXPECT_EQ(investments.GetInvestmentCurrentCapacity("Mill"), 37);
    StartEconomy();
    EXPECT_EQ(investments.GetInvestmentCurrentProductionSpeed("Mill"), 3.75);
    EXPECT_EQ(prestige.GetCurrentSeasonName(), "Fall");
    EXPECT_FALSE(prestige.IsInvestmentActive("Forge"));
}

}  // namespace wendlow
