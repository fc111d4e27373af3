/*
 * Offers reading, adding, setting and resetting of named statistics, plus recorders that turn
 * results such as a leaderboard position into such statistics. The counts live in the player
 * state, so the class itself adds just the configuration pointer and the interval timer. Other
 * code can follow changes through the static events. The GameMode argument picks the player state
 * a call works on.
 */
#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "progression/statistics/StatisticModel.h"

namespace wendlow {

class CraftingRecipeConfig;
class GachaBoxConfig;
class StatisticsConfig;

// Counts what the player does, by name and in several scopes at once; see StatisticName and StatisticType. Counts only
// grow: a change of 0 or less is refused. Without a player state readers give 0 and writers do nothing.
class StatisticManager : public BaseManager<StatisticManager> {
public:
    // Names the timer in the player state that holds the next daily reset date; under a changed
    // key the stored date would no longer be found.
    static constexpr std::string_view DAILY_STATISTICS_RESET_TIMER_KEY = "DailyStatisticsResetTimer";
    static constexpr std::string_view MONTHLY_STATISTICS_RESET_TIMER_KEY = "MonthlyStatisticsResetTimer";
    static constexpr float UPDATE_INTERVAL = 1;

    // Carries the statistic's name. Raised by the Modify methods and on a better leaderboard
    // position, but not by SetStatisticValue, the context methods or the resets.
    static inline Event<const std::string&> statisticModifiedEvent;
    // Raised after the day counts are cleared and the new date is set, but before the save.
    static inline Event<> dailyStatisticsResetEvent;
    static inline Event<> monthlyStatisticsResetEvent;
    // Raised even without a player state, when there was nothing to reset.
    static inline Event<> prestigeStatisticsResetEvent;

    Routine PreInitialize();
    Routine Initialize();
    void OnTick(float deltaTime) override;

    StatisticModels* GetStatistics(GameMode gameMode = GameMode::None) const;
    // Null when it isn't there, unless it may be created.
    StatisticModel* GetStatistic(std::string_view statName, bool createIfEmpty,
                                 GameMode gameMode = GameMode::None) const;
    // `statContext` matters for the Context scope alone. An unknown scope name is logged and gives
    // 0, the same as a statistic that doesn't exist.
    double GetStatisticValue(std::string_view statType, std::string_view statName, std::string_view statContext = {},
                             GameMode gameMode = GameMode::None) const;
    double GetStatisticPrestigeValue(std::string_view statName, GameMode gameMode = GameMode::None) const;
    double GetStatisticCareerValue(std::string_view statName, GameMode gameMode = GameMode::None) const;
    double GetStatisticDayValue(std::string_view statName, GameMode gameMode = GameMode::None) const;
    double GetStatisticMonthValue(std::string_view statName, GameMode gameMode = GameMode::None) const;
    double GetStatisticEventStartValue(std::string_view statName, GameMode gameMode = GameMode::None) const;
    double GetStatisticContextValue(std::string_view statName, std::string_view statContext,
                                    GameMode gameMode = GameMode::None) const;
    // An empty prefix gives an empty map, not the whole. The pointers lead into the player state
    // and hold only as long as its entries do.
    OrderedMap<std::string, const StatisticModel*> GetStatisticModelsWithPrefix(
        std::string_view prefix, GameMode gameMode = GameMode::None) const;

    // Adds to the prestige, career, day, month and event scopes and to each context the statistic
    // has; the three below change a part of these.
    void ModifyStatistic(std::string_view statName, double delta, GameMode gameMode = GameMode::None);
    void ModifyPrestigeStatistic(std::string_view statName, double delta, GameMode gameMode = GameMode::None);
    void ModifyCareerStatistic(std::string_view statName, double delta, GameMode gameMode = GameMode::None);
    void ModifyEventStartStatistic(std::string_view statName, double delta, GameMode gameMode = GameMode::None);
    // Raises no event.
    void SetStatisticValue(std::string_view statType, std::string_view statName, std::string_view statContext,
                           double value, GameMode gameMode = GameMode::None);
    void AddContextToStatistic(std::string_view statName, std::string_view statContext,
                               GameMode gameMode = GameMode::None);
    void RemoveContextFromStatistic(std::string_view statName, std::string_view statContext,
                                    GameMode gameMode = GameMode::None);
    void RenameContextFromStatistic(std::string_view statName, std::string_view statContext,
                                    std::string_view newStatContext, GameMode gameMode = GameMode::None);

    // Clears at once, without looking at the timer or moving it; TryResetDailyStatistics does
    // both.
    void ResetDayStatistics(GameMode gameMode = GameMode::None);
    void ResetMonthStatistics(GameMode gameMode = GameMode::None);
    void ResetPrestigeStatistics(GameMode gameMode = GameMode::None);
    void ResetEventStartStatistics(GameMode gameMode = GameMode::None);

    // Reset the scope when its time has come.
    void TryResetDailyStatistics();
    void TryResetMonthlyStatistics();
    void ResetTimeBasedStatistics();
    int64_t GetDailyResetTimer() const;
    void SetDailyResetTimer(int64_t serverTime);
    void SetMonthlyResetTimer(int64_t serverTime);
    const StatisticsConfig* GetConfig() const;

    // Results of other features. They count in the main game's state.
    void UpdatePlayerTierStatistics(int achievedTier);
    void UpdatePlayerLeaderboardStatistics(std::string_view leaderboardName, int position);
    void UpdateFirstTimeEventEnterStatistics(std::string_view scheduleName);
    void UpdateEventPassPurchaseStatistics();
    void UpdateGachaBoxStatistics(const GachaBoxConfig* gachaBoxConfig);
    void UpdateDistrictCompletedStatistics();
    void UpdateCraftingStatistics(const CraftingRecipeConfig* recipeConfig, int delta);

private:
    void Modify(std::string_view statName, double delta, GameMode gameMode, void (StatisticModel::*modify)(double));
    void ForEachStatistic(GameMode gameMode, void (StatisticModel::*reset)());
    void UpdateBestPosition(std::string_view statName, int position);
    // `value` is a total that has been reached, not an amount to add.
    void RaiseEventStatistic(std::string_view prefix, double value);

    // Not freed here. Null until PreInitialize has run, and still null if the config wasn't found.
    const StatisticsConfig* m_config = nullptr;
    IntervalTimer m_updateInterval{UPDATE_INTERVAL, true};  // full, so that the first tick tests at once
};

}  // namespace wendlow
