/*
 * Merges a list of effects by trait: the first effect of a trait is cloned into a map, and the
 * amounts or multiples of later ones are added to that clone.
 */
#include "economy/effects/EffectUtil.h"

#include "economy/effects/Effects.h"

namespace wendlow {

namespace {

std::string GetCombineKey(const IEffect& effect) {
    if (const auto* combo = dynamic_cast<const MultiplyComboTraitEffect*>(&effect))
        return combo->comboTrait;
    const auto* single = dynamic_cast<const BaseSingleTraitEffect*>(&effect);
    return single ? single->trait : std::string();
}

// Adds the field to that of the stored effect, if both are of the kind.
template <class T, class Number>
void TryAdd(IEffect& stored, const IEffect& effect, Number T::*field) {
    auto* sum = dynamic_cast<T*>(&stored);
    const auto* addend = dynamic_cast<const T*>(&effect);
    if (sum && addend)
        sum->*field += addend->*field;
}

}  // namespace

Effects EffectUtil::CombineEffects(const Effects& effects) {
    OrderedMap<std::string, std::shared_ptr<IEffect>> combined;
    for (const auto& effect : effects) {
        const std::string key = effect ? GetCombineKey(*effect) : std::string();
        // Null entries and effects without a trait name have no key and are left out of the
        // result.
        if (key.empty())
            continue;
        auto& stored = combined[key];
        if (!stored) {
            stored = effect->Clone();
            continue;
        }
        // TryAdd acts when both effects are of its kind. Multiples are summed, not multiplied, so
        // 2 and 3 for one trait become 5.
        TryAdd(*stored, *effect, &MultiplyComboTraitEffect::multiple);
        TryAdd(*stored, *effect, &MultiplyTraitEffect::multiple);
        TryAdd(*stored, *effect, &AdditiveTraitEffect::amount);
    }
    Effects result;
    for (const auto& [key, effect] : combined)
        result.push_back(effect);
    return result;
}

}  // namespace wendlow
