/*
 * Puts effects onto traits and takes them off again. Apply and Remove guard the applied flag and
 * leave the work to ApplyInternal and RemoveInternal, which differ by kind: a modifier is added to
 * each named trait and later removed by its id, while a change of a base value is undone by the
 * opposite change. The traits themselves are reached through TraitManager.
 */
#include "economy/effects/EffectApplicators.h"

#include <fmt/format.h>

#include "core/startup/GameManager.h"
#include "economy/traits/TraitManager.h"
#include "engine/base/Log.h"

namespace wendlow {

// Bad input is logged, not refused: the applicator is still built, and with a null effect its
// value and texts come out empty.
BaseEffectApplicator::BaseEffectApplicator(std::shared_ptr<IEffect> effect, std::string_view id, int applicationCount)
    : m_effect(std::move(effect)), m_id(id), m_applicationCount(applicationCount) {
    if (!m_effect)
        WarnFieldInvalid("effect");
    if (m_id.empty())
        WarnFieldInvalid("id");
    if (m_applicationCount < 1)
        WarnFieldInvalid("applicationCount");
}

void BaseEffectApplicator::WarnFieldInvalid(std::string_view field) const {
    Log::Warning(fmt::format("Cannot apply effect ({}); \"{}\" field is invalid.", m_id, field));
}

void BaseEffectApplicator::Apply() {
    if (m_applied)
        return;
    ApplyInternal();
    m_applied = true;
}

// Without a standing Apply this does nothing, so a base value does not lose a delta that it never
// got.
void BaseEffectApplicator::Remove() {
    if (!m_applied)
        return;
    RemoveInternal();
    m_applied = false;
}

EffectValue BaseEffectApplicator::GetValue() const {
    return m_effect ? m_effect->GetValue(m_applicationCount) : EffectValue();
}

std::string BaseEffectApplicator::GetFormattedValue() const {
    return m_effect ? m_effect->GetFormattedValue(m_applicationCount) : std::string();
}

// Built at the first call and kept, so later calls return the same text. The reference holds as
// long as the applicator lives.
const std::string& BaseEffectApplicator::GetLocalizedDescription() {
    if (!m_localizedDescription)
        m_localizedDescription = m_effect ? m_effect->GetLocalizedDescription(m_applicationCount) : std::string();
    return *m_localizedDescription;
}

TraitModifierEffectApplicator::TraitModifierEffectApplicator(std::shared_ptr<IEffect> effect, std::string_view id,
                                                             int applicationCount, std::vector<std::string> traitNames,
                                                             std::shared_ptr<TraitModifier> traitModifier)
    : BaseEffectApplicator(std::move(effect), id, applicationCount),
      m_traitNames(std::move(traitNames)),
      m_traitModifier(std::move(traitModifier)) {}

void TraitModifierEffectApplicator::ApplyInternal() {
    for (const std::string& name : m_traitNames)
        AddTo(name, m_traitModifier);
}

// The modifier is named by its id here, not by the pointer that AddTo handed over.
void TraitModifierEffectApplicator::RemoveInternal() {
    for (const std::string& name : m_traitNames)
        RemoveFrom(name, m_traitModifier->GetId());
}

void AddTraitAdditiveEffectApplicator::AddTo(const std::string& traitName,
                                             const std::shared_ptr<TraitModifier>& modifier) {
    TraitManager::instance().AddTraitAdditive(traitName, modifier);
}

void AddTraitAdditiveEffectApplicator::RemoveFrom(const std::string& traitName, const std::string& modifierId) {
    TraitManager::instance().RemoveTraitAdditive(traitName, modifierId);
}

void AddTraitMultiplierEffectApplicator::AddTo(const std::string& traitName,
                                               const std::shared_ptr<TraitModifier>& modifier) {
    TraitManager::instance().AddTraitMultiplier(traitName, modifier);
}

void AddTraitMultiplierEffectApplicator::RemoveFrom(const std::string& traitName, const std::string& modifierId) {
    TraitManager::instance().RemoveTraitMultiplier(traitName, modifierId);
}

void ModifyTraitBaseEffectApplicator::ApplyInternal() {
    for (const std::string& name : m_traitNames)
        TraitManager::instance().ModifyTraitBase(name, m_delta);
}

// There is no id to look for, so a delta of 3 is taken back by a delta of -3. While the game is
// not ready nothing is subtracted, but Remove still marks the effect as not applied.
void ModifyTraitBaseEffectApplicator::RemoveInternal() {
    // A restart builds the traits anew.
    if (!GameManager::IsReady())
        return;
    for (const std::string& name : m_traitNames)
        TraitManager::instance().ModifyTraitBase(name, -m_delta);
}

}  // namespace wendlow
