#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"

namespace wendlow {

class EconomyAnalyticsEvent;
class GachaBoxConfig;
class GachaBoxItemConfig;
class GachaBoxModel;
class GachaBoxesConfig;
class ICost;

// Boxes of prizes that are drawn until nothing is left. What a pull costs and gives is settled before anything of it is
// shown, so that it doesn't matter when the game ends.
class GachaBoxManager : public BaseManager<GachaBoxManager> {
public:
    static constexpr int FREE_PULL_AMOUNT = 1;  // for a video
    static constexpr std::string_view AD_VIDEO_NAME = "FreeGachaPullVideoReward";

    static inline Event<> gachaBoxPulledCallbacks;

    Routine PreInitialize();
    Routine Initialize();

    const GachaBoxesConfig* GetConfig(GameMode gameMode = GameMode::None) const;
    bool IsEnabled(GameMode gameMode = GameMode::None) const;
    const std::vector<std::shared_ptr<GachaBoxConfig>>* GetGachaBoxConfigs(GameMode gameMode = GameMode::None) const;
    GachaBoxConfig* GetGachaBoxConfig(int index, GameMode gameMode = GameMode::None) const;
    GachaBoxConfig* GetGachaBoxConfig(std::string_view name) const;
    std::vector<std::shared_ptr<GachaBoxConfig>> GetGachaBoxConfigsForShop() const { return m_gachaBoxConfigs; }
    // Empty when the mode has no such box.
    std::string GetGachaBoxName(int index, GameMode gameMode = GameMode::None) const;
    // The box that gives this reward for being emptied.
    GachaBoxConfig* GachaBoxConfigWithCompletedReward(const IGachaBoxReward* reward) const;
    // The first open box that holds this reward, and where.
    std::pair<GachaBoxConfig*, GachaBoxItemConfig*> GetGachaBoxAndItemConfigWithReward(
        const IGachaBoxReward* reward) const;

    OrderedMap<std::string, GachaBoxModel>* GetGachaBoxes(GameMode gameMode = GameMode::None) const;
    // Null for an unknown box.
    GachaBoxModel* GetGachaBox(std::string_view boxName) const;
    bool IsGachaBoxCompleted(std::string_view boxName) const;
    bool SetGachaBoxCompleted(std::string_view boxName, bool completed);
    int GetConsecutiveCommonPulls(std::string_view boxName) const;
    int GetTotalPulls(std::string_view boxName) const;
    int GetPullsLeft(std::string_view boxName) const;
    int GetPullsLeftForBoxItem(const GachaBoxItemConfig* item, const GachaBoxModel* model) const;
    int GetPullsLeftForBoxItem(const GachaBoxItemConfig* item, std::string_view boxName) const;
    // How many pulls it takes until the player holds as much of the reward as allowed.
    static int GetPullsToMaxGachaBoxItemReward(const ILimitedReward* reward);
    // Pulls everything there is, or puts all of it back. False for an unknown box.
    bool MaxOutPulls(std::string_view boxName);
    bool ClearPulls(std::string_view boxName);

    // Below 1 pull: as many as can be paid. Null when there is no price.
    std::shared_ptr<ICost> GetSingleCostForPullAmount(const GachaBoxConfig* box, int pulls) const;
    std::shared_ptr<ICost> GetTotalCostForPullAmount(const GachaBoxConfig* box, int pulls) const;
    int GetPurchaseablePullAmount(const GachaBoxConfig* box) const;

    // How many were pulled: all that is left, when that is less. 0 when it can't be.
    int PullGachaBox(GachaBoxConfig* box, int requestedPulls, bool isFree, bool nonCommonPull);
    // For a box whose last prizes the player has got elsewhere, up to what anybody can hold: no pull is left that would
    // complete it.
    bool TryCompleteWithoutPull(GachaBoxConfig* box);
    void OnGachaBoxConfigReset(const GachaBoxConfig* box);
    // Records a prize that has reached the player another way.
    void SyncGachaBoxAndDisplayRewardsDialog(const std::shared_ptr<IReward>& reward);

    static bool HasFreePullAd(const GachaBoxConfig* box);
    bool CanTriggerFreePullAd(const GachaBoxConfig* box) const;
    int64_t GetFreePullAdsCooldown(std::string_view boxName) const;  // seconds; below 1: it is over
    // True when the pull has been made; with a video it follows.
    bool TriggerFreePullAdFlow(GachaBoxConfig* box);

private:
    using Drawn = OrderedMap<std::string, int>;  // how often, by the item's name

    void LoadConfig(GachaBoxesConfig* config, GameMode gameMode);
    void AddBoxFiles(GachaBoxesConfig& config, GameMode gameMode) const;
    Drawn Draw(const GachaBoxConfig& box, GachaBoxModel& model, int pulls, bool nonCommonPull) const;
    Rewards GrantDrawn(const GachaBoxConfig& box, GachaBoxModel& model, const Drawn& drawn) const;
    static void CountStreak(GachaBoxModel& model, const GachaBoxItemConfig& item);
    // Grants what there is for an empty box; null, with a warning, when there is nothing.
    std::shared_ptr<IReward> Complete(GachaBoxConfig& box, GachaBoxModel& model);
    static void ShowPrizes(const GachaBoxConfig& box, const Rewards& rewards);
    void UpdateGachaBoxPurchaseCounters(GachaBoxConfig& box);
    void ProcessFreePullAdBonus(GachaBoxConfig* box);
    static std::string GetAnalyticsType(const GachaBoxConfig& box);

    OrderedMap<GameMode, GachaBoxesConfig*> m_gachaBoxesConfigByGameMode;
    OrderedMap<std::string, GachaBoxConfig*> m_gachaBoxConfigsByName;
    std::vector<std::shared_ptr<GachaBoxConfig>> m_gachaBoxConfigs;
};

}  // namespace wendlow
