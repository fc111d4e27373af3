#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/managers/BaseManager.h"
#include "economy/investments/InvestmentType.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class IReward;
class InvestmentConfig;
class InvestmentCostTrait;
class InvestmentModel;
class InvestmentScenery;
class InvestmentTemplateConfig;
class InvestmentTypeConfig;
class InvestmentsConfig;
class PrestigeInvestmentAutomationConfig;
class PrestigePreviewInvestmentConfig;

// All investments of the game mode: which stand on the board, what the player has of them, what they make, and what the
// player can do with them. A name that isn't known reads as 0, false or null.
class InvestmentManager : public BaseManager<InvestmentManager> {
public:
    using Rewards = std::vector<std::shared_ptr<IReward>>;

    static constexpr int BUY_MAX = -1;
    static constexpr std::string_view BUY_AMOUNT_INDEX_COUNTER = "InvestmentBuyAmountIndex";
    static constexpr std::string_view INVESTMENT_UNLOCKS_KEY_PREFIX = "InvestmentUnlocks_";
    static constexpr int BOOSTER_MULTIPLIER = 2;

    static inline Event<int> buyAmountChangedEvent;
    // Name, rewards of the milestones passed, ranked up, unlocked.
    static inline Event<const std::string&, const Rewards&, bool, bool> investmentPurchasedEvent;
    static inline Event<const std::string&, double> investmentStorageModifiedEvent;
    static inline Event<const std::string&> investmentAutomationUnlockedEvent;
    static inline Event<const std::string&> investmentAutomationLockedEvent;
    static inline Event<const std::string&> investmentStateModifiedEvent;
    static inline Event<const std::string&> onInvestmentAccelerateProductionByTimePeriod;

    InvestmentsConfig* config = nullptr;
    // Those on the board, in the order of the prestige level.
    std::vector<std::string> enabledInvestmentNames;
    std::vector<InvestmentConfig*> enabledInvestmentConfigs;
    OrderedMap<std::string, InvestmentConfig*> investmentConfigsByName;
    std::map<InvestmentType, std::vector<InvestmentConfig*>> investmentConfigsByType;
    int buyIndex = 0;
    int buyAmount = 1;

    void OnCreated() override;
    Routine PreInitialize();
    Routine Initialize();

    // Configuration and board
    InvestmentConfig* GetInvestmentConfig(std::string_view name) const;
    const InvestmentTypeConfig* GetInvestmentTypeConfig(InvestmentType type) const;
    const InvestmentTemplateConfig* LoadInvestmentTemplateConfig(std::string_view templateName);
    void AddInvestmentConfigs(std::vector<InvestmentConfig>& configs);
    const std::vector<InvestmentConfig*>& GetInvestmentsByType(InvestmentType type) const;
    std::vector<InvestmentConfig*> GetActiveInvestmentConfigsOfTypeByBoardPosition(InvestmentType type) const;
    std::vector<InvestmentConfig*> GetActiveGeneratorConfigsByBoardPosition() const;
    InvestmentConfig* GetFirstActiveInvestmentOfType(InvestmentType type) const;
    InvestmentConfig* GetActiveCollectorConfig() const;
    InvestmentConfig* GetActiveSellerConfig() const;
    // 0 the seller, 1 the collector, 2 and up the generators; -1 for all else.
    int GetBoardPositionForInvestment(std::string_view name) const;
    const PrestigePreviewInvestmentConfig* GetActivePrestigePreviewInvestmentConfig(std::string_view name) const;
    int GetMaxInvestmentLevel(std::string_view name) const;
    std::string GetLocalizedName(std::string_view name) const;
    // The building that shows the investment.
    void SetInvestmentSceneryByConfig(const InvestmentConfig* investmentConfig, Component* scenery);
    template <class T = InvestmentScenery>
    T* GetSceneryByConfig(const InvestmentConfig* investmentConfig) const {
        return dynamic_cast<T*>(FindScenery(investmentConfig));
    }

    // What the player has
    OrderedMap<std::string, InvestmentModel>* GetInvestments() const;
    InvestmentModel* GetInvestment(std::string_view name, bool createIfEmpty = false) const;
    int GetInvestmentLevel(std::string_view name) const;
    void SetInvestmentLevel(std::string_view name, int level);
    int ModifyInvestmentLevel(std::string_view name, int delta);
    bool IsInvestmentUnlocked(std::string_view name) const;
    bool IsInvestmentActive(std::string_view name) const;
    std::vector<std::string> GetActiveInvestmentNames() const;
    int GetActiveInvestmentsCount() const;
    double GetInvestmentProgress(std::string_view name) const;
    void SetInvestmentProgress(std::string_view name, double value);
    double ModifyInvestmentProgress(std::string_view name, double delta);
    void ResetInvestments();

    // Storages and states
    // A generator of another resource than the collector's: its goods go straight to the player.
    bool InvestmentUsesGlobalStorage(std::string_view name) const;
    double GetInvestmentStorage(std::string_view name) const;
    double ModifyInvestmentStorage(std::string_view name, double delta);
    void OverrideInvestmentStorage(std::string_view name, double value);
    InvestmentGeneratorState GetInvestmentGeneratorState(std::string_view name) const;
    InvestmentCollectorState GetInvestmentCollectorState(std::string_view name) const;
    InvestmentSellerState GetInvestmentSellerState(std::string_view name) const;
    void SetInvestmentGeneratorState(std::string_view name, InvestmentGeneratorState state);
    void SetInvestmentCollectorState(std::string_view name, InvestmentCollectorState state);
    void SetInvestmentSellerState(std::string_view name, InvestmentSellerState state);

    // For the statistics of goods taken out of storages.
    void CountCollected(std::string_view name, double goods);

    // Production
    double GetInvestmentCurrentCapacity(std::string_view name) const;
    double GetInvestmentCurrentProductionSpeed(std::string_view name) const;
    double GetInvestmentProductionTime(std::string_view name) const;
    double GetInvestmentCurrentTime(std::string_view name) const { return GetInvestmentProductionTime(name); }
    double GetInvestmentTimeLeft(std::string_view name) const;
    int GetInvestmentDroneCount(std::string_view name) const;
    float GetDroneMoveTime(std::string_view name) const;
    float GetDroneMoveTimeForLevel(std::string_view name, int level) const;
    float GetInvestmentDroneMoveTimeNormalizedCurveValueForLevel(const InvestmentConfig* investmentConfig,
                                                                 int level) const;
    void SetWorkerQuestBoostedName(std::string_view name) { m_workerQuestBoostedName = name; }
    void CleanWorkerQuestBoostedName() { m_workerQuestBoostedName.clear(); }
    const std::string& GetWorkerQuestBoostedName() const { return m_workerQuestBoostedName; }
    // More comes in than it can carry.
    bool CollectorOverloaded() const;
    bool SellerOverloaded() const;

    // Levels and ranks
    void SetBuyAmountIndex(int index, bool triggerEvent);
    void IncrementBuyAmountIndex();
    int GetBuyAmountIndexCounter() const;
    void SetBuyAmountIndexCounter(int value);
    int GetInvestmentCurrentRank(std::string_view name) const;
    int GetLevelsRequiredForNextRank(std::string_view name) const;
    double GetCurrentRankMultiplier(std::string_view name) const;
    double GetInvestmentPurchaseCost(std::string_view name, int levels) const;
    // Up to the next rank when the player can pay for more.
    int GetMaxPurchasableInvestmentLevels(std::string_view name) const;
    bool PurchaseInvestment(std::string_view name, int levels);
    Rewards GrantInvestmentMilestoneRewards(const InvestmentConfig* investmentConfig, int fromLevel, int toLevel);

    // Automation
    std::vector<std::string> GetWorkersForAutomation(std::string_view name) const;
    int GetWorkerLevelForAutomation(std::string_view workerName) const;
    bool IsAutomationUnlocked(std::string_view name) const;
    bool IsAutomationUnlockedAndNotSuspended(std::string_view name) const;
    bool AreWorkerAutomationRequirementMet(std::string_view name) const;
    bool CanUnlockAutomation(std::string_view name) const;
    double GetAutomationUnlockCost(std::string_view name) const;
    bool UnlockAutomation(std::string_view name);
    void SetAutomationSuspended(std::string_view name, bool suspended);
    bool SetAutomationUsingEventPass(std::string_view name, bool automated);
    int GetAutomatingInvestmentsCount(InvestmentType type) const;
    bool HasMinimumAutomation() const;
    bool HasAutomation() const;
    std::vector<InvestmentConfig*> GetAutomatizedInvestments() const;

private:
    static constexpr int BUY_AMOUNTS[] = {1, BUY_MAX};

    template <class State>
    using States = OrderedMap<std::string, State>;

    void RegisterInvestment(InvestmentConfig& investmentConfig);
    void FillBoard();
    void ClearStates();
    // Without a warning.
    InvestmentConfig* FindConfig(std::string_view name) const;
    Component* FindScenery(const InvestmentConfig* investmentConfig) const;

    bool UsesGlobalStorage(const InvestmentConfig& investmentConfig) const;
    template <class State>
    void SetState(States<State>& states, std::string_view name, State state);
    int GetBoost(std::string_view name) const;
    void OnAccelerateProductionByTimePeriod(int seconds);
    void OnResourceModified(const std::string& resourceName, double delta);

    InvestmentCostTrait* FindCostTrait(std::string_view name) const;
    void CountStatistics(std::string_view prefix, const InvestmentConfig& investmentConfig, double amount) const;

    States<InvestmentGeneratorState> m_generatorStates;
    States<InvestmentSellerState> m_sellerStates;
    States<InvestmentCollectorState> m_collectorStates;
    OrderedMap<std::string, const InvestmentTemplateConfig*> m_templateConfigsByName;
    std::unordered_map<const InvestmentConfig*, Ref<Component>> m_sceneriesByConfig;
    std::string m_workerQuestBoostedName;
};

}  // namespace wendlow
