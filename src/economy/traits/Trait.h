#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "economy/traits/TraitModifier.h"

namespace wendlow {

// A number of the economy that features may change: base x product of the multipliers + sum of the additives. Always
// finite, and worked out at most once a frame. Adding or removing a modifier is seen at once, a change made to a
// modifier or the base in place from the next frame on.
class Trait {
public:
    using Modifiers = std::vector<std::shared_ptr<TraitModifier>>;

    Trait(std::string name, double baseValue) : m_name(std::move(name)), m_baseValue(baseValue) {}
    Trait(const Trait&) = delete;
    Trait& operator=(const Trait&) = delete;
    virtual ~Trait() = default;

    // When the trait manager takes the trait in, and before it lets go of it.
    virtual void Initialize() {}
    virtual void Uninitialize() {}

    const std::string& GetName() const { return m_name; }
    double GetBaseValue() const { return m_baseValue + m_baseChange; }
    const Modifiers& GetMultipliers() const { return m_multipliers; }
    const Modifiers& GetAdditives() const { return m_additives; }

    double GetTraitValue();
    double GetTotalMultiplierValue() const;

    // On top of what the configuration says, which may change in the meantime.
    void ModifyBase(double delta);
    virtual void AddMultiplier(std::shared_ptr<TraitModifier> multiplier);
    virtual void AddAdditive(std::shared_ptr<TraitModifier> additive);
    // Removes all multipliers with that id.
    virtual void RemoveMultiplier(std::string_view id);
    virtual void RemoveAdditive(std::string_view id);

protected:
    void SetBaseInPlace(double baseValue);

private:
    static constexpr uint64_t NEVER = ~uint64_t(0);

    double CalculateTraitValue() const;
    // The value is computed anew when it is next read.
    void Recalculate();

    std::string m_name;
    double m_baseValue;
    double m_baseChange = 0;
    Modifiers m_multipliers;
    Modifiers m_additives;
    double m_traitValue = 0;
    uint64_t m_lastFrameCalculation = NEVER;
    uint64_t m_calculatedChanges = NEVER;
    bool m_hasLiveModifiers = false;
};

}  // namespace wendlow
