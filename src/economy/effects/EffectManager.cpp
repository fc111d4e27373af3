/*
 * Applies effects by way of their applicators and keeps a list of what stands and an index by id.
 * An effect builds its applicator, which is applied, listed and indexed; removal takes it out of
 * both and undoes it. After either step, the applicators whose class an additive effect targets
 * are removed and built again, so that their values are computed anew.
 */
#include "economy/effects/EffectManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <unordered_map>

#include "core/managers/SingletonInstance.h"
#include "economy/effects/Effects.h"
#include "engine/base/Log.h"

namespace wendlow {

WENDLOW_SINGLETON(EffectManager)

namespace {

const Type& ClassOf(const IEffect& effect) {
    return Type::Of(typeid(effect));
}

}  // namespace

std::shared_ptr<IEffectApplicator> EffectManager::ApplyEffect(const std::shared_ptr<IEffect>& effect,
                                                              std::string_view id, int applicationCount,
                                                              bool overwriteExistingEffect) {
    const auto applicator = effect ? effect->GetApplicator(effect, id, applicationCount) : nullptr;
    if (!applicator)
        return nullptr;
    // Done before the new one is applied, so that the two do not stand at the same time.
    if (overwriteExistingEffect)
        RemoveEffect(GetEffectApplicatorById(id));
    applicator->Apply();
    effectApplicators.push_back(applicator);
    // If the id is taken, the index keeps the first applicator. The new one is applied and listed
    // all the same.
    if (!id.empty() && !effectApplicatorsById.try_emplace(id, applicator).second)
        Log::Warning(fmt::format("An effect with id \"{}\" has already been applied.", id));
    RefreshAdditiveEffect(dynamic_cast<const IAdditiveEffect*>(effect.get()));
    return applicator;
}

EffectApplicators EffectManager::ApplyEffects(const Effects& effects, std::string_view source, int applicationCount,
                                              bool overwriteExistingEffect) {
    EffectApplicators applicators;
    std::unordered_map<const Type*, int> countByClass;
    for (const auto& effect : effects) {
        if (!effect)
            continue;
        // With the source gift, two effects of a class X get the ids gift-X and gift-X-2.
        std::string id = fmt::format("{}-{}", source, ClassOf(*effect).GetName());
        // The second effect of a class must not take the first one's place.
        if (const int number = ++countByClass[&ClassOf(*effect)]; number > 1)
            id += fmt::format("-{}", number);
        if (auto applicator = ApplyEffect(effect, id, applicationCount, overwriteExistingEffect))
            applicators.push_back(std::move(applicator));
    }
    return applicators;
}

void EffectManager::RemoveEffect(const std::shared_ptr<IEffectApplicator>& given) {
    const auto applicator = given;  // may be the entry that goes
    if (!applicator)
        return;
    effectApplicatorsById.erase(applicator->GetId());
    applicator->Remove();
    std::erase(effectApplicators, applicator);
    RefreshAdditiveEffect(dynamic_cast<const IAdditiveEffect*>(applicator->GetEffect().get()));
}

void EffectManager::RemoveEffects(const EffectApplicators& applicators) {
    // Goes over a copy, since a caller may pass effectApplicators itself, from which RemoveEffect
    // erases.
    for (const auto& applicator : EffectApplicators(applicators))
        RemoveEffect(applicator);
}

// The effect is asked for a new applicator, which is how a changed value gets in. The new one goes
// to the end of the list.
void EffectManager::RefreshEffect(const std::shared_ptr<IEffectApplicator>& applicator) {
    const auto refreshed = applicator;
    RemoveEffect(refreshed);
    ApplyEffect(refreshed->GetEffect(), refreshed->GetId(), refreshed->GetApplicationCount());
}

void EffectManager::RefreshAdditiveEffect(const IAdditiveEffect* additiveEffect) {
    const std::vector<const Type*> targets =
        additiveEffect ? additiveEffect->GetTargetTypes() : std::vector<const Type*>();
    if (targets.empty())
        return;
    // A copy again, as RefreshEffect erases from the list and appends to it. The class must match
    // exactly; one derived from a target does not count.
    for (const auto& applicator : EffectApplicators(effectApplicators)) {
        const IEffectApplicator& target = *applicator;
        if (target.GetEffect() && std::ranges::count(targets, &Type::Of(typeid(target))) > 0)
            RefreshEffect(applicator);
    }
}

std::shared_ptr<IEffectApplicator> EffectManager::GetEffectApplicatorById(std::string_view id) const {
    return effectApplicatorsById.Get(id);
}

}  // namespace wendlow
