/*
 * Implements the kinds of effects: what value one has, how it is written for the player, and which
 * applicator carries it to the traits. For a trait effect, GetApplicator collects the trait names,
 * wraps the value in a modifier and lets BuildEffectApplicator pick the applicator. For text,
 * GetFormattedValue passes GetValue through FormatValue and a localized template, and subclasses
 * override single steps. GetApplicator also remembers its id, so that a forecast of a trait's
 * value can leave out what this effect has already put there.
 */
#include "economy/effects/Effects.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/JsonUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/effects/EffectApplicators.h"
#include "economy/effects/EffectUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitName.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(IEffect)
WENDLOW_REGISTER(BaseEffect)
WENDLOW_REGISTER(BaseTraitEffect)
WENDLOW_REGISTER(BaseSingleTraitEffect)
WENDLOW_REGISTER(BaseComboTraitEffect)
WENDLOW_REGISTER(AdditiveTraitEffect)
WENDLOW_REGISTER(AdditiveTimeTraitEffect)
WENDLOW_REGISTER(MultiplyTraitEffect)
WENDLOW_REGISTER(MultiplyComboTraitEffect)
WENDLOW_REGISTER(ModifyTraitBaseEffect)
WENDLOW_REGISTER(BaseExistentialEffect)

double ToDouble(const EffectValue& value) {
    // The value is a variant; what is neither float nor double counts as 0.
    if (const float* number = std::get_if<float>(&value))
        return *number;
    const double* number = std::get_if<double>(&value);
    return number ? *number : 0;
}

namespace {

double GetModifierValue(const Trait::Modifiers& modifiers, std::string_view id) {
    const auto found = std::ranges::find(modifiers, id, [](const auto& modifier) { return modifier->GetId(); });
    return found == modifiers.end() ? 0 : (*found)->GetModValue();
}

// What the trait is multiplied with, the effect's own modifier left out.
double GetBaseMultiplier(Trait& trait, std::string_view ownModifierId) {
    // With a base of 10, a value of 60 and an own factor of 3, the ratio is 6 and the rest makes
    // 2. A base of 0 allows no ratio and counts as 1. An own value of 0, which also stands for not
    // found, is not divided by.
    if (trait.GetBaseValue() == 0)
        return 1;
    const double ratio = trait.GetTraitValue() / trait.GetBaseValue();
    const double own = GetModifierValue(trait.GetMultipliers(), ownModifierId);
    return own == 0 ? ratio : ratio / own;
}

// An effect without any strength multiplies with nothing.
double ToFactor(double multiple) {
    return multiple == 0 ? 1 : multiple;
}

// The sign is dropped and 0 is shown as 1, so -2 reads as 2.
std::string FormatMultiple(double value) {
    return StringUtil::FormatDouble(std::abs(ToFactor(value)));
}

// "trait prefix" + "_" + investment for all on the board. Configuration may write the prefix with or without its "_".
void AddNamesOfActiveInvestments(std::vector<std::string>& names, std::string_view prefix) {
    // The prefixes speed and speed_ both give speed_farm for an investment named farm.
    for (const std::string& investment : InvestmentManager::instance().enabledInvestmentNames)
        if (!investment.empty())
            names.push_back(fmt::format("{}{}{}", prefix, prefix.ends_with('_') ? "" : "_", investment));
}

}  // namespace

std::string BaseEffect::LocalizeValue(double value) const {
    return LocalizationManager::instance().GetText(GetFormattedValueLocalizationKey(),
                                                   {{"amount", FormatValue(value)}});
}

std::string BaseEffect::GetFormattedValue(int applicationCount) const {
    return LocalizeValue(ToDouble(GetValue(applicationCount)));
}

std::string BaseEffect::GetLocalizedDescription(int applicationCount) const {
    return LocalizationManager::instance().GetPrefixedText("EffectDescription_", GetLocalizationKey(),
                                                           GetLocalizationReplacements(applicationCount));
}

std::string BaseEffect::GetLocalizationKey() const {
    return localizationKey.empty() ? std::string(ClassName(*this)) : localizationKey;
}

std::shared_ptr<IEffect> BaseEffect::Clone() const {
    return JsonUtil::Clone(*this);
}

std::string BaseEffect::GetFormattedValueLocalizationKey() const {
    return localizationKey.empty() ? "AmountLabel" : localizationKey;
}

std::string BaseEffect::FormatValue(double value) const {
    return StringUtil::Abbreviate(value);
}

// Builds the applicator with the names and the value as they are now. An investment enabled later,
// or a changed field, comes in when a new applicator is built. The effect gets its own pointer as
// self, so that the applicator can share its ownership.
std::shared_ptr<IEffectApplicator> BaseTraitEffect::GetApplicator(const std::shared_ptr<IEffect>& self,
                                                                  std::string_view id, int applicationCount) {
    // The forecasts look up this effect's own modifier by this id; a later call replaces it.
    m_traitModifierId = id;
    std::vector<std::string> names;
    for (std::string& name : GetConfiguredNames()) {
        if (name.empty())
            continue;
        if (applyToAllActiveInvestments)
            AddNamesOfActiveInvestments(names, name);
        else
            names.push_back(std::move(name));
    }
    auto modifier = std::make_shared<TraitModifier>(std::string(id), ToDouble(GetValue(applicationCount)));
    return BuildEffectApplicator(self, id, std::move(names), std::move(modifier), applicationCount);
}

// The id is carried over by hand, so that a clone can still tell its own modifier from the others
// in a trait.
std::shared_ptr<IEffect> BaseTraitEffect::Clone() const {
    std::shared_ptr<IEffect> clone = BaseEffect::Clone();
    dynamic_cast<BaseTraitEffect&>(*clone).m_traitModifierId = m_traitModifierId;
    return clone;
}

std::string BaseTraitEffect::GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const {
    return GetFormattedValue(applicationCount);
}

// An empty list is logged, not refused: the applicator is still built but reaches no trait.
std::vector<std::string> BaseComboTraitEffect::GetConfiguredNames() const {
    if (comboTraitNames.empty())
        Log::Warning("Failed to set traitNames for trait efect; traitNames is not set");
    return comboTraitNames;
}

// Grows with the count: an amount of 5 applied 3 times gives 15.
EffectValue AdditiveTraitEffect::GetValue(int applicationCount) const {
    return EffectUtil::GetApplicationValue(amount, applicationCount);
}

OrderedMap<std::string, std::string> AdditiveTraitEffect::GetLocalizationReplacements(int applicationCount) const {
    return {{"additive", GetFormattedValue(applicationCount)}};
}

// Forecasts the trait's value with this effect at the given count. If the trait stands at 12, of
// which 5 come from this effect, and the count makes it 8, the result is 12 - 5 + 8 = 15. Without
// the subtraction an applied effect would count twice. With no such trait, the effect's own value
// is shown.
std::string AdditiveTraitEffect::GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const {
    Trait* changed = TraitManager::instance().GetTrait(trait);
    if (!changed)
        return GetFormattedValue(applicationCount);
    const double own = GetModifierValue(changed->GetAdditives(), m_traitModifierId);
    return LocalizeValue(changed->GetTraitValue() - own + ToDouble(GetValue(applicationCount)));
}

std::string AdditiveTraitEffect::FormatValue(double value) const {
    return StringUtil::FormatDouble(value, true);
}

std::shared_ptr<IEffectApplicator> AdditiveTraitEffect::BuildEffectApplicator(
    const std::shared_ptr<IEffect>& self, std::string_view id, std::vector<std::string> traitNames,
    std::shared_ptr<TraitModifier> traitModifier, int applicationCount) {
    return std::make_shared<AddTraitAdditiveEffectApplicator>(self, id, applicationCount, std::move(traitNames),
                                                              std::move(traitModifier));
}

std::string AdditiveTimeTraitEffect::FormatValue(double value) const {
    return AdditiveTraitEffect::FormatValue(value) + LocalizationManager::instance().GetText("FormatTimeRemaining_S");
}

// The factor is scaled by the count, not raised to a power: 2 applied 3 times gives 6, not 8.
EffectValue MultiplyTraitEffect::GetValue(int applicationCount) const {
    return EffectUtil::GetApplicationValue(multiple, applicationCount);
}

OrderedMap<std::string, std::string> MultiplyTraitEffect::GetLocalizationReplacements(int applicationCount) const {
    return {{"multiple", GetFormattedValue(applicationCount)}};
}

// The result is a factor on the base, not the trait's value. If the count makes this effect 4, and
// the trait stands at 60 with a base of 10 and an own factor of 3, it is 4 * (6 / 3) = 8.
std::string MultiplyTraitEffect::GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const {
    Trait* changed = TraitManager::instance().GetTrait(trait);
    if (!changed)
        return GetFormattedValue(applicationCount);
    return LocalizeValue(ToFactor(ToDouble(GetValue(applicationCount))) *
                         GetBaseMultiplier(*changed, m_traitModifierId));
}

std::string MultiplyTraitEffect::GetFormattedValueLocalizationKey() const {
    return localizationKey.empty() ? "InvestmentMultiplierAmount" : localizationKey;
}

std::string MultiplyTraitEffect::FormatValue(double value) const {
    return FormatMultiple(value);
}

std::shared_ptr<IEffectApplicator> MultiplyTraitEffect::BuildEffectApplicator(
    const std::shared_ptr<IEffect>& self, std::string_view id, std::vector<std::string> traitNames,
    std::shared_ptr<TraitModifier> traitModifier, int applicationCount) {
    return std::make_shared<AddTraitMultiplierEffectApplicator>(self, id, applicationCount, std::move(traitNames),
                                                                std::move(traitModifier));
}

EffectValue MultiplyComboTraitEffect::GetValue(int applicationCount) const {
    return EffectUtil::GetApplicationValue(multiple, applicationCount);
}

OrderedMap<std::string, std::string> MultiplyComboTraitEffect::GetLocalizationReplacements(int applicationCount) const {
    return {{"multiple", GetFormattedValue(applicationCount)}};
}

// Averages over the combo's traits to get one number for them together. If the other multipliers
// make 2 and 4 and this effect's factor is 3, the result is 3 * 6 / 2 = 9. One missing trait is
// enough to fall back on the effect's own value.
std::string MultiplyComboTraitEffect::GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const {
    double sum = 0;
    for (const std::string& name : comboTraitNames) {
        Trait* changed = TraitManager::instance().GetTrait(name);
        if (!changed)
            return GetFormattedValue(applicationCount);
        // A trait at 0 would give a ratio of 0 and pull the average down, so it counts as 1.
        sum += changed->GetTraitValue() == 0 ? 1 : GetBaseMultiplier(*changed, m_traitModifierId);
    }
    // Also catches an empty list, whose size of 0 would be the divisor below.
    if (sum <= 0)
        return GetFormattedValue(applicationCount);
    return LocalizeValue(ToFactor(ToDouble(GetValue(applicationCount))) * sum / double(comboTraitNames.size()));
}

std::string MultiplyComboTraitEffect::GetFormattedValueLocalizationKey() const {
    return localizationKey.empty() ? "InvestmentMultiplierAmount" : localizationKey;
}

std::string MultiplyComboTraitEffect::FormatValue(double value) const {
    return FormatMultiple(value);
}

std::shared_ptr<IEffectApplicator> MultiplyComboTraitEffect::BuildEffectApplicator(
    const std::shared_ptr<IEffect>& self, std::string_view id, std::vector<std::string> traitNames,
    std::shared_ptr<TraitModifier> traitModifier, int applicationCount) {
    return std::make_shared<AddTraitMultiplierEffectApplicator>(self, id, applicationCount, std::move(traitNames),
                                                                std::move(traitModifier));
}

// The base value is shifted directly, so no modifier is built and no id is left in the trait.
std::shared_ptr<IEffectApplicator> ModifyTraitBaseEffect::GetApplicator(const std::shared_ptr<IEffect>& self,
                                                                        std::string_view id, int applicationCount) {
    return std::make_shared<ModifyTraitBaseEffectApplicator>(self, id, applicationCount, std::vector{trait}, delta);
}

EffectValue ModifyTraitBaseEffect::GetValue(int applicationCount) const {
    return EffectUtil::GetApplicationValue(delta, applicationCount);
}

OrderedMap<std::string, std::string> ModifyTraitBaseEffect::GetLocalizationReplacements(int applicationCount) const {
    return {{"delta", GetFormattedValue(applicationCount)}};
}

// Traits under these two prefixes are written as times. The cast cuts off the fraction, so 2.9 is
// formatted as 2.
std::string ModifyTraitBaseEffect::FormatValue(double value) const {
    if (trait.starts_with(TraitName::ABILITY_COOLDOWN_PREFIX) || trait.starts_with(TraitName::ABILITY_DURATION_PREFIX))
        return LocalizationManager::instance().FormatTime(static_cast<int>(value), 0, true, true, false);
    return BaseEffect::FormatValue(value);
}

// This applicator touches no trait; what counts is that the effect is listed as applied.
std::shared_ptr<IEffectApplicator> BaseExistentialEffect::GetApplicator(const std::shared_ptr<IEffect>& self,
                                                                        std::string_view id, int applicationCount) {
    return std::make_shared<ExistentialEffectApplicator>(self, id, applicationCount);
}

}  // namespace wendlow
