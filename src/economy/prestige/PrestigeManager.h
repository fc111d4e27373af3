#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "economy/effects/IEffectApplicator.h"
#include "economy/prestige/PrestigeConfig.h"

namespace wendlow {

class PrestigeConfirmDialog;
class PrestigeModel;

// The prestige levels: which one is played, what it puts on the board and multiplies, and the way to the next.
class PrestigeManager : public BaseManager<PrestigeManager> {
public:
    using Rewards = std::vector<std::shared_ptr<IReward>>;

    static constexpr std::string_view SEASON_NAMES[] = {"Summer", "Fall", "Winter", "Spring"};

    static inline Event<> onPrestigeEvent;
    static inline Event<PrestigeConfirmDialog&> onDisplayPrestigeConfirmDialogEvent;

    const PrestigeConfig* config = nullptr;
    bool resetting = false;  // a prestige, a new cycle or a soft wall's end is under way
    const PrestigeLevelConfig* activeLevelConfig = nullptr;
    PrestigeInvestmentConfigs activeInvestments;  // of the current cycle
    EffectApplicators activeEffectApplicators;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);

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
    bool IsEndOfContentPrerequisite() const;
    std::string GetTrackedResourceName() const;
    std::string GetTrackedResourceShopCategoryName() const;
    bool CurrentLevelRequireDLC() const;

    // The active level
    bool IsInvestmentActive(std::string_view investmentName) const;
    const PrestigeInvestmentConfigs& GetActiveInvestmentConfigs() const;
    const PrestigeInvestmentConfig* GetActiveInvestmentConfig(std::string_view investmentName) const;
    const PrestigeInvestmentAutomationConfig* GetActiveInvestmentAutomationConfig(
        std::string_view investmentName) const;
    int GetActiveLevelWorkerCap() const;
    bool IsMaxWorkerLevel(int level) const;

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
    bool GetReadyForPrestige() const;
    bool CanPrestige() const;

    // Seasons, counted from 1
    int GetLevelSeason(int prestigeLevel) const;
    int GetCurrentSeason() const;
    std::string_view GetCurrentSeasonName() const;

    // Soft wall: the current end of the content
    bool IsSoftWallActive() const;
    void SetSoftWallActive(bool active);
};

}  // namespace wendlow
