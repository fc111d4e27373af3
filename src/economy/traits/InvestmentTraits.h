#pragma once

#include <span>
#include <vector>

#include "economy/traits/Trait.h"
#include "engine/base/Event.h"

namespace wendlow {

class InvestmentConfig;
struct InvestmentRankConfig;

// A number of one investment. Keeps its own modifiers for rank, workers and crafting up to date; all others belong to
// the effects. Built in two steps: construct, then `Build`, which `Create` does.
class BaseInvestmentTrait : public Trait {
public:
    template <class T>
    static std::unique_ptr<T> Create(std::string traitName, InvestmentConfig& config) {
        auto trait = std::make_unique<T>(std::move(traitName), config);
        trait->Build();
        return trait;
    }

    void Initialize() override;
    void Uninitialize() override;

    const InvestmentConfig& GetInvestmentConfig() const { return m_config; }
    const Modifiers& GetWorkerMultipliers() const { return m_workerMultipliers; }

    // Crafting has changed the trait's multiplier.
    void OnRecipeCraft(std::string_view investmentName);

protected:
    BaseInvestmentTrait(std::string name, InvestmentConfig& config) : Trait(std::move(name), 0), m_config(config) {}

    virtual void UpdateBaseValue() {}
    virtual void UpdateRankMultiplier() {}
    virtual void UpdateRankAdditive() {}
    virtual void UpdateWorkerMultipliers() {}
    // Where the configuration remembers this trait, for quick access.
    virtual Trait*& GetPlace() const = 0;

    int GetLevel() const;
    int GetRank() const;
    const InvestmentRankConfig* GetRankConfig() const;
    // Creates the modifier the first time.
    void SetMultiplier(std::shared_ptr<TraitModifier>& modifier, std::string_view id, double value);
    void SetAdditive(std::shared_ptr<TraitModifier>& modifier, std::string_view id, double value);
    void SetWorkerMultipliers();

    InvestmentConfig& m_config;
    std::shared_ptr<TraitModifier> m_rankMultiplier;
    std::shared_ptr<TraitModifier> m_rankAdditive;

private:
    void Build();
    void OnInvestmentPurchased();
    void UpdateCraftMultipliers();

    std::shared_ptr<TraitModifier> m_craftingMultiplier;
    Modifiers m_workerMultipliers;  // in the order of the investment's workers
    Connections m_connections;
};

class InvestmentSpeedTrait : public BaseInvestmentTrait {
public:
    InvestmentSpeedTrait(std::string name, InvestmentConfig& config) : BaseInvestmentTrait(std::move(name), config) {}

protected:
    void UpdateBaseValue() override;
    void UpdateRankMultiplier() override;
    void UpdateRankAdditive() override;
    void UpdateWorkerMultipliers() override { SetWorkerMultipliers(); }
    Trait*& GetPlace() const override;
};

class InvestmentCapacityTrait : public BaseInvestmentTrait {
public:
    InvestmentCapacityTrait(std::string name, InvestmentConfig& config)
        : BaseInvestmentTrait(std::move(name), config) {}

protected:
    void UpdateBaseValue() override;
    void UpdateRankMultiplier() override;
    void UpdateRankAdditive() override;
    void UpdateWorkerMultipliers() override { SetWorkerMultipliers(); }
    Trait*& GetPlace() const override;
};

class InvestmentDroneCountTrait : public BaseInvestmentTrait {
public:
    InvestmentDroneCountTrait(std::string name, InvestmentConfig& config)
        : BaseInvestmentTrait(std::move(name), config) {}

protected:
    void UpdateBaseValue() override;
    void UpdateRankAdditive() override;
    Trait*& GetPlace() const override;
};

class InvestmentDroneMoveTimeTrait : public BaseInvestmentTrait {
public:
    InvestmentDroneMoveTimeTrait(std::string name, InvestmentConfig& config)
        : BaseInvestmentTrait(std::move(name), config) {}

protected:
    void UpdateBaseValue() override;
    void UpdateRankMultiplier() override;
    Trait*& GetPlace() const override;
};

// Prices the levels of its investment, from the configuration alone.
class InvestmentCostTrait : public BaseInvestmentTrait {
public:
    InvestmentCostTrait(std::string name, InvestmentConfig& config) : BaseInvestmentTrait(std::move(name), config) {}

    // The next so many levels, from the current one on.
    double GetPurchaseCost(int levelsToPurchase);
    double CalculateInvestmentLevelCost(int level);
    // How many levels the held Points pay, bought one after the other.
    int GetMaxPurchasableLevels();
    // The single prices of the next levels, as far as there are any.
    std::span<const double> GetLevelCosts(int levelsToPurchase);

protected:
    Trait*& GetPlace() const override;

private:
    static constexpr int UNKNOWN = -1;
    struct Purchase {
        int fromLevel = UNKNOWN;
        int levels = 0;
        double cost = 0;
    };
    struct Affordable {
        int fromLevel = UNKNOWN;
        double points = 0;
        int levels = 0;
    };

    std::vector<double> m_levelCosts;  // of level 1, 2, ...
    Purchase m_lastPurchase;
    Affordable m_lastAffordable;
};

}  // namespace wendlow
