#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/OrderedMap.h"
#include "progression/trophies/ITrophyConfig.h"
#include "progression/trophies/TrophyModels.h"

namespace wendlow {

class EconomyAnalyticsEvent;
class RectTransform;
class TrophiesConfig;
class TrophyCell;

// Trophies, daily tasks, achievements of live events and quests: what there is, how far the player is with each, and
// what is given for them. See TrophyType. A name that isn't known reads as 0, false, empty or null.
class TrophyManager : public BaseManager<TrophyManager> {
public:
    static constexpr float UPDATE_INTERVAL = 6;  // seconds
    static constexpr int MAX_TROPHIES_TO_ARCHIVE = 1000;
    static constexpr std::string_view ARCHIVED_TROPHY_SUFFFIX = "__A";

    static inline Event<const std::string&> trophiesUpdatedEvent;                             // type
    static inline Event<const std::string&, const std::string&, int> trophyTierClaimedEvent;  // name, type, tier
    static inline Event<TrophyCell&> trophyCellCollectClickEvent;
    static inline Event<> onTaskCollected;  // a quest's rewards were granted

    const TrophiesConfig* config = nullptr;               // of the game mode being played
    const TrophiesConfig* EventTrophiesConfig = nullptr;  // of the live event to come, while in the main game

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    // For whoever leaves: what was reached since the last look may be out of reach later, as in a live event.
    void CheckNow();
    Routine PreInitialize();
    Routine Initialize();

    // Configurations
    void AddTrophyConfigs(const TrophyConfigList& configs);
    void AddTrophyConfig(const std::shared_ptr<ITrophyConfig>& trophyConfig);
    std::shared_ptr<ITrophyConfig> GetTrophyConfig(std::string_view name) const;
    const TrophyConfigList& GetTrophyConfigsByType(std::string_view type) const;
    std::string_view GetTrophyType(std::string_view name) const;
    int GetMaxTier(std::string_view name) const;

    // The player's models, by type and name
    OrderedMap<std::string, TrophyModels>* GetTrophies(GameMode gameMode = GameMode::None) const;
    TrophyModels* GetTrophiesInType(std::string_view type, GameMode gameMode = GameMode::None) const;
    std::vector<std::string> GetTrophyNamesByType(std::string_view type, GameMode gameMode = GameMode::None) const;
    BaseTrophyModel* GetTrophy(std::string_view name, std::string_view type, bool createIfEmpty = false,
                               GameMode gameMode = GameMode::None) const;
    int GetAchievedTier(std::string_view name, std::string_view type, GameMode gameMode = GameMode::None) const;
    int GetClaimedTier(std::string_view name, std::string_view type, GameMode gameMode = GameMode::None) const;
    void SetAchievedTier(std::string_view name, std::string_view type, int tier);
    void SetClaimedTier(std::string_view name, std::string_view type, int tier);
    void RenameTrophy(std::string_view name, std::string_view type, std::string_view newName);
    void ResetTrophy(std::string_view name, std::string_view type, bool removeModel, bool archive);
    void ResetAllTrophies(std::string_view type, bool removeModel);
    void RemoveAllTrophyModels(std::string_view type);
    void CleanupInvalidTrophies();
    static bool IsArchivedTrophy(std::string_view name);

    // One trophy
    bool IsCompleted(std::string_view name, std::string_view type) const;
    bool HasUnclaimedRewards(std::string_view name, std::string_view type) const;
    bool AreAllRewardsClaimed(std::string_view name, std::string_view type) const;
    bool CheckPrerequisitesForTrophy(std::string_view name) const;
    bool CheckPrerequisitesForTrophy(const ITrophyConfig* trophyConfig) const;
    // Its conditions hold, or it was won while they did and waits to be collected.
    bool IsOpen(const ITrophyConfig& trophyConfig) const;
    // Null or empty while the player has no model of the trophy.
    std::shared_ptr<IObjective> GetTrophyObjective(std::string_view name, int tier,
                                                   GameMode gameMode = GameMode::None) const;
    std::string LocalizeTrophyName(std::string_view name, int tier, GameMode gameMode = GameMode::None) const;
    std::string LocalizeTrophyDescription(std::string_view name, int tier, GameMode gameMode = GameMode::None) const;
    const Sprite* GetTrophyIconSprite(std::string_view name, int tier, GameMode gameMode = GameMode::None) const;
    const Rewards& GetTrophyTierRewards(const ITrophyConfig* trophyConfig, int tier,
                                        GameMode gameMode = GameMode::None) const;
    const Rewards& GetEventPassTrophyTierRewards(const ITrophyConfig* trophyConfig, int tier,
                                                 GameMode gameMode = GameMode::None) const;
    int GetTrophySortOrder(std::string_view name) const;
    // Claimed by itself since it was last shown.
    bool IsNewTrophy(std::string_view name) const;
    void SetNewTrophy(std::string_view name, bool value);

    // All of a type
    std::vector<std::string> GetInProgressTrophies(std::string_view type) const;
    bool HasUnclaimedTrophies(std::string_view type) const { return UnclaimedTrophiesCount(type) > 0; }
    int UnclaimedTrophiesCount(std::string_view type) const;
    bool HasNewTrophies(std::string_view type) const;
    // Sums of tiers, over the trophies whose conditions hold.
    int GetAchievedTrophyCount(std::string_view type) const { return m_counts.Get(type).achieved; }
    int GetClaimedTrophyCount(std::string_view type) const { return m_counts.Get(type).claimed; }
    int GetMaxTrophyCount(std::string_view type) const { return m_counts.Get(type).max; }
    void SetClaimedTrophyCount(std::string_view type, int count) { m_counts[type].claimed = count; }
    void IncrementAchievedTrophyCount(std::string_view type, int increment) { m_counts[type].achieved += increment; }
    void IncrementClaimedTrophyCount(std::string_view type, int increment) { m_counts[type].claimed += increment; }

    // Daily tasks
    const Prerequisites& GetDailyEnabledPrerequisites() const;
    const Prerequisites& GetDailyUnlockPrerequisites() const;
    bool IsDailyEnabled() const;
    bool IsDailyUnlocked() const;

    // Reaching and claiming tiers
    void UpdateAchievedTiers(std::string_view type);
    bool TryUpdateAchievedTier(const ITrophyConfig* trophyConfig);
    void EnqueueToaster(const ITrophyConfig& trophyConfig);
    // Whether something was granted. Doesn't ask whether the tier has been reached.
    bool TryClaimTrophy(const ITrophyConfig* trophyConfig, int tier,
                        const RectTransform* dooberOriginTransform = nullptr, bool showRewards = false);
    bool TryClaimNextTrophyTier(const ITrophyConfig* trophyConfig);
    Rewards ApplyTrophyTierRewards(const ITrophyConfig* trophyConfig, int tier);
    std::unique_ptr<EconomyAnalyticsEvent> BuildEconomyEvent(const ITrophyConfig* trophyConfig, int tier) const;
    void OnTrophyCellCollectClick(TrophyCell& cell) { trophyCellCollectClickEvent.Raise(cell); }

    // Quests
    void OnStatisticModified(const std::string& statisticName);
    // Draws quests until as many are in progress as may be. False when the level has no more.
    bool UpdateCurrentlyDisplayedQuests();
    int GetMaxActiveQuests() const;
    int GetNextQuestDifficulty() const;  // -1: no further quest
    bool HasMoreQuests() const { return GetNextQuestDifficulty() >= 0; }
    std::string GetNextQuest() const;  // drawn by chance; empty when none fits
    bool IsValidQuest(const ITrophyConfig* trophyConfig, int questDifficulty) const;
    int GetQuestCellLimit() const;
    bool IsGrantingQuest() const { return m_isGrantingQuest; }

private:
    struct Counts {
        int achieved = 0;
        int claimed = 0;
        int max = 0;
    };

    Routine SetEventTrophiesConfig();
    ITrophyConfig* FindTrophyConfig(std::string_view name) const;  // without a warning
    bool IsInProgress(std::string_view name, const BaseTrophyModel* trophyModel) const;
    void AddToCounts(Counts& counts, const ITrophyConfig& trophyConfig) const;
    void InitializeType(std::string_view type);
    template <class Result, class Ask>
    Result AskAboutTrophy(std::string_view name, GameMode gameMode, const Ask& ask) const;
    Rewards ClaimRewards(const ITrophyConfig& trophyConfig, int tier);
    static void ReportClaim(EconomyAnalyticsEvent& economyEvent, const Rewards& granted);
    void OnQuestClaimed(const std::string& name);

    OrderedMap<std::string, std::shared_ptr<ITrophyConfig>> m_trophyConfigsByName;
    OrderedMap<std::string, TrophyConfigList> m_trophyConfigsByType;
    OrderedMap<std::string, Counts> m_counts;  // by type
    OrderedMap<std::string, bool> m_newTrophiesByName;
    mutable OrderedMap<std::string, int> m_sortOrdersByName;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
    RoutineHandle m_eventTrophiesRoutine;
    bool m_isGrantingQuest = false;
};

}  // namespace wendlow
