/*
 * Computes a trait's value from its base and modifiers and caches it. Two marks guard the cache:
 * the frame of the last check and the global count of modifier and base changes. Changes in place
 * raise the count, while adding or removing modifiers resets both marks.
 */
#include "economy/traits/Trait.h"

#include <algorithm>

#include "economy/Amount.h"

namespace wendlow {

void TraitModifier::SetModValue(double value) {
    if (value == m_modValue)
        return;
    m_modValue = value;
    CountChange();
}

double Trait::GetTraitValue() {
    const uint64_t frame = Clock::Current().GetFrame();
    // A value already read in this frame stays, even if a modifier has changed since.
    if (m_lastFrameCalculation == frame)
        return m_traitValue;
    if (m_hasLiveModifiers || m_calculatedChanges != TraitModifier::GetChangeCount()) {
        m_calculatedChanges = TraitModifier::GetChangeCount();
        m_traitValue = CalculateTraitValue();
    }
    m_lastFrameCalculation = frame;
    return m_traitValue;
}

// Base 10 with multipliers 2 and 1.5 and additive 5 gives 35; the additives are not multiplied.
double Trait::CalculateTraitValue() const {
    double value = GetBaseValue();
    for (const auto& multiplier : m_multipliers)
        value = FiniteAmount(value * multiplier->GetModValue());
    for (const auto& additive : m_additives)
        value = FiniteAmount(value + additive->GetModValue());
    return value;
}

double Trait::GetTotalMultiplierValue() const {
    double product = 1;
    for (const auto& multiplier : m_multipliers)
        product = FiniteAmount(product * multiplier->GetModValue());
    return product;
}

void Trait::ModifyBase(double delta) {
    // Kept apart from m_baseValue, so a later SetBaseInPlace does not lose it.
    m_baseChange = FiniteAmount(m_baseChange + delta);
    Recalculate();
}

void Trait::SetBaseInPlace(double baseValue) {
    if (baseValue == m_baseValue)
        return;
    m_baseValue = baseValue;
    // The count is shared, so other traits recompute too at their next read in a new frame.
    TraitModifier::CountChange();
}

void Trait::AddMultiplier(std::shared_ptr<TraitModifier> multiplier) {
    m_multipliers.push_back(std::move(multiplier));
    Recalculate();
}

void Trait::AddAdditive(std::shared_ptr<TraitModifier> additive) {
    m_additives.push_back(std::move(additive));
    Recalculate();
}

void Trait::RemoveMultiplier(std::string_view id) {
    std::erase_if(m_multipliers, [=](const auto& multiplier) { return multiplier->GetId() == id; });
    Recalculate();
}

void Trait::RemoveAdditive(std::string_view id) {
    std::erase_if(m_additives, [=](const auto& additive) { return additive->GetId() == id; });
    Recalculate();
}

void Trait::Recalculate() {
    const auto isLive = [](const auto& modifier) { return modifier->IsLive(); };
    // Asked only when the lists change, so IsLive must stay constant for a modifier's lifetime.
    m_hasLiveModifiers = std::ranges::any_of(m_multipliers, isLive) || std::ranges::any_of(m_additives, isLive);
    // Both marks are needed: with the frame alone reset, an unchanged count would still keep the
    // old value.
    m_lastFrameCalculation = NEVER;
    m_calculatedChanges = NEVER;
}

}  // namespace wendlow
