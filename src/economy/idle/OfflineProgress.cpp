// What the board makes while nobody plays, and in time that is skipped.

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <map>

#include "core/time/TimeManager.h"
#include "economy/Amount.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/traits/ResourceGeneratorTraits.h"
#include "economy/traits/TraitUtil.h"
#include "engine/base/Log.h"
#include "events/EventPassManager.h"
#include "rewards/kinds/ResourceReward.h"

namespace wendlow {

struct IdleManager::Pass {
    bool apply;
    bool applyOfflinePenalty;
    ResourceAmounts resources;         // sold, or paid by passive generators
    InvestmentAmounts globalStorages;  // by generators whose goods go straight to the player
};

bool IdleManager::TryProcessOffline() {
    const int now = TimeManager::instance().GetServerTime();
    const int last = GetLastIdleTime(now);
    const int elapsed = now - last - static_cast<int>(m_playedBeforeReturn);
    if (elapsed < OFFLINE_THRESHOLD_IN_SECONDS)
        return false;
    const int period = std::min(elapsed, GetOfflineTimeCap());
    const ResourceAmounts gains = AccelerateProductionByTime(last, period, true, true, true);
    SetLastIdleTime(now);
    ModifyGameTimeStatistic(period);
    if (period < GetOfflineDialogCooldown() || gains.empty() || !TryDisplayWelcomeBackDialog(gains, period))
        OnProcessOfflineComplete();
    return true;
}

ResourceAmounts IdleManager::AccelerateProductionByTime(int startTimestamp, int timePeriod, bool letBonusExpire,
                                                        bool applyTimeWarp, bool applyOfflinePenalty) {
    if (timePeriod < 1) {
        Log::Warning("Failed to process offline time period; timePeriod is negative or zero");
        return {};
    }
    Pass pass{applyTimeWarp, applyOfflinePenalty, {}, {}};
    if (letBonusExpire)
        for (const int duration : GetChunkDurations(startTimestamp, timePeriod))
            ProcessChunk(pass, duration);
    else
        ProcessChunk(pass, timePeriod);

    InvestmentManager& investments = InvestmentManager::instance();
    if (applyTimeWarp) {
        for (const auto& [resource, amount] : pass.resources)
            if (amount > 0)
                ResourceManager::instance().ModifyResourceAmount(resource, amount);
        for (const auto& [investment, goods] : pass.globalStorages)
            investments.ModifyInvestmentStorage(investment, goods);
        onAccelerateProductionByTimePeriod.Raise(timePeriod);
    }
    for (const auto& [investment, goods] : pass.globalStorages)
        ResourceManager::AccumulateResources(pass.resources, investments.GetInvestmentConfig(investment)->GetResource(),
                                             goods);
    return pass.resources;
}

// From the start to the first end of an ability, to the next, and to the end.
std::vector<int> IdleManager::GetChunkDurations(int startTimestamp, int timePeriod) const {
    std::vector<int> ends;
    for (const auto& [ability, endTime] : AbilityManager::instance().GetAbilitiesThatExpiredBetweenTimestamps(
             startTimestamp, startTimestamp + timePeriod))
        ends.push_back(endTime - startTimestamp);
    ends.push_back(timePeriod);
    std::ranges::sort(ends);
    std::vector<int> durations;
    int previous = 0;
    for (const int end : ends) {
        if (end > previous)
            durations.push_back(end - previous);
        previous = end;
    }
    return durations;
}

void IdleManager::ProcessChunk(Pass& pass, int duration) {
    if (const double time = pass.applyOfflinePenalty ? duration * GetOfflineTimeMultiplier() : duration; time > 0)
        MoveGoods(pass, time);
    // Passive generators are paid for all of the time.
    for (const std::string& resource : ResourceManager::instance().generatedResourceNames) {
        ResourceGeneratorBonusTrait* bonus = TraitUtil::GetResourceGeneratorBonusTrait(resource);
        if (!bonus)
            continue;
        const auto seconds = static_cast<float>(duration);
        const double amount =
            pass.apply ? bonus->AdvanceResourceGenerator(seconds) : bonus->CalculateResourceGeneratorBonus(seconds);
        if (amount <= 0)
            continue;
        ResourceManager::AccumulateResources(pass.resources, resource, amount);
        if (pass.apply)
            onResourceGeneratedCallbacks.Raise(resource, amount);
    }
}

// The generators fill their storages, the collector empties them in board order as far as it can carry, and the seller
// sells what it finds there.
void IdleManager::MoveGoods(Pass& pass, double duration) {
    InvestmentManager& investments = InvestmentManager::instance();
    InvestmentAmounts moved = CalculateInvestmentsAcceleratedStoragesPerSecond();
    for (auto& [name, rate] : moved)
        rate = FiniteAmount(rate * GetEffectiveDuration(name, duration));

    const InvestmentConfig* collector = investments.GetActiveCollectorConfig();
    double carried = collector ? moved.Get(collector->name) : 0;
    double collected = 0;
    for (const InvestmentConfig* generator : investments.GetActiveGeneratorConfigsByBoardPosition()) {
        const std::string& name = generator->name;
        if (investments.InvestmentUsesGlobalStorage(name)) {
            ResourceManager::AccumulateResources(pass.globalStorages, name, moved.Get(name));
            continue;
        }
        const double storage = FiniteAmount(investments.GetInvestmentStorage(name) + moved.Get(name));
        const double taken = std::min(storage, carried);
        carried -= taken;
        collected = FiniteAmount(collected + taken);
        if (!pass.apply)
            continue;
        if (investments.IsInvestmentActive(name))
            investments.OverrideInvestmentStorage(name, std::floor(storage - taken));
        if (taken > 0)
            investments.CountCollected(name, taken);
    }

    const InvestmentConfig* seller = investments.GetActiveSellerConfig();
    double sold = seller ? moved.Get(seller->name) : 0;
    if (collector) {
        const double storage = investments.GetInvestmentStorage(collector->name);
        const double available = FiniteAmount(storage + collected);
        sold = std::min(sold, available);
        if (pass.apply && investments.IsInvestmentActive(collector->name))
            investments.ModifyInvestmentStorage(collector->name, std::floor(available - sold) - storage);
    }
    if (seller && std::floor(sold) > 0)
        ResourceManager::AccumulateResources(pass.resources, seller->GetResource(), std::floor(sold));
}

// The part of the time for which the event pass automates the investment. The time ends now.
double IdleManager::GetEffectiveDuration(const std::string& name, double duration) const {
    const EventPassManager& eventPass = EventPassManager::instance();
    const double multiplier = GetOfflineTimeMultiplier();
    if (multiplier <= 0 || !eventPass.IsInvestmentAutomatedWithEventPass(name))
        return duration;
    const double automationEnd = double(eventPass.GetAutomationStartedTime(name)) + eventPass.GetAutomationDuration();
    const double start = TimeManager::instance().GetServerTime() - duration / multiplier;
    return std::clamp(multiplier * (automationEnd - start), 0.0, duration);
}

ResourceAmounts IdleManager::CalculateProductionPerSecond() {
    return AccelerateProductionByTime(TimeManager::instance().GetServerTime(), 1, true, false, true);
}

ResourceAmounts IdleManager::CalculateTimeWarpResourcesGained(int timeWarpDuration) {
    return timeWarpDuration > 0 ? AccelerateProductionByTime(0, timeWarpDuration, false, false, false)
                                : ResourceAmounts();
}

namespace {

Rewards ToRewards(const ResourceAmounts& gains) {
    Rewards rewards;
    for (const auto& [resource, amount] : gains)
        rewards.push_back(std::make_shared<ResourceReward>(resource, amount));
    return rewards;
}

}  // namespace

Rewards IdleManager::GetTimeWarpRewards(int timeWarpDuration) {
    return ToRewards(CalculateTimeWarpResourcesGained(timeWarpDuration));
}

Rewards IdleManager::ProcessTimeWarp(int timeWarpDuration, bool displayDialog) {
    if (timeWarpDuration < 1)
        return {};
    Rewards rewards = ToRewards(AccelerateProductionByTime(0, timeWarpDuration, false, true, false));
    if (displayDialog && !rewards.empty())
        DisplayTimeWarpRewards(timeWarpDuration, rewards);
    ModifyGameTimeStatistic(timeWarpDuration);
    return rewards;
}

}  // namespace wendlow
