#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class ExperimentConfig;
class ExperimentVariantConfig;
class ExperimentsConfig;

// Gives the game to players in variants, to learn which they like better. Players keep their variant; features ask for
// it by name, and assets can be others in it.
class ExperimentManager : public BaseManager<ExperimentManager> {
public:
    using Variants = OrderedMap<std::string, std::string>;  // by experiment

    // With the experiment and the player's new variant, which is empty when they leave it.
    static inline Event<const std::string&, const std::string&> experimentModifiedEvent;

    const ExperimentsConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize) { return ContinueReset(initialize); }

    const ExperimentConfig* GetExperimentConfig(std::string_view experimentName) const;
    std::string GetDefaultVariantName(std::string_view experimentName) const;
    std::vector<std::string> GetVariantNames(std::string_view experimentName) const;

    bool IsExperimentActiveForUser(std::string_view experimentName) const;
    void SetExperiment(std::string_view experimentName, std::string_view value, bool saveUser);

    // The player's own variant, else what the publisher has chosen for them, else the default. Empty for an unknown
    // experiment.
    std::string GetActiveVariantName(std::string_view experimentName) const;
    // Of all experiments in which the player takes part.
    Variants GetActiveExperiments() const;
    // For analytics: "EventCraft:VariantB,NoAds:Control".
    std::string GetActiveExperimentsTag() const;
    // What is loaded in place of the asset; empty for nothing.
    std::string GetActiveAssetPath(std::string_view assetFileName) const;

private:
    static Variants* GetUserExperiments();
    void TryBucketUser();
    static const ExperimentVariantConfig* RollForVariantBucketing(const ExperimentConfig& experiment);
    void TryPrune();
    void RefreshHalvestaResources();
    void RefreshActiveExperiments();

    OrderedMap<std::string, const ExperimentConfig*> m_experimentConfigsByName;
    Variants m_halvestaResources;
};

}  // namespace wendlow
