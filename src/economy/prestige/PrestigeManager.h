#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "economy/effects/IEffectApplicator.h"
#include "economy/prestige/PrestigeConfig.h"

namespace wendlow {

class PrestigeConfirmDialog;
class PrestigeModel;
struct SoftWallCompleteDialogOptions;

// The prestige levels: which one is played, what it puts on the board and multiplies, and the way to the next.
class PrestigeManager : public BaseManager<PrestigeManager> {
public:
    using Rewards = std::vector<std::shared_ptr<IReward>>;

    static constexpr std::string_view SEASON_NAMES[] = {"Summer", "Fall", "Winter", "Spring"};

    static constexpr int DLC_DEFAULT_LEVEL_THRESHOLD = 6;
    static constexpr float UPDATE_INTERVAL = 1;
    static constexpr std::string_view PRESTIGE_CYCLE_START_TIMESTAMP = "PrestigeCycleStartTimestamp_";
    static constexpr int GET_SOFT_WALL_LEADERBOARD_TIMEOUT = 30;  // seconds

    // The level and the economy have changed; the game restarts soon.
    static inline Event<> onPrestigeEvent;
    static inline Event<const Rewards&> onQuestRewardsGrantedEvent;
    static inline Event<PrestigeConfirmDialog&> onDisplayPrestigeConfirmDialogEvent;

    const PrestigeConfig* config = nullptr;
    bool resetting = false;  // a prestige, a new cycle or a soft wall's end is under way
    const PrestigeLevelConfig* activeLevelConfig = nullptr;
    PrestigeInvestmentConfigs activeInvestments;  // on the board
    EffectApplicators activeEffectApplicators;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnCreated() override;
    void OnTick(float deltaTime) override;

    // Ends the level: pays its rewards, begins the level that many further on with a fresh economy, saves, and restarts
    // the game. 0 begins the same level again. Refused while a reset is under way.
    void Prestige(int levelDelta, bool showRewards);
    // Before another state of the player is loaded, to which the reset under way doesn't belong.
    void AbandonReset();
    void OnDisplayPrestigeConfirmDialog(PrestigeConfirmDialog& dialog) {
        onDisplayPrestigeConfirmDialogEvent.Raise(dialog);
    }

    // Levels
    bool IsEnabled() const;
    // Null while the feature is off.
    PrestigeModel* GetPrestigeModel(GameMode gameMode = GameMode::None) const;
    int GetTotalPrestigeLevel(GameMode gameMode = GameMode::None) const;
    int GetPrestigeCycle() const;
    const PrestigeLevelConfig* GetLevelConfig(int prestigeLevel) const;
    const std::vector<PrestigeLevelConfig>& GetPrestigeLevelConfigs() const;
    int GetMaxLevels() const { return static_cast<int>(GetPrestigeLevelConfigs().size()); }
    bool IsLastLevel() const;
    std::string GetTrackedResourceName() const;
    std::string GetTrackedResourceShopCategoryName() const;
    bool CurrentLevelRequireDLC() const;

    // The active level
    bool IsInvestmentActive(std::string_view investmentName) const;
    const PrestigeInvestmentConfigs& GetActiveInvestmentConfigs() const { return activeInvestments; }
    const PrestigeInvestmentConfig* GetActiveInvestmentConfig(std::string_view investmentName) const;
    const PrestigeInvestmentAutomationConfig* GetActiveInvestmentAutomationConfig(
        std::string_view investmentName) const;
    int GetActiveLevelWorkerCap() const;

    // Any level
    const PrestigeInvestmentConfigs& GetPrestigeInvestmentConfigs(int prestigeLevel) const;
    const PrestigeInvestmentAutomationConfig* GetAutomationConfig(int prestigeLevel,
                                                                  std::string_view investmentName) const;
    const OrderedMap<std::string, int>& GetWorkerAutomationRequirements(int prestigeLevel,
                                                                        std::string_view investmentName) const;
    int GetWorkerAutomationLevelRequirement(int prestigeLevel, std::string_view investmentName,
                                            std::string_view workerName) const;
    std::vector<std::string> GetAutomationWorkers(int prestigeLevel, std::string_view investmentName) const;
    std::vector<std::string> GetAutomationWorkersInPrestigeLevel(int prestigeLevel) const;

    // Production bonus
    float GetProductionBonus() const;
    float GetNextProductionBonus() const;
    void UpdateProductionBonus(float delta);
    float GetTotalProductionMultiplier() const;
    void ApplyActiveEffects();
    void RemoveActiveEffects();

    // Quests toward the next level
    int GetQuestsCompleted() const;
    int GetQuestsAchieved() const;
    std::vector<std::string> GetCurrentlyDisplayedQuests() const;
    int GetActivePrestigeLevelQuestCompletionTarget() const;
    int GetPrestigeMilestoneProgress() const;  // -1 while the feature is off
    void UpdatePrestigeMilestoneProgress(int delta);
    int GetEventQuestsCompleted() const;
    bool GetReadyForPrestige() const;
    bool CanPrestige() const;
    // Right after the claim of a quest: counts it, pays its milestone reward and shows that. Gives what was paid.
    Rewards GrantQuestCompletedRewards(std::string_view trophyName);
    Rewards GrantPrestigeMilestoneRewards(std::string_view trophyName, std::shared_ptr<IReward>& unappliedReward);
    std::shared_ptr<IReward> GetPrestigeMilestoneReward(std::string_view trophyName) const;
    void SkipNextQuestRewardsDisplay() { m_skipQuestRewardsDisplay = true; }
    void RemoveQuests(bool deactivateSoftWall);

    // Seasons, counted from 1
    int GetLevelSeason(int prestigeLevel) const;
    int GetCurrentSeason() const;
    std::string_view GetCurrentSeasonName() const;
    // What the season adds to a picture's name: "_Winter". Nothing in summer.
    std::string GetSeasonSuffix() const;

    // Cycles: a level that has some plays them in turn, each for its time and with investments of its own
    void RefreshCycle();
    bool ActiveLevelHasCycles() const;
    const PrestigeCycleConfig* GetCurrentCycleConfig() const;
    int GetCyclePeriod(int cycle) const;
    int64_t GetCycleStartTimestamp(int cycle) const;  // server time; 0: not started
    void SetCycleStartTimestamp(int cycle, int64_t time);
    void ResetCycles();
    // Below 0 once the cycle is over; 0 during a reset.
    int64_t GetCurrentCycleTimeRemaining() const;
    // The next one only waits for the player to look at the village. It takes away what was earned in this one.
    bool IsCycleOver() const { return ActiveLevelHasCycles() && GetCurrentCycleTimeRemaining() < 0; }
    int UpdatePrestigeCycle();
    void StartNextCycle();
    std::string GetActiveConfigBoardName() const;

    // Soft wall: the current end of the content
    bool IsSoftWallActive() const;
    void SetSoftWallActive(bool active);
    // The content goes on: pays what the player has reached on the wall's leaderboard, and begins the level again.
    void DeactivateSoftWall();

    // For the debug tools: the level as if its automation had been earned.
    void AutomatePrestigeLevel(int prestigeLevel);
    void AutomateInvestment(const PrestigeInvestmentConfig& investment, int prestigeLevel, bool unlockAutomation);

private:
    // Set while the soft wall's rewards are paid, but the level hasn't begun again yet.
    static constexpr std::string_view SOFT_WALL_PAID_FLAG = "SoftWallPaid";

    void KeepBegunInvestments();
    void KeepInvestment(std::string_view name);
    const PrestigeInvestmentConfig* FindActive(std::string_view investmentName) const;
    void FollowConfiguration();  // only while it is whole
    // Removes what remains of the quests of other levels.
    void PruneQuestTrophyModels();
    bool BeginReset();
    Routine PrestigeInternal(int levelDelta, bool showRewards, bool deactivateSoftWall);
    Routine PrePrestigeInternal();
    Routine PostPrestigeInternal();
    Rewards GrantOnPrestigeRewards(int completedLevel) const;
    void ChangeLevel(int levelDelta);
    void ResetEconomy(bool deactivateSoftWall);
    Routine ShowPrestigeRewards(Rewards rewards);
    // Saves what a reset has made of the player, and restarts the game with it.
    Routine SaveAndRestart();
    void OnSaveUserSuccess();
    void OnSaveUserFailure(int attempt);
    void SaveResetUser(int attempt);
    bool NeedsContentUpdate() const;
    Routine NextCycleInternal();
    Routine DeactivateSoftWallInternal();
    bool IsLeavingSoftWall() const;
    Routine RefreshLeaderboardPosition(bool& isKnown);
    SoftWallCompleteDialogOptions PaySoftWall(bool hasTierRewards);
    void DisplayTransitionDialog();

    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
    RoutineHandle m_reset;
    bool m_skipQuestRewardsDisplay = false;
};

}  // namespace wendlow
