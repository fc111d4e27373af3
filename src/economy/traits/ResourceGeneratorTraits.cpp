/*
 * Turns elapsed time into payments of a resource. The time left over from earlier calls is kept in
 * the resource's generator model, and each full interval pays the trait's value once. Applying
 * advances that time and credits the amount, advancing leaves the credit to the caller, and
 * calculating changes neither.
 */
#include "economy/traits/ResourceGeneratorTraits.h"

#include "economy/Amount.h"
#include "economy/resources/ResourceGeneratorModel.h"
#include "economy/resources/ResourceManager.h"

namespace wendlow {

namespace {

// Whole seconds and whole intervals only: 25.7 seconds at an interval of 10 give 2. An interval of
// 0 or less gives none.
int64_t CountIntervals(double seconds, int interval) {
    return interval > 0 ? static_cast<int64_t>(seconds) / interval : 0;
}

}  // namespace

double ResourceGeneratorBonusTrait::ApplyResourceGeneratorBonus(float deltaTime, bool isIdle) {
    // Has to come before advancing, which pays nothing when there is no generator.
    if (deltaTime > 0 && isIdle)
        ResourceManager::instance().GetResourceGenerator(resourceName, true);
    const double amount = AdvanceResourceGenerator(deltaTime);
    if (amount != 0)
        ResourceManager::instance().ModifyResourceAmount(resourceName, amount);
    return amount;
}

double ResourceGeneratorBonusTrait::AdvanceResourceGenerator(float deltaTime) {
    ResourceManager& resources = ResourceManager::instance();
    ResourceGeneratorModel* generator = resources.GetResourceGenerator(resourceName, false);
    if (deltaTime <= 0 || !generator)
        return 0;
    const double time = double(generator->generatorTime) + deltaTime;
    const int interval = resources.GetResourceGeneratorInterval(resourceName);
    const int64_t count = CountIntervals(time, interval);
    // Carries the remainder over: 4 stored plus 21.5 passed, at interval 10, pays twice and keeps
    // 5.5.
    generator->generatorTime = static_cast<float>(time - double(count) * interval);
    return count > 0 ? FiniteAmount(GetTraitValue() * double(count)) : 0;
}

// Has to count like AdvanceResourceGenerator, or the forecast would differ from the payment.
double ResourceGeneratorBonusTrait::CalculateResourceGeneratorBonus(float deltaTime) {
    ResourceManager& resources = ResourceManager::instance();
    const ResourceGeneratorModel* generator = resources.GetResourceGenerator(resourceName, false);
    if (deltaTime <= 0 || !generator)
        return 0;
    const int64_t count = CountIntervals(double(generator->generatorTime) + deltaTime,
                                         resources.GetResourceGeneratorInterval(resourceName));
    return count > 0 ? FiniteAmount(GetTraitValue() * double(count)) : 0;
}

}  // namespace wendlow
