#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IPrerequisite;
class IReward;
struct Sprite;

// What automating an investment asks.
class PrestigeInvestmentAutomationConfig : public Object {
public:
    double unlockCost = 0;                      // Points
    OrderedMap<std::string, int> workerLevels;  // least level by worker

    bool AreWorkerAutomationRequirementMet() const;
    bool CanAutomate() const;
    int GetWorkerLevel(std::string_view workerName) const { return workerLevels.Get(workerName); }
    bool HasAssignedWorker(std::string_view workerName) const { return workerLevels.contains(workerName); }
    std::vector<std::string> GetAllAutomationWorkers() const;

    WENDLOW_DESCRIBE(PrestigeInvestmentAutomationConfig, (), (unlockCost, workerLevels))
};

// An investment of a level, by name.
class PrestigeInvestmentConfig : public Object {
public:
    std::string name;
    std::shared_ptr<PrestigeInvestmentAutomationConfig> automation;

    std::vector<std::string> GetAllAutomationWorkers() const;

    WENDLOW_DESCRIBE(PrestigeInvestmentConfig, (), (name, automation))
};

// A decorative place that shows what the next level brings.
class PrestigePreviewInvestmentConfig : public PrestigeInvestmentConfig {
public:
    std::string previewInvestmentName;
    std::string previewTimeWarpShopItemName;

    WENDLOW_DESCRIBE(PrestigePreviewInvestmentConfig, (PrestigeInvestmentConfig),
                     (previewInvestmentName, previewTimeWarpShopItemName))
};

class PrestigeCycleConfig : public Object {
public:
    std::vector<std::string> activeInvestments;  // in board order
    int cyclePeriod = 0;                         // seconds
    std::string icon;
    std::string boardTemplateName;  // empty: the level's

    const Sprite* GetIcon() const;

    WENDLOW_DESCRIBE(PrestigeCycleConfig, (), (activeInvestments, cyclePeriod, icon, boardTemplateName))
};

// A stretch of the world map.
class MapConfig : public Object {
public:
    std::string name;
    int prestigeLevels = 4;
    std::vector<std::shared_ptr<IReward>> rewards;

    WENDLOW_DESCRIBE(MapConfig, (), (name, prestigeLevels, rewards))
};

using PrestigeInvestmentConfigs = std::vector<std::shared_ptr<PrestigeInvestmentConfig>>;

// One prestige level: a board of its own.
class PrestigeLevelConfig : public Object {
public:
    std::string name;
    int prestige = 0;
    double targetPointsOverride = std::numeric_limits<double>::lowest();
    int maxWorkerLevel = 0;
    std::string boardTemplateName;
    float productionBonus = 0;               // the village's own; 0: nothing is multiplied
    float districtProductionMultiplier = 1;  // that of the villages around, too
    PrestigeInvestmentConfigs investments;   // in board order
    std::shared_ptr<MapConfig> world;
    int targetQuestCompletions = 0;
    std::vector<int> questDifficultyProgression;
    bool autoUnlockSeller = false;
    std::string musicName;
    std::string plaque;
    std::vector<PrestigeCycleConfig> prestigeCycleConfigs;
    bool isSoftWall = false;
    std::string leaderboardName;

    // What the village and its district multiply together.
    float GetProductionMultiplier(float earnedBonus = 0) const;
    const PrestigeInvestmentConfig* GetInvestmentConfigByName(std::string_view investmentName) const;
    const OrderedMap<std::string, std::shared_ptr<PrestigeInvestmentConfig>>& GetInvestmentConfigsByName() const;
    // Without cycles always the whole list.
    const PrestigeInvestmentConfigs& GetInvestmentConfigsByCycle(int cycle) const;
    bool IsInvestmentActive(std::string_view investmentName, int cycle) const;
    bool HasCycles() const { return !prestigeCycleConfigs.empty(); }
    const PrestigeCycleConfig* GetCycleConfig(int cycle) const;
    int GetNextCycle(int cycle) const;
    int GetAutomationWorkerLevel(std::string_view workerName) const;
    std::vector<std::string> GetAllAutomationWorkers() const;
    const Sprite* GetPlaqueSprite() const;

    WENDLOW_DESCRIBE(PrestigeLevelConfig, (),
                     (name, prestige, targetPointsOverride, maxWorkerLevel, boardTemplateName, productionBonus,
                      districtProductionMultiplier, investments, world, targetQuestCompletions,
                      questDifficultyProgression, autoUnlockSeller, musicName, plaque, prestigeCycleConfigs, isSoftWall,
                      leaderboardName))

private:
    mutable std::optional<OrderedMap<std::string, std::shared_ptr<PrestigeInvestmentConfig>>> m_investmentsByName;
    mutable std::optional<std::vector<PrestigeInvestmentConfigs>> m_investmentsByCycle;
};

class PrestigeConfig : public Object {
public:
    static constexpr std::string_view LEVEL_CONFIGS_FILEPATH = "config/prestige";

    std::vector<std::shared_ptr<IPrerequisite>> prereqs;
    std::string resourceTarget;
    std::string resourceTargetShopCategory;
    std::vector<std::string> resourcesToReset;
    std::string prestigeLevelConfigsFilename;
    int maxSeasons = 4;
    int maxActiveQuests = 3;
    std::vector<MapConfig> mapConfigs;
    std::vector<std::shared_ptr<IPrerequisite>> mapPrereqs;

    // Level N is entry N - 1.
    const std::vector<PrestigeLevelConfig>& GetPrestigeLevelConfigs() const;

    WENDLOW_DESCRIBE(PrestigeConfig, (),
                     (prereqs, resourceTarget, resourceTargetShopCategory, resourcesToReset,
                      prestigeLevelConfigsFilename, maxSeasons, maxActiveQuests, mapConfigs, mapPrereqs))
};

}  // namespace wendlow
