#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "economy/traits/Trait.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class TraitsConfig;

// All traits of the game mode by name. Operations on a name without a trait do nothing.
class TraitManager : public BaseManager<TraitManager> {
public:
    // Trait name, after every change made through this manager.
    static inline Event<const std::string&> traitChangedEvent;

    OrderedMap<std::string, std::unique_ptr<Trait>> traits;
    const TraitsConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);

    Trait* GetTrait(std::string_view traitName) const;
    template <class T>
    T* GetTrait(std::string_view traitName) const {
        return dynamic_cast<T*>(GetTrait(traitName));
    }
    double GetTraitValue(std::string_view traitName) const;

    // The first trait of a name stays.
    void AddTrait(std::unique_ptr<Trait> trait);
    void ModifyTraitBase(std::string_view traitName, double delta);
    void AddTraitMultiplier(std::string_view traitName, std::shared_ptr<TraitModifier> modifier);
    void AddTraitAdditive(std::string_view traitName, std::shared_ptr<TraitModifier> modifier);
    void RemoveTraitMultiplier(std::string_view traitName, std::string_view id);
    void RemoveTraitAdditive(std::string_view traitName, std::string_view id);
    void RemoveAllTraits();
    void BroadcastTraitChange(std::string_view traitName);

private:
    void AddInvestmentTraits();
    void AddResourceGeneratorTraits();
};

}  // namespace wendlow
