#include "economy/idle/IdleManager.h"

#include <fmt/format.h>

#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "economy/GameModeConfig.h"
#include "economy/idle/IdleConfig.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceCost.h"
#include "economy/traits/ResourceGeneratorTraits.h"
#include "economy/traits/TraitUtil.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "progression/statistics/StatisticManager.h"
#include "tutorial/TutorialManager.h"

namespace wendlow {

WENDLOW_REGISTER(IdleConfig)

namespace {

constexpr std::string_view LAST_IDLE = "lastIdle";

double RealTime() {
    return Clock::Current().GetRealTime();
}

}  // namespace

Routine IdleManager::PreInitialize() {
    config = GetGameModeConfig<IdleConfig>();
    co_await NextFrame();
}

Routine IdleManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    processOfflineNextUpdate = true;
    lastIdleProcessTime = RealTime();
    co_await NextFrame();
}

Routine IdleManager::Reset(bool initialize) {
    CancelDisplayInterstitialDialog();
    paused = false;
    processOfflineNextUpdate = false;
    return ContinueReset(initialize);
}

void IdleManager::OnTick(float) {
    if (!initialized || paused || !GameManager::IsReady())
        return;
    if (processOfflineNextUpdate)
        ProcessReturn();
    else
        ProcessIdle();
}

void IdleManager::ProcessReturn() {
    const int now = TimeManager::instance().GetServerTime();
    if (now <= 0) {
        // The absence can't be measured yet.
        m_playedBeforeReturn += RealTime() - lastIdleProcessTime;
        ProcessIdle();
        return;
    }
    processOfflineNextUpdate = false;
    if (!TutorialManager::instance().IsIntroductionFTUEFinished()) {
        SetLastIdleTime(now);
        lastIdleProcessTime = RealTime();
    } else if (TryProcessOffline()) {
        SessionManager::instance().SaveUserImmediately(nullptr, false);
        lastIdleProcessTime = RealTime();
    }
    m_playedBeforeReturn = 0;
}

void IdleManager::Pause() {
    paused = true;
    CancelDisplayInterstitialDialog();
}

void IdleManager::Unpause() {
    paused = false;
    processOfflineNextUpdate = true;
}

void IdleManager::TimeTravel(int timeTravelPeriod) {
    TimeManager::instance().TimeTravel(timeTravelPeriod);
}

int IdleManager::GetLastIdleTime(int defaultValue) const {
    return UserManager::instance().GetTimer(LAST_IDLE, GameMode::None, defaultValue);
}

void IdleManager::SetLastIdleTime(int value) {
    UserManager::instance().SetTimer(LAST_IDLE, value, GameMode::None);
}

void IdleManager::ModifyGameTimeStatistic(int seconds) {
    if (seconds > 0)
        StatisticManager::instance().ModifyStatistic("GameTime", seconds);
}

void IdleManager::ProcessIdle() {
    const double duration = RealTime() - lastIdleProcessTime;
    ProcessInvestmentsIdle(duration);
    ProcessOfflineResourcesEarned(static_cast<float>(duration), true);
    lastIdleProcessTime = RealTime();

    const int now = TimeManager::instance().GetServerTime();
    const int last = GetLastIdleTime(0);
    if (now < 1 || processOfflineNextUpdate || now == last)
        return;
    if (last > 0)
        ModifyGameTimeStatistic(now - last);
    SetLastIdleTime(now);
}

void IdleManager::ProcessInvestmentsIdle(double duration) {
    if (duration <= 0)
        return;
    InvestmentManager& investments = InvestmentManager::instance();
    for (const std::string& name : investments.enabledInvestmentNames)
        if (investments.GetInvestmentGeneratorState(name) == InvestmentGeneratorState::Generating)
            investments.ModifyInvestmentProgress(name, duration);
}

ResourceAmounts IdleManager::ProcessOfflineResourcesEarned(float processDuration, bool isIdle) {
    ResourceAmounts earned;
    if (processDuration <= 0)
        return earned;
    for (const std::string& resource : ResourceManager::instance().generatedResourceNames) {
        ResourceGeneratorBonusTrait* bonus = TraitUtil::GetResourceGeneratorBonusTrait(resource);
        const double amount = bonus ? bonus->ApplyResourceGeneratorBonus(processDuration, isIdle) : 0;
        if (amount <= 0)
            continue;
        earned[resource] = amount;
        onResourceGeneratedCallbacks.Raise(resource, amount);
    }
    return earned;
}

float IdleManager::GetInvestmentDroneMoveTimeMultiplier(InvestmentType investmentType) const {
    switch (investmentType) {
        case InvestmentType::Generator:
        case InvestmentType::Seller:
            return 1;
        case InvestmentType::Collector:
            return 2;
        default:
            Log::Warning(
                fmt::format("Cannot get drone move time multiplier; {} is not supported", EnumName(investmentType)));
            return 0;
    }
}

double IdleManager::CalculateInvestmentStoragePerSecond(std::string_view investmentName) const {
    const InvestmentConfig* investment = InvestmentManager::instance().GetInvestmentConfig(investmentName);
    return investment ? CalculateInvestmentStoragePerSecond(
                            investmentName, 1, GetInvestmentDroneMoveTimeMultiplier(investment->type), true)
                      : 0;
}

double IdleManager::CalculateInvestmentStoragePerSecond(std::string_view name, int segmentsTraveled,
                                                        float moveSpeedMultiplier, bool calculateAsAutomated) const {
    const InvestmentManager& investments = InvestmentManager::instance();
    if (!investments.IsInvestmentUnlocked(name) || !(calculateAsAutomated || investments.IsAutomationUnlocked(name)))
        return 0;
    const double moveTime = double(investments.GetDroneMoveTime(name)) * segmentsTraveled * moveSpeedMultiplier;
    const double cycleTime = investments.GetInvestmentProductionTime(name) + moveTime;
    const int drones = investments.GetInvestmentDroneCount(name);
    return drones < 1 || cycleTime <= 0 ? 0 : investments.GetInvestmentCurrentCapacity(name) / cycleTime * drones;
}

InvestmentAmounts IdleManager::CalculateGeneratorStorageRate() const {
    InvestmentAmounts rates;
    for (const InvestmentConfig* generator : InvestmentManager::instance().GetActiveGeneratorConfigsByBoardPosition())
        rates[generator->name] = CalculateInvestmentStoragePerSecond(generator->name, 1, 1, false);
    return rates;
}

double IdleManager::CalculateCollectorStorageRate() const {
    const InvestmentManager& investments = InvestmentManager::instance();
    const InvestmentConfig* collector = investments.GetActiveCollectorConfig();
    if (!collector)
        return 0;
    const float multiplier = GetInvestmentDroneMoveTimeMultiplier(InvestmentType::Collector);
    double rate = 0;
    int segments = 1;  // since the last stop
    for (const InvestmentConfig* generator : investments.GetActiveGeneratorConfigsByBoardPosition()) {
        // Passed by: it has nothing and makes nothing.
        if (!investments.IsAutomationUnlocked(generator->name) &&
            investments.GetInvestmentStorage(generator->name) <= 0) {
            ++segments;
            continue;
        }
        rate += CalculateInvestmentStoragePerSecond(collector->name, segments, multiplier, false);
        segments = 1;
    }
    return rate;
}

double IdleManager::CalculateSellerStorageRate() const {
    const InvestmentConfig* seller = InvestmentManager::instance().GetActiveSellerConfig();
    return seller ? CalculateInvestmentStoragePerSecond(seller->name, 1, 1, false) : 0;
}

InvestmentAmounts IdleManager::CalculateInvestmentsAcceleratedStoragesPerSecond() const {
    const InvestmentManager& investments = InvestmentManager::instance();
    InvestmentAmounts rates = CalculateGeneratorStorageRate();
    if (const InvestmentConfig* collector = investments.GetActiveCollectorConfig())
        rates[collector->name] = CalculateCollectorStorageRate();
    if (const InvestmentConfig* seller = investments.GetActiveSellerConfig())
        rates[seller->name] = CalculateSellerStorageRate();
    return rates;
}

int IdleManager::GetOfflineDialogCooldown() const {
    return config ? config->offlineDialogCooldown : 0;
}

double IdleManager::GetOfflineTimeMultiplier() const {
    return config ? std::max(config->offlineTimeMultiplier, 0.0f) : 1;
}

int IdleManager::GetOfflineTimeCap() const {
    return config ? config->offlineTimeCap : std::numeric_limits<int>::max();
}

std::shared_ptr<ICost> IdleManager::GetCostForTripleOfflineProductions() const {
    return config ? config->tripleProductionResourceCost : nullptr;
}

}  // namespace wendlow
