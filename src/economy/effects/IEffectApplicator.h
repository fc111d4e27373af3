#pragma once

#include <string>
#include <string_view>

#include "economy/effects/IEffect.h"

namespace wendlow {

class IApplicator {
public:
    virtual ~IApplicator() = default;
    virtual bool IsApplied() const = 0;
    // At most once until removed.
    virtual void Apply() = 0;
    virtual void Remove() = 0;
};

// One applied instance of an effect: remembers exactly what it has changed.
class IEffectApplicator : public IApplicator {
public:
    virtual const std::shared_ptr<IEffect>& GetEffect() const = 0;
    virtual const std::string& GetId() const = 0;
    virtual int GetApplicationCount() const = 0;
    virtual EffectValue GetValue() const = 0;
    virtual std::string GetFormattedValue() const = 0;
    virtual const std::string& GetLocalizedDescription() = 0;
    virtual bool IsAppliedToInvestment(std::string_view investmentName) const = 0;
};

using EffectApplicators = std::vector<std::shared_ptr<IEffectApplicator>>;

}  // namespace wendlow
