#pragma once

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class IEffectApplicator;
class RectTransform;
class ResourceConfig;
class ResourceGeneratorModel;
class UserModel;
struct ResourceGeneratorConfig;

// Amounts by resource name, in the order in which they were first added.
using ResourceAmounts = OrderedMap<std::string, double>;

// The one place that reads and changes what the player holds. Reading an amount gives a whole number; the stored value
// may carry a fraction. Amounts stay within 0 and the largest finite number.
class ResourceManager : public BaseManager<ResourceManager> {
public:
    // Resource name and the requested change.
    static inline Event<const std::string&, double> resourceAmountModifiedEvent;
    static inline Event<> onGoldChanged;

    std::vector<std::string> generatedResourceNames;
    std::vector<const ResourceConfig*> resourceConfigs;
    OrderedMap<std::string, const ResourceConfig*> resourceConfigsByName;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);

    double GetResourceAmount(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    // No event and no statistic.
    void SetResourceAmount(std::string_view resourceName, double resourceAmount, GameMode gameMode = GameMode::None);
    void ModifyResourceAmount(std::string_view resourceName, double resourceDelta, bool isBought = false,
                              GameMode gameMode = GameMode::None, const RectTransform* dooberOriginTransform = nullptr);
    void ModifyResourceAmounts(const ResourceAmounts& resourceDeltas, bool subtract = false, bool isBought = false,
                               GameMode gameMode = GameMode::None,
                               const RectTransform* dooberOriginTransform = nullptr);
    // Pays the prices one after the other, so that huge amounts are rounded as in single payments, but reports them as
    // one change. False, and nothing is paid, when the amount doesn't last for all.
    bool TrySpendResourceAmounts(std::string_view resourceName, std::span<const double> prices);
    bool HasResourceAmount(std::string_view resourceName, double resourceAmount) const;
    ResourceAmounts CloneResources() const;
    // Back to the amounts of a new player.
    void ResetResourceCounts(const std::vector<std::string>& resourceNames);
    static void AccumulateResources(ResourceAmounts& resources, std::string_view resourceName, double resourceAmount);

    // Null for an unknown name.
    const ResourceConfig* GetResourceConfig(std::string_view resourceName) const;
    GameMode GetResourceGameMode(std::string_view resourceName) const;
    GameMode GetGameModeForUser(std::string_view resourceName, GameMode targetGameMode) const;
    bool HasResourceTag(std::string_view resourceName, std::string_view tag) const;
    const ResourceGeneratorConfig* GetResourceGeneratorConfig(std::string_view resourceName) const;
    // The key of the resource's texts and sprites.
    std::string TryAppendEligibleEventTemplateName(std::string_view resourceName, GameMode gameMode) const;

    ResourceGeneratorModel* GetResourceGenerator(std::string_view resourceName, bool createIfEmpty);
    float GetResourceGeneratorTime(std::string_view resourceName);
    int GetResourceGeneratorBonus(std::string_view resourceName) const;
    int GetResourceGeneratorInterval(std::string_view resourceName) const;
    // The resources whose generators run now.
    void RefreshGeneratedResourceNames();

    void ModifyResourceEarned(std::string_view resourceName, double resourceDelta);
    void ModifyResourceBought(std::string_view resourceName, double resourceDelta);
    void ModifyResourceSpent(std::string_view resourceName, double resourceDelta);
    double GetResourceCareerEarned(std::string_view resourceName) const;
    double GetResourceCareerBought(std::string_view resourceName) const;
    double GetResourceCareerSpent(std::string_view resourceName) const;

    void ApplyResourceEffects(const ResourceConfig* resourceConfig);
    void ApplyAllResourceEffects();
    void RemoveResourceEffects(std::string_view resourceName);
    void RemoveAllResourceEffects();
    void RefreshResourceEffects(std::string_view resourceName);

    std::string LocalizeResourceGeneration(std::string_view resourceName) const;
    std::string LocalizeAppliedResourceEffects(std::string_view resourceName) const;

private:
    void ReportChange(std::string_view resourceName, double resourceDelta, bool isBought);
    GameMode GetStatisticGameMode(std::string_view resourceName) const;

    OrderedMap<std::string, std::vector<std::shared_ptr<IEffectApplicator>>> effectApplicatorsByResourceName;
};

}  // namespace wendlow
