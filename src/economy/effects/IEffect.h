#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IEffectApplicator;
class Type;

// The number that an effect stands for; some kinds have none.
using EffectValue = std::variant<std::monostate, double, float>;
double ToDouble(const EffectValue& value);  // 0 for none

// A configured change of one or more traits. It changes nothing itself: it builds the applicator that does. The
// application count says how many times the effect is stacked.
class IEffect {
public:
    virtual ~IEffect() = default;
    // `self` is the caller's hold on this effect; the applicator keeps it.
    virtual std::shared_ptr<IEffectApplicator> GetApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                             int applicationCount) = 0;
    virtual EffectValue GetValue(int applicationCount) const = 0;
    virtual std::string GetFormattedValue(int applicationCount) const = 0;
    virtual std::string GetLocalizedDescription(int applicationCount) const = 0;
    virtual std::string GetLocalizationKey() const = 0;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const = 0;
    virtual std::shared_ptr<IEffect> Clone() const = 0;

    WENDLOW_DESCRIBE(IEffect, (), ())
};

using Effects = std::vector<std::shared_ptr<IEffect>>;

// An effect that changes what others do: applicators of the target classes are applied anew when it comes or goes.
class IAdditiveEffect {
public:
    virtual ~IAdditiveEffect() = default;
    virtual std::vector<const Type*> GetTargetTypes() const = 0;
};

}  // namespace wendlow
