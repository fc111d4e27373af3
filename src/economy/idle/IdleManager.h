#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "economy/investments/InvestmentType.h"
#include "economy/resources/ResourceManager.h"

namespace wendlow {

class ICost;
class IReward;
class IdleConfig;
class InvestmentConfig;

// Goods by investment.
using InvestmentAmounts = OrderedMap<std::string, double>;

// Lets time produce: each frame while the game runs, and in one pass for the time that the player was away or skips.
// The pass takes the board as running steadily, and only what is automated runs.
class IdleManager : public BaseManager<IdleManager> {
public:
    static constexpr int OFFLINE_THRESHOLD_IN_SECONDS = 5;
    // Between two dialogs of daily rewards, in seconds: while some wait to be taken, and once a day was missed.
    static constexpr int DAILY_REWARD_DLG_UNCLAIMED_REWARDS_SHOW_TIMEOUT = 86400;
    static constexpr int DAILY_REWARD_DLG_MISSED_DAY_SHOW_TIMEOUT = 172800;

    static inline Event<const std::string&, double> onResourceGeneratedCallbacks;
    static inline Event<int> onAccelerateProductionByTimePeriod;
    static inline bool shopBundlePopupShown = false;  // once in each run of the game

    const IdleConfig* config = nullptr;
    bool paused = false;
    bool processOfflineNextUpdate = false;
    bool isPostPrestige = false;
    double lastIdleProcessTime = 0;  // real time

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnTick(float deltaTime) override;

    void Pause();
    // The next frame pays for the time away.
    void Unpause();
    void MarkAsPostPrestige() { isPostPrestige = true; }
    void TimeTravel(int timeTravelPeriod);

    int GetLastIdleTime(int defaultValue) const;
    void SetLastIdleTime(int value);
    void ModifyGameTimeStatistic(int seconds);

    // --- While the game runs ---

    void ProcessIdle();
    void ProcessInvestmentsIdle(double duration);
    ResourceAmounts ProcessOfflineResourcesEarned(float processDuration, bool isIdle);

    // --- Goods per second, steadily ---

    float GetInvestmentDroneMoveTimeMultiplier(InvestmentType investmentType) const;
    // Of the investment as if it were automated.
    double CalculateInvestmentStoragePerSecond(std::string_view investmentName) const;
    double CalculateInvestmentStoragePerSecond(std::string_view investmentName, int segmentsTraveled,
                                               float moveSpeedMultiplier, bool calculateAsAutomated) const;
    InvestmentAmounts CalculateGeneratorStorageRate() const;
    double CalculateCollectorStorageRate() const;
    double CalculateSellerStorageRate() const;
    // The generators in board order, then the collector and the seller.
    InvestmentAmounts CalculateInvestmentsAcceleratedStoragesPerSecond() const;
    // Of the resources, as while away.
    ResourceAmounts CalculateProductionPerSecond();

    // --- Time away ---

    int GetOfflineDialogCooldown() const;
    double GetOfflineTimeMultiplier() const;
    int GetOfflineTimeCap() const;
    std::shared_ptr<ICost> GetCostForTripleOfflineProductions() const;
    // False for an absence too short to be one.
    bool TryProcessOffline();
    // What the board makes in that time. `applyTimeWarp` grants it; else nothing changes. With `letBonusExpire` the
    // time is cut where abilities end.
    ResourceAmounts AccelerateProductionByTime(int startTimestamp, int timePeriod, bool letBonusExpire,
                                               bool applyTimeWarp, bool applyOfflinePenalty);

    // Adds to earnings that the player has already what makes them as many times as much. False, and nothing is paid,
    // when there is nothing to add or the price can't be paid.
    bool TryMultiplyWelcomeBackDialogResources(const ResourceAmounts& resources, int multiplier, ICost* cost,
                                               int timePeriod);

    // What may follow once the board is bare: a gift, the daily reward or a sale, the first that has something to show.
    void TryDisplayInterstitialDialog(std::string_view origin);
    void CancelDisplayInterstitialDialog() { m_tryDisplayInterstitialDialog.Stop(); }
    bool TryDisplayDailyRewardDialog();
    bool TryDisplayShopBundleDialog();

    // --- Skipped time ---

    std::vector<std::shared_ptr<IReward>> ProcessTimeWarp(int timeWarpDuration, bool displayDialog);
    // What it would give.
    std::vector<std::shared_ptr<IReward>> GetTimeWarpRewards(int timeWarpDuration);
    ResourceAmounts CalculateTimeWarpResourcesGained(int timeWarpDuration);

private:
    struct Pass;

    void ProcessReturn();
    std::vector<int> GetChunkDurations(int startTimestamp, int timePeriod) const;
    void ProcessChunk(Pass& pass, int duration);
    void MoveGoods(Pass& pass, double duration);
    double GetEffectiveDuration(const std::string& investmentName, double duration) const;
    bool TryDisplayWelcomeBackDialog(const ResourceAmounts& gains, int period);
    void OnProcessOfflineComplete();
    Routine DisplayInterstitialDialogSteps();
    static void DisplayTimeWarpRewards(int timeWarpDuration, const std::vector<std::shared_ptr<IReward>>& rewards);

    RoutineHandle m_tryDisplayInterstitialDialog;
    double m_playedBeforeReturn = 0;  // while the server's time wasn't known yet
};

}  // namespace wendlow
