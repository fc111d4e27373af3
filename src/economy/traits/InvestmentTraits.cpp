/*
 * Computes speed, capacity, drone count, drone move time and level prices of an investment.
 * Building a trait fills in its base value and its own modifiers from the configuration and the
 * current level; initializing it then publishes it in the configuration and subscribes it to
 * purchases, automation and worker changes, which refresh the parts they affect. The cost trait
 * works differently: it prices levels directly and caches the results by level, so its prices do
 * not pass through the trait's modifiers.
 */
#include "economy/traits/InvestmentTraits.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "economy/Amount.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/base/Log.h"
#include "workers/WorkerManager.h"

namespace wendlow {

namespace {

// The multipliers of all ranks reached, times the level.
double GetRankProduct(const InvestmentConfig& config, int rank, int level, double InvestmentRankConfig::*multiplier,
                      float coefficient) {
    // Unlike the additives, the multipliers of earlier ranks stay in force: ranks 1 and 2 with 2
    // and 3, at level 10 and coefficient 1, give 2 * 3 * 10 = 60. At rank 0 only level times
    // coefficient remains.
    double product = 1;
    for (int r = 1; r <= rank; ++r)
        product = FiniteAmount(product * config.GetRankConfig(r)->*multiplier);
    return FiniteAmount(product * level * coefficient);
}

}  // namespace

// Runs after construction because the update methods are virtual and would not reach the subclass
// from the base constructor.
void BaseInvestmentTrait::Build() {
    UpdateBaseValue();
    UpdateRankMultiplier();
    UpdateRankAdditive();
    UpdateWorkerMultipliers();
    UpdateCraftMultipliers();
}

// Expects a built trait. The subscriptions capture this, so Uninitialize has to run before the
// trait is destroyed.
void BaseInvestmentTrait::Initialize() {
    GetPlace() = this;
    m_connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& investmentName, const auto&, bool, bool) {
            if (investmentName == m_config.name)
                OnInvestmentPurchased();
        });
    m_connections +=
        InvestmentManager::investmentAutomationUnlockedEvent.Subscribe([this](const std::string& investmentName) {
            if (investmentName == m_config.name)
                UpdateWorkerMultipliers();
        });
    // The worker's name is not compared with the investment's workers; any level-up refreshes them
    // all, and unchanged values cost no recalculation.
    m_connections +=
        WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string&, int) { UpdateWorkerMultipliers(); });
    m_connections += WorkerManager::workerSkinModifiedEvent.Subscribe(
        [this](const std::string&, const std::string&) { UpdateWorkerMultipliers(); });
}

// Undoes Initialize, so that neither the configuration nor an event still points to the trait.
void BaseInvestmentTrait::Uninitialize() {
    GetPlace() = nullptr;
    m_connections.Clear();
}

// Refreshes what follows from level and rank. Worker and crafting multipliers have triggers of
// their own.
void BaseInvestmentTrait::OnInvestmentPurchased() {
    UpdateBaseValue();
    UpdateRankMultiplier();
    UpdateRankAdditive();
}

void BaseInvestmentTrait::OnRecipeCraft(std::string_view investmentName) {
    if (investmentName == m_config.name)
        UpdateCraftMultipliers();
}

int BaseInvestmentTrait::GetLevel() const {
    return InvestmentManager::instance().GetInvestmentLevel(m_config.name);
}

int BaseInvestmentTrait::GetRank() const {
    return m_config.GetRankForLevel(GetLevel());
}

const InvestmentRankConfig* BaseInvestmentTrait::GetRankConfig() const {
    return m_config.GetRankConfig(GetRank());
}

// The member and the trait's list share one modifier, so later calls change it in place. The first
// call shows at once, later ones from the next frame if the trait was already read in this one. A
// modifier removed by id would not be added again, as the member still holds it.
void BaseInvestmentTrait::SetMultiplier(std::shared_ptr<TraitModifier>& modifier, std::string_view id, double value) {
    if (modifier)
        modifier->SetModValue(value);
    else
        AddMultiplier(modifier = std::make_shared<TraitModifier>(std::string(id), value));
}

void BaseInvestmentTrait::SetAdditive(std::shared_ptr<TraitModifier>& modifier, std::string_view id, double value) {
    if (modifier)
        modifier->SetModValue(value);
    else
        AddAdditive(modifier = std::make_shared<TraitModifier>(std::string(id), value));
}

// Slot i belongs to worker i of the configuration, so the order of that list has to stay the same
// while the trait lives.
void BaseInvestmentTrait::SetWorkerMultipliers() {
    m_workerMultipliers.resize(m_config.workers.size());
    for (size_t i = 0; i < m_config.workers.size(); ++i) {
        const std::string& worker = m_config.workers[i];
        SetMultiplier(m_workerMultipliers[i], "Worker_" + worker,
                      WorkerManager::instance().GetCurrentTotalInvestmentProductionMultiplierForWorker(worker));
    }
}

// A crafting multiplier of 0 or less is replaced by the neutral 1, which keeps it from zeroing the
// trait.
void BaseInvestmentTrait::UpdateCraftMultipliers() {
    const int crafted = TraitUtil::GetCraftingMultiplier(GetName());
    SetMultiplier(m_craftingMultiplier, "Crafting_" + m_config.name, crafted > 0 ? crafted : 1);
}

void InvestmentSpeedTrait::UpdateBaseValue() {
    SetBaseInPlace(m_config.GetSpeed());
}

// The level is part of this multiplier, so speed grows with each level and not just with the rank:
// base 2 and a rank product of 60 give 120. Without a rank configuration the previous value stays.
void InvestmentSpeedTrait::UpdateRankMultiplier() {
    if (GetRankConfig())
        SetMultiplier(m_rankMultiplier, "Investment_Rank",
                      GetRankProduct(m_config, GetRank(), GetLevel(), &InvestmentRankConfig::speedMultiplier,
                                     m_config.GetSpeedCoefficient()));
}

// Holds the additive of the current rank alone, replacing that of the rank before. It is added
// after all multipliers and is not scaled by them.
void InvestmentSpeedTrait::UpdateRankAdditive() {
    if (const InvestmentRankConfig* rank = GetRankConfig())
        SetAdditive(m_rankAdditive, "Investment_Rank_Additive", rank->speedAdditive);
}

Trait*& InvestmentSpeedTrait::GetPlace() const {
    return m_config.traits.speed;
}

void InvestmentCapacityTrait::UpdateBaseValue() {
    SetBaseInPlace(m_config.GetCapacity());
}

// Works as for speed, with the capacity's own multipliers and coefficient.
void InvestmentCapacityTrait::UpdateRankMultiplier() {
    if (GetRankConfig())
        SetMultiplier(m_rankMultiplier, "Investment_Rank",
                      GetRankProduct(m_config, GetRank(), GetLevel(), &InvestmentRankConfig::capacityMultiplier,
                                     m_config.GetCapacityCoefficient()));
}

void InvestmentCapacityTrait::UpdateRankAdditive() {
    if (const InvestmentRankConfig* rank = GetRankConfig())
        SetAdditive(m_rankAdditive, "Investment_Rank_Additive", rank->capacityAdditive);
}

Trait*& InvestmentCapacityTrait::GetPlace() const {
    return m_config.traits.capacity;
}

void InvestmentDroneCountTrait::UpdateBaseValue() {
    SetBaseInPlace(m_config.GetDroneCount());
}

// Drones have no rank multiplier; the rank adds a fixed number to the configured count.
void InvestmentDroneCountTrait::UpdateRankAdditive() {
    if (const InvestmentRankConfig* rank = GetRankConfig())
        SetAdditive(m_rankAdditive, "Investment_Rank", rank->droneCountAdditive);
}

Trait*& InvestmentDroneCountTrait::GetPlace() const {
    return m_config.traits.droneCount;
}

// The base itself depends on the level here, so it has to be read again after each purchase.
void InvestmentDroneMoveTimeTrait::UpdateBaseValue() {
    SetBaseInPlace(InvestmentManager::instance().GetDroneMoveTimeForLevel(m_config.name, GetLevel()));
}

// Takes the multiplier of the current rank alone, not the product over all ranks as speed and
// capacity do.
void InvestmentDroneMoveTimeTrait::UpdateRankMultiplier() {
    if (const InvestmentRankConfig* rank = GetRankConfig())
        SetMultiplier(m_rankMultiplier, "Investment_Rank", rank->droneMoveTimeMultiplier);
}

Trait*& InvestmentDroneMoveTimeTrait::GetPlace() const {
    return m_config.traits.droneMoveTime;
}

Trait*& InvestmentCostTrait::GetPlace() const {
    return m_config.traits.cost;
}

// Levels count from 1, where the exponent is 0 and the plain cost applies. Cost 10 with
// coefficient 1.15 gives 11.5 at level 2, rounded up to 12. No price computed here falls below 1.
double InvestmentCostTrait::CalculateInvestmentLevelCost(int level) {
    const double cost = m_config.GetCost() * std::pow(m_config.GetCostCoefficient(level), level - 1);
    return std::max(1.0, std::ceil(FiniteAmount(cost)));
}

// Returns a view into m_levelCosts, valid until a later call makes the vector grow. It is empty at
// the maximum level or when no levels are asked for.
std::span<const double> InvestmentCostTrait::GetLevelCosts(int levelsToPurchase) {
    const int from = GetLevel();
    const int to = std::min(from + std::max(levelsToPurchase, 0),
                            InvestmentManager::instance().GetMaxInvestmentLevel(m_config.name));
    if (from < 0 || to <= from)
        return {};
    // The free level has to take the first slot before the loop below prices the rest.
    if (m_levelCosts.empty() && m_config.IsFirstLevelFree())
        m_levelCosts.push_back(0);
    // Index i holds the price of level i + 1, so the next level to compute is the size plus 1.
    while (static_cast<int>(m_levelCosts.size()) < to)
        m_levelCosts.push_back(CalculateInvestmentLevelCost(static_cast<int>(m_levelCosts.size()) + 1));
    // From level 3, two levels are indices 3 and 4, the prices of levels 4 and 5.
    return std::span<const double>(m_levelCosts).subspan(from, to - from);
}

// Keeps the last answer until the level or the requested count changes. Levels beyond the maximum
// add nothing to the sum.
double InvestmentCostTrait::GetPurchaseCost(int levelsToPurchase) {
    const int level = GetLevel();
    if (m_lastPurchase.fromLevel != level || m_lastPurchase.levels != levelsToPurchase) {
        double sum = 0;
        for (const double cost : GetLevelCosts(levelsToPurchase))
            sum = FiniteAmount(sum + cost);
        m_lastPurchase = {level, levelsToPurchase, std::floor(sum)};
    }
    return m_lastPurchase.cost;
}

// Recomputed when the level or the Points differ from the last call. With 30 Points and prices 10,
// 12 and 15, two levels are bought, and the remaining 8 do not pay the third.
int InvestmentCostTrait::GetMaxPurchasableLevels() {
    const int level = GetLevel();
    const double points = ResourceManager::instance().GetResourceAmount(ResourceName::POINTS);
    if (m_lastAffordable.fromLevel != level || m_lastAffordable.points != points) {
        double remaining = points;
        int count = 0;
        // Asks for practically all levels; half the int range leaves room for GetLevelCosts to add
        // the current level without overflow.
        for (const double cost : GetLevelCosts(std::numeric_limits<int>::max() / 2)) {
            if (cost > remaining)
                break;
            remaining -= cost;
            ++count;
        }
        m_lastAffordable = {level, points, count};
    }
    return m_lastAffordable.levels;
}

}  // namespace wendlow
