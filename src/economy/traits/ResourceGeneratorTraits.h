#pragma once

#include "economy/traits/Trait.h"

namespace wendlow {

// What a passive generator pays per interval.
class ResourceGeneratorBonusTrait : public Trait {
public:
    ResourceGeneratorBonusTrait(std::string name, double baseValue, std::string resource)
        : Trait(std::move(name), baseValue), resourceName(std::move(resource)) {}

    const std::string resourceName;

    // Lets the time pass and pays the whole intervals. While idle, a generator that never ran begins.
    double ApplyResourceGeneratorBonus(float deltaTime, bool isIdle);
    // Lets the time pass, but leaves the payment to the caller.
    double AdvanceResourceGenerator(float deltaTime);
    // What the time would pay.
    double CalculateResourceGeneratorBonus(float deltaTime);
};

class ResourceGeneratorIntervalTrait : public Trait {
public:
    ResourceGeneratorIntervalTrait(std::string name, double baseValue, std::string resource)
        : Trait(std::move(name), baseValue), resourceName(std::move(resource)) {}

    const std::string resourceName;
};

}  // namespace wendlow
