/*
 * Declares the manager that holds the ability configs by name and by category together with the
 * effect applicators of applied abilities. Queries on start, end, cooldown and remaining time
 * stand beside the calls that activate, apply and remove abilities. State that is saved is handed
 * out as AbilityModel pointers, while the maps here belong to the manager itself.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "economy/abilities/AbilitiesConfig.h"
#include "economy/effects/IEffectApplicator.h"

namespace wendlow {

// A forward declaration is enough, since this header uses AbilityModel just behind pointers.
class AbilityModel;

// Runs the abilities: applies their effects, keeps their times, and ends them when the time is over.
class AbilityManager : public BaseManager<AbilityManager> {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    // Static inline gives one event for the whole program, so listeners can subscribe without an
    // instance of the manager.
    static inline Event<const std::string&> abilityActivatedEvent;
    static inline Event<const std::string&> abilityExpiredEvent;

    const AbilitiesConfig* config = nullptr;
    // This map and the next hold raw pointers and own nothing, so the configs must outlive them.
    OrderedMap<std::string, const AbilityConfig*> abilityConfigsByName;
    OrderedMap<std::string, std::vector<const AbilityConfig*>> abilityConfigsByCategory;
    OrderedMap<std::string, EffectApplicators> appliedAbilities;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnTick(float deltaTime) override;

    const AbilityConfig* GetAbilityConfig(std::string_view name) const;
    // The method is const, yet the pointer it returns gives write access to the models.
    OrderedMap<std::string, AbilityModel>* GetAbilities() const;
    AbilityModel* GetAbility(std::string_view name, bool createIfEmpty = false) const;
    int64_t GetStartTime(std::string_view name) const;
    int64_t GetEndTime(std::string_view name) const;
    int GetEffectsStackCount(std::string_view name) const;
    int GetCooldown(std::string_view name) const;
    int GetAbilityResetWindow(std::string_view name) const;
    AbilityStackType GetAbilityStackType(std::string_view name) const;
    bool IsPermanentAbility(std::string_view name) const;
    int GetMaxDuration(std::string_view name) const;
    int GetDurationRemaining(std::string_view name) const;
    int GetCooldownRemaining(std::string_view name) const;
    // Whether an activation now begins a new window of the longest duration.
    bool CanReset(std::string_view name) const;
    // How many activations of that duration still fit into the longest one.
    int GetRemainingActivations(std::string_view name, int duration) const;
    OrderedMap<std::string, int64_t> GetAbilitiesThatExpiredBetweenTimestamps(int64_t startTimestamp,
                                                                              int64_t endTimestamp) const;
    bool IsAbilityApplied(std::string_view name, int applicationCount) const;
    const EffectApplicators& GetAppliedEffects(std::string_view name) const;

    bool ActivateAbility(std::string_view abilityName, int duration, int applicationCount = 1);
    void ApplyAbility(std::string_view abilityName, int applicationCount = 1);
    void RemoveAbility(std::string_view abilityName);
    void RemoveAllAbilities();
    // Returned by value, so a caller can walk through the list while it applies or removes
    // abilities.
    std::vector<std::string> GetAppliedAbilityNames() const;
    std::vector<std::string> GetAbilitiesRunningAt(int64_t time) const;
    // Applies exactly these abilities.
    void ApplyOnly(const std::vector<std::string>& abilityNames);

private:
    void EndExpiredAbilities();
    void RepairTimes();

    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
