/*
 * Keeps named counts in the player state and gives them out by scope, looking the StatisticModel
 * up in the state of the given game mode and storing no counts here. The typed readers go through
 * GetStatisticValue, which turns a scope name into a member pointer; additions go through Modify,
 * which raises statisticModifiedEvent. Day and month counts are cleared by two steps that compare
 * the clock with a date stored as a user timer. PreInitialize has to run before Initialize and the
 * first tick, since those steps need the configuration it loads.
 */
#include "progression/statistics/StatisticManager.h"

#include <fmt/format.h>

#include <cmath>

#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/statistics/StatisticName.h"
#include "progression/statistics/StatisticsConfig.h"

namespace wendlow {

WENDLOW_SINGLETON(StatisticManager)
WENDLOW_REGISTER(StatisticsConfig)

namespace {

// Maps a scope name to the field of StatisticModel that holds it, so reading and writing share one
// table. The match is exact: "day" finds nothing. Context has no field and gives null just as an
// unknown name does, so callers must tell the two apart.
double StatisticModel::*FindScope(std::string_view statType) {
    static constexpr std::pair<std::string_view, double StatisticModel::*> SCOPES[] = {
        {StatisticType::PRESTIGE, &StatisticModel::prestige},
        {StatisticType::CAREER, &StatisticModel::career},
        {StatisticType::DAY, &StatisticModel::day},
        {StatisticType::MONTH, &StatisticModel::month},
        {StatisticType::EVENT_START, &StatisticModel::eventStart},
        {StatisticType::EVENT_MAX, &StatisticModel::eventMax}};
    for (const auto& [name, scope] : SCOPES)
        if (name == statType)
            return scope;
    return nullptr;
}

// A date beyond the next one comes from a clock that has been set right since, and would hold up all days until then.
bool IsDue(std::string_view timerKey, int64_t next) {
    UserManager& users = UserManager::instance();
    const int64_t date = users.GetTimer(timerKey, GameMode::None);
    // With a next date of 5000 and a stored 9000, the timer is set back to 5000. The answer below
    // still uses the old 9000; the next call reads 5000.
    if (date > next)
        users.SetTimer(timerKey, next, GameMode::None);
    // Strictly later: a stored date of 1000 isn't due at 1000 but is at 1001.
    return Now() > date;
}

}  // namespace

// --- Life cycle ---

Routine StatisticManager::PreInitialize() {
    m_config = ConfigManager::instance().GetConfig<StatisticsConfig>("config");
    // A missing config is logged but doesn't stop startup; the reset steps test for null
    // themselves.
    if (!m_config)
        Log::Error("Unable to load statistics config.");
    return {};
}

Routine StatisticManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    // Runs without asking whether the game is ready, so a day or month that ended since the last
    // session is cleared during startup.
    ResetTimeBasedStatistics();
    co_await NextFrame();
}

void StatisticManager::OnTick(float deltaTime) {
    // Tested before the interval, so time that passes before the game is ready isn't counted
    // towards it.
    if (!initialized || !GameManager::IsReady())
        return;
    if (!m_updateInterval.Passes(deltaTime))
        return;
    ResetTimeBasedStatistics();
}

const StatisticsConfig* StatisticManager::GetConfig() const {
    if (!m_config)
        Log::Warning("Cannot get config; config is null.");
    return m_config;
}

// --- Reading ---

StatisticModels* StatisticManager::GetStatistics(GameMode gameMode) const {
    UserModel* user = UserManager::instance().GetUser(gameMode);
    return user ? &user->statistics : nullptr;
}

StatisticModel* StatisticManager::GetStatistic(std::string_view statName, bool createIfEmpty, GameMode gameMode) const {
    StatisticModels* statistics = GetStatistics(gameMode);
    if (!statistics)
        return nullptr;
    // Creating goes through operator[], which adds a statistic with zero counts; Find leaves the
    // map alone. Either way the pointer leads into the player state, so writing through it changes
    // the state without raising an event.
    return createIfEmpty ? &(*statistics)[statName] : statistics->Find(statName);
}

double StatisticManager::GetStatisticValue(std::string_view statType, std::string_view statName,
                                           std::string_view statContext, GameMode gameMode) const {
    const auto scope = FindScope(statType);
    // Null is valid for Context alone. The test comes before the lookup, so a wrong scope name is
    // logged even when the statistic doesn't exist.
    if (!scope && statType != StatisticType::CONTEXT) {
        Log::Error(fmt::format("Unsupported stat type {}, unable to retrieve stat {}", statType, statName));
        return 0;
    }
    const StatisticModel* statistic = GetStatistic(statName, false, gameMode);
    if (!statistic)
        return 0;
    return scope ? statistic->*scope : statistic->GetValueForContext(statContext);
}

double StatisticManager::GetStatisticPrestigeValue(std::string_view statName, GameMode gameMode) const {
    return GetStatisticValue(StatisticType::PRESTIGE, statName, {}, gameMode);
}

double StatisticManager::GetStatisticCareerValue(std::string_view statName, GameMode gameMode) const {
    return GetStatisticValue(StatisticType::CAREER, statName, {}, gameMode);
}

double StatisticManager::GetStatisticDayValue(std::string_view statName, GameMode gameMode) const {
    return GetStatisticValue(StatisticType::DAY, statName, {}, gameMode);
}

double StatisticManager::GetStatisticMonthValue(std::string_view statName, GameMode gameMode) const {
    return GetStatisticValue(StatisticType::MONTH, statName, {}, gameMode);
}

double StatisticManager::GetStatisticEventStartValue(std::string_view statName, GameMode gameMode) const {
    return GetStatisticValue(StatisticType::EVENT_START, statName, {}, gameMode);
}

double StatisticManager::GetStatisticContextValue(std::string_view statName, std::string_view statContext,
                                                  GameMode gameMode) const {
    return GetStatisticValue(StatisticType::CONTEXT, statName, statContext, gameMode);
}

OrderedMap<std::string, const StatisticModel*> StatisticManager::GetStatisticModelsWithPrefix(std::string_view prefix,
                                                                                              GameMode gameMode) const {
    OrderedMap<std::string, const StatisticModel*> found;
    // An empty prefix would match each name, since starts_with is true for it; it gives an empty
    // result instead.
    const StatisticModels* statistics = prefix.empty() ? nullptr : GetStatistics(gameMode);
    if (statistics)
        for (const auto& [name, statistic] : *statistics)
            if (name.starts_with(prefix))
                found.try_emplace(name, &statistic);
    return found;
}

// --- Writing ---

void StatisticManager::Modify(std::string_view statName, double delta, GameMode gameMode,
                              void (StatisticModel::*modify)(double)) {
    // Written as a negation so that NaN is refused too: NaN <= 0 is false and would let it through
    // into the sums.
    if (!(delta > 0)) {
        Log::Warning(fmt::format("delta for {} is <= 0, {}", statName, delta));
        return;
    }
    StatisticModel* statistic = GetStatistic(statName, true, gameMode);
    if (!statistic)
        return;
    (statistic->*modify)(delta);
    // Raised after the change, so a listener that reads the statistic finds the new value. A
    // refused delta or a missing player state returns earlier and raises nothing.
    statisticModifiedEvent.Raise(std::string(statName));
}

void StatisticManager::ModifyStatistic(std::string_view statName, double delta, GameMode gameMode) {
    Modify(statName, delta, gameMode, &StatisticModel::ModifyValue);
}

void StatisticManager::ModifyPrestigeStatistic(std::string_view statName, double delta, GameMode gameMode) {
    Modify(statName, delta, gameMode, &StatisticModel::ModifyPrestigeValue);
}

void StatisticManager::ModifyCareerStatistic(std::string_view statName, double delta, GameMode gameMode) {
    Modify(statName, delta, gameMode, &StatisticModel::ModifyCareerValue);
}

void StatisticManager::ModifyEventStartStatistic(std::string_view statName, double delta, GameMode gameMode) {
    Modify(statName, delta, gameMode, &StatisticModel::ModifyEventStartValue);
}

void StatisticManager::SetStatisticValue(std::string_view statType, std::string_view statName,
                                         std::string_view statContext, double value, GameMode gameMode) {
    const auto scope = FindScope(statType);
    if (!scope && statType != StatisticType::CONTEXT) {
        Log::Error(fmt::format("Unsupported stat type {}", statType));
        return;
    }
    StatisticModel* statistic = GetStatistic(statName, true, gameMode);
    if (!statistic)
        return;
    // Assigned as given: unlike Modify this takes zero and negative values, and it leaves the
    // other scopes alone.
    if (scope)
        statistic->*scope = value;
    else
        statistic->SetValueForContext(statContext, value);
}

void StatisticManager::AddContextToStatistic(std::string_view statName, std::string_view statContext,
                                             GameMode gameMode) {
    // Counting for a context starts at 0 here, whatever the career count is; adding one that
    // exists keeps its count.
    if (StatisticModel* statistic = GetStatistic(statName, true, gameMode))
        statistic->AddContext(statContext);
}

void StatisticManager::RemoveContextFromStatistic(std::string_view statName, std::string_view statContext,
                                                  GameMode gameMode) {
    if (StatisticModel* statistic = GetStatistic(statName, false, gameMode))
        statistic->RemoveContext(statContext);
}

void StatisticManager::RenameContextFromStatistic(std::string_view statName, std::string_view statContext,
                                                  std::string_view newStatContext, GameMode gameMode) {
    StatisticModel* statistic = GetStatistic(statName, true, gameMode);
    if (!statistic)
        return;
    statistic->RenameContext(statContext, newStatContext);
    Log::Info(fmt::format("rename context:{}:=>{}", statContext, newStatContext));
}

// --- Resets ---

void StatisticManager::ForEachStatistic(GameMode gameMode, void (StatisticModel::*reset)()) {
    // Entries stay in the map with the one scope at zero; contexts are left as they are.
    if (StatisticModels* statistics = GetStatistics(gameMode))
        for (auto& [name, statistic] : *statistics)
            (statistic.*reset)();
}

void StatisticManager::ResetDayStatistics(GameMode gameMode) {
    ForEachStatistic(gameMode, &StatisticModel::ResetDay);
}

void StatisticManager::ResetMonthStatistics(GameMode gameMode) {
    ForEachStatistic(gameMode, &StatisticModel::ResetMonth);
}

void StatisticManager::ResetPrestigeStatistics(GameMode gameMode) {
    ForEachStatistic(gameMode, &StatisticModel::ResetPrestige);
    prestigeStatisticsResetEvent.Raise();
}

void StatisticManager::ResetEventStartStatistics(GameMode gameMode) {
    ForEachStatistic(gameMode, &StatisticModel::ResetEvent);
}

void StatisticManager::TryResetDailyStatistics() {
    const StatisticsConfig* config = GetConfig();
    if (!config) {
        Log::Warning("Failed to reset daily statistics; statisticsConfig is not set");
        return;
    }
    // Worked out once and used twice: IsDue caps the stored date with it, and after a reset it
    // becomes the new date, so the scope isn't cleared again before then.
    const int64_t next = TimeHelper::GetDailyExpirationServerTime(config->dailyResetTimeInSeconds);
    if (!IsDue(DAILY_STATISTICS_RESET_TIMER_KEY, next))
        return;
    ResetDayStatistics();
    SetDailyResetTimer(next);
    dailyStatisticsResetEvent.Raise();
    // Comes after the counts and the timer have both changed, so this save doesn't pair cleared
    // counts with the old date. During Initialize the game may not be ready yet, and the change
    // then waits for a later save.
    if (GameManager::IsReady())
        SessionManager::instance().SaveUser();
}

void StatisticManager::TryResetMonthlyStatistics() {
    const StatisticsConfig* config = GetConfig();
    if (!config) {
        Log::Warning("Failed to reset monthly statistics; statisticsConfig is not set");
        return;
    }
    const int64_t next = TimeHelper::GetMonthlyExpirationServerTime(config->dailyResetTimeInSeconds);
    if (!IsDue(MONTHLY_STATISTICS_RESET_TIMER_KEY, next))
        return;
    ResetMonthStatistics();
    SetMonthlyResetTimer(next);
    monthlyStatisticsResetEvent.Raise();
    if (GameManager::IsReady())
        SessionManager::instance().SaveUser();
}

void StatisticManager::ResetTimeBasedStatistics() {
    TryResetDailyStatistics();
    TryResetMonthlyStatistics();
}

int64_t StatisticManager::GetDailyResetTimer() const {
    return UserManager::instance().GetTimer(DAILY_STATISTICS_RESET_TIMER_KEY, GameMode::None);
}

// Written under GameMode::None, the same mode IsDue reads; with a different one IsDue would go on
// seeing the old date.
void StatisticManager::SetDailyResetTimer(int64_t serverTime) {
    UserManager::instance().SetTimer(DAILY_STATISTICS_RESET_TIMER_KEY, serverTime, GameMode::None);
}

void StatisticManager::SetMonthlyResetTimer(int64_t serverTime) {
    UserManager::instance().SetTimer(MONTHLY_STATISTICS_RESET_TIMER_KEY, serverTime, GameMode::None);
}

}  // namespace wendlow
