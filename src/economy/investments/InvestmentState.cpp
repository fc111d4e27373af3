// What the player has of the investments, and what they make.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/utilities/ConvertUtil.h"
#include "economy/Amount.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/Trait.h"
#include "engine/base/Log.h"

namespace wendlow {

OrderedMap<std::string, InvestmentModel>* InvestmentManager::GetInvestments() const {
    UserModel* user = UserManager::instance().GetUser(GameMode::None);
    return user ? &user->investments : nullptr;
}

InvestmentModel* InvestmentManager::GetInvestment(std::string_view name, bool createIfEmpty) const {
    auto* investments = name.empty() ? nullptr : GetInvestments();
    if (!investments)
        return nullptr;
    return createIfEmpty ? &(*investments)[name] : investments->Find(name);
}

int InvestmentManager::GetInvestmentLevel(std::string_view name) const {
    const InvestmentModel* investment = GetInvestment(name);
    return investment ? investment->level : 0;
}

void InvestmentManager::SetInvestmentLevel(std::string_view name, int level) {
    if (InvestmentModel* investment = GetInvestment(name, level > 0))
        investment->level = level;
}

int InvestmentManager::ModifyInvestmentLevel(std::string_view name, int delta) {
    InvestmentModel* investment = GetInvestment(name, true);
    return investment ? investment->level += delta : 0;
}

bool InvestmentManager::IsInvestmentUnlocked(std::string_view name) const {
    return FindConfig(name) && IsInvestmentActive(name);
}

bool InvestmentManager::IsInvestmentActive(std::string_view name) const {
    return GetInvestmentLevel(name) > 0;
}

std::vector<std::string> InvestmentManager::GetActiveInvestmentNames() const {
    std::vector<std::string> names;
    if (const auto* investments = GetInvestments())
        for (const auto& [name, investment] : *investments)
            if (investment.level > 0)
                names.push_back(name);
    return names;
}

int InvestmentManager::GetActiveInvestmentsCount() const {
    const auto* investments = GetInvestments();
    if (!investments)
        return 0;
    return static_cast<int>(
        std::ranges::count_if(*investments, [](const auto& entry) { return entry.second.level > 0; }));
}

double InvestmentManager::GetInvestmentProgress(std::string_view name) const {
    const InvestmentModel* investment = GetInvestment(name);
    return investment ? investment->progress : 0;
}

void InvestmentManager::SetInvestmentProgress(std::string_view name, double value) {
    if (InvestmentModel* investment = GetInvestment(name))
        investment->progress = value;
}

double InvestmentManager::ModifyInvestmentProgress(std::string_view name, double delta) {
    InvestmentModel* investment = GetInvestment(name);
    return investment ? investment->progress += delta : 0;
}

void InvestmentManager::ResetInvestments() {
    SetBuyAmountIndex(0, false);
    ClearStates();
    auto* investments = GetInvestments();
    if (!investments)
        return;
    for (auto entry = investments->begin(); entry != investments->end();) {
        auto& [name, investment] = *entry;
        const InvestmentConfig* investmentConfig = FindConfig(name);
        if (investment.level > 0 && !(investmentConfig && investmentConfig->permanent)) {
            entry = investments->erase(entry);
            continue;
        }
        if (investment.level > 0) {
            const int level = investment.level;
            investment = InvestmentModel();
            investment.level = level;
        }
        ++entry;
    }
}

bool InvestmentManager::UsesGlobalStorage(const InvestmentConfig& investment) const {
    if (investment.type != InvestmentType::Generator)
        return false;
    const InvestmentConfig* collector = GetActiveCollectorConfig();
    return collector && collector->GetResource() != investment.GetResource();
}

bool InvestmentManager::InvestmentUsesGlobalStorage(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    return investment && UsesGlobalStorage(*investment);
}

double InvestmentManager::GetInvestmentStorage(std::string_view name) const {
    const InvestmentConfig* investmentConfig = FindConfig(name);
    if (!investmentConfig)
        return 0;
    if (UsesGlobalStorage(*investmentConfig))
        return ResourceManager::instance().GetResourceAmount(investmentConfig->GetResource());
    const InvestmentModel* investment = GetInvestment(name);
    return investment ? investment->storage : 0;
}

double InvestmentManager::ModifyInvestmentStorage(std::string_view name, double delta) {
    const InvestmentConfig* investmentConfig = FindConfig(name);
    if (!investmentConfig)
        return 0;
    double storage = 0;
    if (UsesGlobalStorage(*investmentConfig)) {
        if (delta != 0)
            ResourceManager::instance().ModifyResourceAmount(investmentConfig->GetResource(), delta);
    } else {
        InvestmentModel* investment = GetInvestment(name);
        if (!investment) {
            Log::Warning(fmt::format("Cannot update investment storage; investment is not set for {}", name));
            return 0;
        }
        storage = investment->storage = FiniteAmount(investment->storage + delta);
        if (delta < 0)
            CountStatistics("InvestmentCollect_", *investmentConfig, -delta);
    }
    investmentStorageModifiedEvent.Raise(investmentConfig->name, delta);
    return storage;
}

void InvestmentManager::CountCollected(std::string_view name, double goods) {
    if (const InvestmentConfig* investment = FindConfig(name))
        CountStatistics("InvestmentCollect_", *investment, goods);
}

void InvestmentManager::OverrideInvestmentStorage(std::string_view name, double value) {
    const InvestmentConfig* investmentConfig = FindConfig(name);
    if (!investmentConfig)
        return;
    double change = 0;
    if (UsesGlobalStorage(*investmentConfig)) {
        const std::string& resource = investmentConfig->GetResource();
        if (value > 0)
            change = value - ResourceManager::instance().GetResourceAmount(resource);
        if (change != 0)
            ResourceManager::instance().ModifyResourceAmount(resource, change);
    } else if (InvestmentModel* investment = GetInvestment(name, true)) {
        if (value > 0)
            change = value - investment->storage;
        investment->storage = std::max(value, 0.0);
    }
    investmentStorageModifiedEvent.Raise(investmentConfig->name, change);
}

template <class State>
void InvestmentManager::SetState(States<State>& states, std::string_view name, State state) {
    if (name.empty() || states.Get(name) == state)
        return;
    states[name] = state;
    investmentStateModifiedEvent.Raise(std::string(name));
}

InvestmentGeneratorState InvestmentManager::GetInvestmentGeneratorState(std::string_view name) const {
    return m_generatorStates.Get(name);
}
InvestmentCollectorState InvestmentManager::GetInvestmentCollectorState(std::string_view name) const {
    return m_collectorStates.Get(name);
}
InvestmentSellerState InvestmentManager::GetInvestmentSellerState(std::string_view name) const {
    return m_sellerStates.Get(name);
}
void InvestmentManager::SetInvestmentGeneratorState(std::string_view name, InvestmentGeneratorState state) {
    SetState(m_generatorStates, name, state);
}
void InvestmentManager::SetInvestmentCollectorState(std::string_view name, InvestmentCollectorState state) {
    SetState(m_collectorStates, name, state);
}
void InvestmentManager::SetInvestmentSellerState(std::string_view name, InvestmentSellerState state) {
    SetState(m_sellerStates, name, state);
}

int InvestmentManager::GetBoost(std::string_view name) const {
    return !name.empty() && name == m_workerQuestBoostedName ? BOOSTER_MULTIPLIER : 1;
}

double InvestmentManager::GetInvestmentCurrentCapacity(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    if (!investment)
        return 0;
    if (!IsInvestmentActive(name))
        return investment->GetCapacity();
    Trait* capacity = investment->traits.capacity;
    return capacity ? FiniteAmount(std::floor(capacity->GetTraitValue()) * GetBoost(name)) : 0;
}

double InvestmentManager::GetInvestmentCurrentProductionSpeed(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    return investment ? FiniteAmount(investment->GetCurrentSpeed() * GetBoost(name)) : 0;
}

double InvestmentManager::GetInvestmentProductionTime(std::string_view name) const {
    const double capacity = GetInvestmentCurrentCapacity(name);
    const double speed = GetInvestmentCurrentProductionSpeed(name);
    return capacity > 0 && speed > 0 ? capacity / speed : 0;
}

double InvestmentManager::GetInvestmentTimeLeft(std::string_view name) const {
    return GetInvestmentProductionTime(name) - GetInvestmentProgress(name);
}

int InvestmentManager::GetInvestmentDroneCount(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    return investment ? investment->GetCurrentDroneCount() : 0;
}

float InvestmentManager::GetDroneMoveTime(std::string_view name) const {
    const InvestmentConfig* investment = FindConfig(name);
    Trait* moveTime = investment ? investment->traits.droneMoveTime : nullptr;
    return moveTime ? ConvertUtil::ToSingle(moveTime->GetTraitValue()) : 0;
}

float InvestmentManager::GetDroneMoveTimeForLevel(std::string_view name, int level) const {
    const InvestmentConfig* investment = FindConfig(name);
    const InvestmentTypeConfig* type = investment ? GetInvestmentTypeConfig(investment->type) : nullptr;
    if (!type)
        return 0;
    const float curveTime = GetInvestmentDroneMoveTimeNormalizedCurveValueForLevel(investment, level);
    if (curveTime > 0)
        return curveTime;
    const float overrideTime = type->GetDroneMoveTimeFromInterpolation(level);
    return overrideTime > 0 ? overrideTime : type->droneMoveTime;
}

float InvestmentManager::GetInvestmentDroneMoveTimeNormalizedCurveValueForLevel(const InvestmentConfig* investment,
                                                                                int level) const {
    if (!investment) {
        Log::Warning("Failed to get delta for drone move time; investmentConfig is not set");
        return 0;
    }
    const InvestmentTypeConfig* type = level > 1 ? GetInvestmentTypeConfig(investment->type) : nullptr;
    if (!type)
        return 0;
    const float share =
        type->GetDroneMoveTimeNormalizedCurveValueForLevel(level, 1, GetMaxInvestmentLevel(investment->name));
    if (share < 0)
        return 0;
    const float least = type->minDroneMoveTime;
    const float moveTime = least + share * (type->droneMoveTime - least);
    if (moveTime >= least)
        return moveTime;
    Log::Warning(fmt::format(
        "Setting drone move time to min value; drone move time for investment {} level {} resulted on moveTime ( {} ) "
        "less than minMoveTime ( {} ) ",
        investment->name, level, moveTime, least));
    return least;
}

void InvestmentManager::OnAccelerateProductionByTimePeriod(int seconds) {
    if (seconds < 1)
        return;
    for (const InvestmentConfig* generator : enabledInvestmentConfigs) {
        const std::string& name = generator->name;
        InvestmentModel* investment = GetInvestment(name);
        const double productionTime = GetInvestmentProductionTime(name);
        if (generator->type != InvestmentType::Generator || !investment || investment->level < 1 ||
            productionTime <= 0 || GetInvestmentGeneratorState(name) == InvestmentGeneratorState::DronesTriggered)
            continue;
        const double progress = investment->progress + seconds;
        if (!investment->automated) {
            investment->progress = std::min(progress, productionTime);
        } else if (progress <= productionTime) {
            investment->progress = progress;
        } else {
            investment->progress = std::fmod(progress, productionTime);
            onInvestmentAccelerateProductionByTimePeriod.Raise(name);
        }
    }
}

void InvestmentManager::OnResourceModified(const std::string& resourceName, double delta) {
    for (const InvestmentConfig* investment : enabledInvestmentConfigs)
        if (investment->GetResource() == resourceName && UsesGlobalStorage(*investment))
            investmentStorageModifiedEvent.Raise(investment->name, delta);
}

}  // namespace wendlow
