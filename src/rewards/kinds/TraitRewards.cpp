#include "rewards/kinds/TraitRewards.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/traits/InvestmentTraits.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardAmounts.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentTraitReward)
WENDLOW_REGISTER(InvestmentCapacityTraitReward)
WENDLOW_REGISTER(InvestmentDroneCountTraitReward)
WENDLOW_REGISTER(InvestmentDroneMoveTimeTraitReward)
WENDLOW_REGISTER(InvestmentProductionTraitReward)
WENDLOW_REGISTER(InvestmentSpeedTraitReward)

namespace {

std::vector<std::string> Present(std::vector<std::string> traitNames) {
    std::erase(traitNames, std::string());
    return traitNames;
}

}  // namespace

void InvestmentTraitReward::Apply(int applicationCount, bool displayMessage, const RectTransform*, int) {
    if (investmentName.empty() || multiplier < 1)
        return WarnFieldNotSet("multiplier");
    const std::vector<std::string> traitNames = GetTraitName();
    if (traitNames.empty())
        return WarnFieldNotSet("traitNames");
    for (const std::string& name : traitNames) {
        TraitUtil::SetCraftingMultiplier(name,
                                         RewardAmounts::Add(TraitUtil::GetCraftingMultiplier(name),
                                                            RewardAmounts::Multiply(multiplier, applicationCount)));
        if (auto* trait = TraitManager::instance().GetTrait<BaseInvestmentTrait>(name))
            trait->OnRecipeCraft(investmentName);
    }
    if (displayMessage)
        DisplayMessage();
}

const Sprite* InvestmentTraitReward::GetIcon(GameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("TraitIcon_", GetLocalizationKey());
}

std::string InvestmentTraitReward::LocalizeAmount(int applicationCount) const {
    const std::vector<std::string> traitNames = GetTraitName();
    const int crafted = traitNames.empty() ? 0 : TraitUtil::GetCraftingMultiplier(traitNames.back());
    const int total = RewardAmounts::Add(crafted, RewardAmounts::Multiply(multiplier, applicationCount));
    return "x" + StringUtil::FormatInt(std::max(total, 1));  // before the first, it makes what it always made
}

std::string InvestmentTraitReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("TraitName_", GetLocalizationKey(),
                                                           GetLocalizationReplacements(1));
}

OrderedMap<std::string, std::string> InvestmentTraitReward::GetLocalizationReplacements(int applicationCount) const {
    const LocalizationManager& texts = LocalizationManager::instance();
    return {{"investment", texts.GetPrefixedText("InvestmentName_", investmentName)},
            {"multiplier", LocalizeAmount(applicationCount)},
            {"icon", texts.GetPrefixedText("TraitIcon_", GetLocalizationKey())}};
}

std::string InvestmentTraitReward::Summarize() const {
    return fmt::format("x{} {}", multiplier, investmentName);
}

std::vector<std::string> InvestmentCapacityTraitReward::GetTraitName() const {
    return Present({TraitUtil::GetInvestmentCapacityTraitName(investmentName)});
}

double InvestmentCapacityTraitReward::GetCurrentTraitValue() const {
    return InvestmentManager::instance().GetInvestmentCurrentCapacity(investmentName);
}

std::vector<std::string> InvestmentDroneCountTraitReward::GetTraitName() const {
    return Present({TraitUtil::GetInvestmentDroneCountTraitName(investmentName)});
}

double InvestmentDroneCountTraitReward::GetCurrentTraitValue() const {
    return InvestmentManager::instance().GetInvestmentDroneCount(investmentName);
}

std::vector<std::string> InvestmentDroneMoveTimeTraitReward::GetTraitName() const {
    return Present({TraitUtil::GetInvestmentDroneMoveTimeTraitName(investmentName)});
}

double InvestmentDroneMoveTimeTraitReward::GetCurrentTraitValue() const {
    return InvestmentManager::instance().GetDroneMoveTime(investmentName);
}

std::vector<std::string> InvestmentProductionTraitReward::GetTraitName() const {
    return Present({TraitUtil::GetInvestmentCapacityTraitName(investmentName),
                    TraitUtil::GetInvestmentSpeedTraitName(investmentName)});
}

double InvestmentProductionTraitReward::GetCurrentTraitValue() const {
    return InvestmentManager::instance().GetInvestmentCurrentProductionSpeed(investmentName);
}

std::vector<std::string> InvestmentSpeedTraitReward::GetTraitName() const {
    return Present({TraitUtil::GetInvestmentSpeedTraitName(investmentName)});
}

double InvestmentSpeedTraitReward::GetCurrentTraitValue() const {
    Trait* trait = TraitManager::instance().GetTrait(TraitUtil::GetInvestmentSpeedTraitName(investmentName));
    return trait ? trait->GetTraitValue() : 0;
}

}  // namespace wendlow
