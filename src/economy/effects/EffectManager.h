#pragma once

#include "core/managers/BaseManager.h"
#include "economy/effects/IEffectApplicator.h"

namespace wendlow {

// Applies effects and keeps what is applied. A feature keeps the applicators that it gets, and removes exactly those.
class EffectManager : public BaseManager<EffectManager> {
public:
    EffectApplicators effectApplicators;  // in the order of application
    // Only the first one of an id.
    OrderedMap<std::string, std::shared_ptr<IEffectApplicator>> effectApplicatorsById;

    // Null without an effect.
    std::shared_ptr<IEffectApplicator> ApplyEffect(const std::shared_ptr<IEffect>& effect, std::string_view id,
                                                   int applicationCount = 1, bool overwriteExistingEffect = false);
    // Under ids made of the source and the effect's class.
    EffectApplicators ApplyEffects(const Effects& effects, std::string_view source, int applicationCount = 1,
                                   bool overwriteExistingEffect = false);
    void RemoveEffect(const std::shared_ptr<IEffectApplicator>& applicator);
    void RemoveEffects(const EffectApplicators& applicators);
    void RefreshEffect(const std::shared_ptr<IEffectApplicator>& applicator);
    void RefreshAdditiveEffect(const IAdditiveEffect* additiveEffect);

    std::shared_ptr<IEffectApplicator> GetEffectApplicatorById(std::string_view id) const;
};

}  // namespace wendlow
