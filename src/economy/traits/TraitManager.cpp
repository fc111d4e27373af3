/*
 * Owns the traits of the running game mode and gives access to them by name. Initialization
 * creates the traits of the enabled investments first and those of the resource generators after
 * them; a reset takes them all down before anything is built again. Changes requested by name go
 * to the trait and are then announced through traitChangedEvent. Updates that a trait makes to its
 * own modifiers do not pass through here and raise no event.
 */
#include "economy/traits/TraitManager.h"

#include "core/managers/SingletonInstance.h"
#include "economy/GameModeConfig.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourcesConfig.h"
#include "economy/traits/InvestmentTraits.h"
#include "economy/traits/ResourceGeneratorTraits.h"
#include "economy/traits/TraitUtil.h"
#include "economy/traits/TraitsConfig.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(TraitManager)
WENDLOW_REGISTER(TraitsConfig)

Routine TraitManager::PreInitialize() {
    config = GetGameModeConfig(&UserEventTemplateConfig::GetTraitsConfig<>);
    // On failure config stays null, and the routine ends without waiting for the next frame.
    if (!config) {
        Log::Error("Unable to load traits config.");
        co_return;
    }
    co_await NextFrame();
}

Routine TraitManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    AddInvestmentTraits();
    AddResourceGeneratorTraits();
    co_await NextFrame();
}

Routine TraitManager::Reset(bool initialize) {
    // Old traits have to go first: AddTrait keeps the first trait of a name, so leftovers would
    // block the new ones.
    RemoveAllTraits();
    co_await ContinueReset(initialize);
}

// The traits keep a reference to their investment's configuration, which therefore has to outlive
// them. Levels are read while they are built, so InvestmentManager must be ready by then.
void TraitManager::AddInvestmentTraits() {
    for (InvestmentConfig* investment : InvestmentManager::instance().enabledInvestmentConfigs) {
        // Decorative investments get no traits, so looking up their names gives null and a value
        // of 0.
        if (investment->type == InvestmentType::Decorative)
            continue;
        const std::string& name = investment->name;
        // The type_identity argument carries the trait type, which lets the lambda deduce T in an
        // ordinary call.
        const auto add = [&]<class T>(std::type_identity<T>, std::string traitName) {
            AddTrait(BaseInvestmentTrait::Create<T>(std::move(traitName), *investment));
        };
        add(std::type_identity<InvestmentSpeedTrait>(), TraitUtil::GetInvestmentSpeedTraitName(name));
        add(std::type_identity<InvestmentCapacityTrait>(), TraitUtil::GetInvestmentCapacityTraitName(name));
        add(std::type_identity<InvestmentCostTrait>(), TraitUtil::GetInvestmentCostTraitName(name));
        add(std::type_identity<InvestmentDroneCountTrait>(), TraitUtil::GetInvestmentDroneCountTraitName(name));
        add(std::type_identity<InvestmentDroneMoveTimeTrait>(), TraitUtil::GetInvestmentDroneMoveTimeTraitName(name));
    }
}

void TraitManager::AddResourceGeneratorTraits() {
    ResourceManager& resources = ResourceManager::instance();
    // A resource may have become active with the prestige level, which loads after the resources.
    resources.RefreshGeneratedResourceNames();
    for (const std::string& name : resources.generatedResourceNames) {
        // Dereferenced without a check: every generated resource name needs a generator
        // configuration.
        const ResourceGeneratorConfig& generator = *resources.GetResourceGeneratorConfig(name);
        AddTrait(std::make_unique<ResourceGeneratorBonusTrait>(TraitUtil::GetResourceGeneratorBonusTraitName(name),
                                                               generator.bonus, name));
        AddTrait(std::make_unique<ResourceGeneratorIntervalTrait>(
            TraitUtil::GetResourceGeneratorIntervalTraitName(name), generator.interval, name));
    }
}

// The manager keeps ownership; the pointer is valid until RemoveAllTraits.
Trait* TraitManager::GetTrait(std::string_view traitName) const {
    const auto* trait = traits.Find(traitName);
    return trait ? trait->get() : nullptr;
}

double TraitManager::GetTraitValue(std::string_view traitName) const {
    Trait* trait = GetTrait(traitName);
    // A result of 0 can mean a missing trait as well as a trait worth 0.
    return trait ? trait->GetTraitValue() : 0;
}

// A duplicate is dropped before Initialize, so it never replaces the first trait's pointer in the
// investment configuration.
void TraitManager::AddTrait(std::unique_ptr<Trait> trait) {
    if (!trait || traits.contains(trait->GetName()))
        return;
    // A copy, because trait is empty after the move and the name is still needed for the event.
    const std::string name = trait->GetName();
    trait->Initialize();
    traits.try_emplace(name, std::move(trait));
    BroadcastTraitChange(name);
}

// Deltas add up: 5 and then -2 leave the base 3 higher.
void TraitManager::ModifyTraitBase(std::string_view traitName, double delta) {
    if (Trait* trait = GetTrait(traitName)) {
        trait->ModifyBase(delta);
        BroadcastTraitChange(traitName);
    }
}

// The modifier is shared, so a caller that keeps its pointer can change the value later; such a
// change raises no event here.
void TraitManager::AddTraitMultiplier(std::string_view traitName, std::shared_ptr<TraitModifier> modifier) {
    if (Trait* trait = GetTrait(traitName)) {
        trait->AddMultiplier(std::move(modifier));
        BroadcastTraitChange(traitName);
    }
}

void TraitManager::AddTraitAdditive(std::string_view traitName, std::shared_ptr<TraitModifier> modifier) {
    if (Trait* trait = GetTrait(traitName)) {
        trait->AddAdditive(std::move(modifier));
        BroadcastTraitChange(traitName);
    }
}

// The event is raised even if no multiplier had the id.
void TraitManager::RemoveTraitMultiplier(std::string_view traitName, std::string_view id) {
    if (Trait* trait = GetTrait(traitName)) {
        trait->RemoveMultiplier(id);
        BroadcastTraitChange(traitName);
    }
}

void TraitManager::RemoveTraitAdditive(std::string_view traitName, std::string_view id) {
    if (Trait* trait = GetTrait(traitName)) {
        trait->RemoveAdditive(id);
        BroadcastTraitChange(traitName);
    }
}

void TraitManager::RemoveAllTraits() {
    // Uninitialize comes before destruction, as it clears the pointers and subscriptions that lead
    // to the trait. No change event is raised for the removed traits.
    for (const auto& [name, trait] : traits)
        trait->Uninitialize();
    traits.clear();
}

void TraitManager::BroadcastTraitChange(std::string_view traitName) {
    // The event passes a std::string, so the view is copied into one that lives through the call.
    traitChangedEvent.Raise(std::string(traitName));
}

}  // namespace wendlow
