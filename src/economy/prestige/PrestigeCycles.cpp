// Levels that don't end by a prestige: cycles that follow one another, and the soft wall at the end of the content.

#include <fmt/format.h>

#include "board/GameboardPanel.h"
#include "content/localization/LocalizationManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/prestige/views/PrestigeDialogs.h"
#include "economy/prestige/views/SoftWallCompleteDialog.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/RewardHelper.h"
#include "social/profiles/ProfileManager.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

namespace {

constexpr std::string_view LEADERBOARD_TOKEN = "LeaderboardToken";

// The quests go with the summit, so what was fulfilled there pays now.
PrestigeManager::Rewards CollectFulfilledQuests() {
    PrestigeManager::Rewards chests;
    const Connection collecting =
        PrestigeManager::onQuestRewardsGrantedEvent.Subscribe([&chests](const PrestigeManager::Rewards& granted) {
            chests.insert(chests.end(), granted.begin(), granted.end());
        });
    TrophyManager& trophies = TrophyManager::instance();
    for (const std::string& quest : trophies.GetInProgressTrophies(TrophyType::QUEST))
        if (trophies.HasUnclaimedRewards(quest, TrophyType::QUEST)) {
            PrestigeManager::instance().SkipNextQuestRewardsDisplay();
            trophies.TryClaimNextTrophyTier(trophies.GetTrophyConfig(quest).get());
        }
    return RewardHelper::CombineRewards(chests, true);
}

}  // namespace

// Cycles

void PrestigeManager::OnTick(float deltaTime) {
    if (!initialized || !GameManager::IsReady())
        return;
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    RefreshCycle();
}

void PrestigeManager::RefreshCycle() {
    if (!ActiveLevelHasCycles())
        return;
    const int cycle = GetPrestigeCycle();
    if (int64_t start = GetCycleStartTimestamp(cycle); start == 0 || TimeHelper::RepairStart(start))
        SetCycleStartTimestamp(cycle, Now());
    if (IsCycleOver())
        StartNextCycle();
}

bool PrestigeManager::ActiveLevelHasCycles() const {
    return activeLevelConfig && activeLevelConfig->HasCycles();
}

const PrestigeCycleConfig* PrestigeManager::GetCurrentCycleConfig() const {
    return activeLevelConfig ? activeLevelConfig->GetCycleConfig(GetPrestigeCycle()) : nullptr;
}

int PrestigeManager::GetCyclePeriod(int cycle) const {
    const PrestigeCycleConfig* cycleConfig = activeLevelConfig ? activeLevelConfig->GetCycleConfig(cycle) : nullptr;
    return cycleConfig ? cycleConfig->cyclePeriod : 0;
}

static std::string GetCycleTimerName(int prestigeLevel, int cycle) {
    return fmt::format("{}{}_{}", PrestigeManager::PRESTIGE_CYCLE_START_TIMESTAMP, prestigeLevel, cycle);
}

int64_t PrestigeManager::GetCycleStartTimestamp(int cycle) const {
    return UserManager::instance().GetTimer(GetCycleTimerName(GetTotalPrestigeLevel(), cycle));
}

void PrestigeManager::SetCycleStartTimestamp(int cycle, int64_t time) {
    UserManager::instance().SetTimer(GetCycleTimerName(GetTotalPrestigeLevel(), cycle), time);
}

void PrestigeManager::ResetCycles() {
    const int cycles = activeLevelConfig ? static_cast<int>(activeLevelConfig->prestigeCycleConfigs.size()) : 0;
    for (int cycle = 1; cycle <= cycles; ++cycle)
        SetCycleStartTimestamp(cycle, 0);
}

int64_t PrestigeManager::GetCurrentCycleTimeRemaining() const {
    if (resetting)
        return 0;
    const int cycle = GetPrestigeCycle();
    return GetCycleStartTimestamp(cycle) + GetCyclePeriod(cycle) - Now();
}

int PrestigeManager::UpdatePrestigeCycle() {
    PrestigeModel* model = GetPrestigeModel();
    if (!model || !ActiveLevelHasCycles())
        return 1;
    model->UpdateCycle(activeLevelConfig->GetNextCycle(model->cycle));
    return model->cycle;
}

void PrestigeManager::StartNextCycle() {
    if (BeginReset())
        m_reset = StartRoutine(NextCycleInternal());
}

// The player hears of the new cycle first. Then all that changes does so within one frame: a game that ends before that
// finds the old cycle over, and begins the new one once more.
Routine PrestigeManager::NextCycleInternal() {
    if (IdleManager::instance().initialized)
        IdleManager::instance().Pause();
    const int nextCycle = activeLevelConfig ? activeLevelConfig->GetNextCycle(GetPrestigeCycle()) : 1;
    WorkerQuestManager& errands = WorkerQuestManager::instance();
    if (const auto& errand = errands.GetStats().currentQuest;
        errand && activeLevelConfig && !activeLevelConfig->IsInvestmentActive(errand->investmentName, nextCycle))
        errands.FinishQuest();  // afterwards there is no place to come back to
    errands.ClaimWaitingQuest();
    co_await ViewManager::instance().WaitForClosedDialogs();
    const std::string key = fmt::format("Cycle_{}", nextCycle);
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string bonus = SoftWallInfoDialog::FormatBonus(GetNextProductionBonus());
    DialogHelper::DisplayAlertDialog(texts.GetPrefixedText("AlertTitle_", key),
                                     texts.GetPrefixedText("AlertMessage_", key, {{"bonus", bonus}}));
    co_await ViewManager::instance().WaitForClosedDialogs();
    DialogHelper::DisplayLoadingDialog(true);
    co_await WaitSeconds(1);

    ResetCycles();
    const int cycle = UpdatePrestigeCycle();
    SetCycleStartTimestamp(cycle, Now());
    if (activeLevelConfig)
        activeInvestments = activeLevelConfig->GetInvestmentConfigsByCycle(cycle);
    if (config)
        ResourceManager::instance().ResetResourceCounts(config->resourcesToReset);
    else
        Log::Warning("Failed to reset resources on new cycle config is not set");
    InvestmentManager::instance().ResetInvestments();
    WorkerQuestManager::instance().ForgetAnswers();
    co_await NextFrame();
    co_await SaveAndRestart();
    co_await NextFrame();
    ViewManager::instance().CloseAllDialogs();
}

std::string PrestigeManager::GetActiveConfigBoardName() const {
    if (!activeLevelConfig)
        return {};
    const PrestigeCycleConfig* cycleConfig = GetCurrentCycleConfig();
    return cycleConfig && !cycleConfig->boardTemplateName.empty() ? cycleConfig->boardTemplateName
                                                                  : activeLevelConfig->boardTemplateName;
}

// Soft wall

bool PrestigeManager::IsSoftWallActive() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model && model->softWallActive;
}

void PrestigeManager::SetSoftWallActive(bool active) {
    PrestigeModel* model = GetPrestigeModel();
    if (!model)
        return;
    model->softWallActive = active;
    const PrestigeLevelConfig* level = GetLevelConfig(model->prestigeLevel);
    if (level && !level->leaderboardName.empty())
        ProfileManager::instance().SetSoftWallLeaderboardName(level->leaderboardName);
}

void PrestigeManager::DeactivateSoftWall() {
    if (BeginReset())
        m_reset = StartRoutine(DeactivateSoftWallInternal());
}

bool PrestigeManager::IsLeavingSoftWall() const {
    return IsSoftWallActive() || UserManager::instance().GetFlag(SOFT_WALL_PAID_FLAG);
}

Routine PrestigeManager::DeactivateSoftWallInternal() {
    while (!initialized || !GameManager::IsReady())
        co_await WaitSeconds(1);
    if (GameboardPanel* board = ViewManager::instance().GetGameboardPanel())
        board->HideHUD();
    co_await ViewManager::instance().WaitForClosedDialogs();

    if (!UserManager::instance().GetFlag(SOFT_WALL_PAID_FLAG)) {
        bool isPositionKnown = true;
        const ProgressionLeaderboardConfig* leaderboard = ProgressionLeaderboardManager::instance().config;
        const bool hasTierRewards = leaderboard && leaderboard->hasTierRewards;
        if (hasTierRewards)
            co_await RefreshLeaderboardPosition(isPositionKnown);
        if (!isPositionKnown) {
            SessionManager& session = SessionManager::instance();
            const RoutineHandle alert = session.StartRoutine(session.DisplayRestartAlert("ConnectionError"));
            co_await alert;
            co_return;
        }
        const SoftWallCompleteDialogOptions result = PaySoftWall(hasTierRewards);
        const Rewards chests = CollectFulfilledQuests();
        SessionManager::instance().SaveUserImmediately(nullptr, false);
        DialogHelper::DisplaySoftWallCompleteDialog(&result, true);
        co_await ViewManager::instance().WaitForClosedDialogs();
        if (!chests.empty())
            co_await ShowPrestigeRewards(chests);
    }
    co_await PrestigeInternal(0, false, true);
}

Routine PrestigeManager::RefreshLeaderboardPosition(bool& isKnown) {
    ProgressionLeaderboardManager& leaderboard = ProgressionLeaderboardManager::instance();
    bool hasFailed = false;  // which ends the wait too
    const Connection failing =
        LeaderboardManager::requestFailedEvent.Subscribe([&hasFailed, &leaderboard](const std::string& name) {
            hasFailed |= name == leaderboard.GetLeaderboardName(true, true);
        });
    DialogHelper::DisplayLoadingDialog(true);
    leaderboard.StartRoutine(
        leaderboard.GetLeaderboardPositionInternal(LeaderboardManager::instance().GetAfterUpdateWaitPeriod()));
    for (int waited = 0; leaderboard.isWaitingForLatestPosition && waited < GET_SOFT_WALL_LEADERBOARD_TIMEOUT; ++waited)
        co_await WaitSeconds(1);
    isKnown = !leaderboard.isWaitingForLatestPosition && !hasFailed;
    ViewManager::instance().CloseAllDialogs();
}

// Rewards, tokens and the mark that they are settled change together, so that nobody is paid twice.
SoftWallCompleteDialogOptions PrestigeManager::PaySoftWall(bool hasTierRewards) {
    SoftWallCompleteDialogOptions result;
    if (hasTierRewards) {
        const ProgressionLeaderboardManager& leaderboard = ProgressionLeaderboardManager::instance();
        const LeaderboardEntryModel* entry = leaderboard.GetCurrentLeaderboardEntry();
        result.leaderboardTier = leaderboard.GetCurrentTier();
        result.leaderboardPosition = entry ? entry->position : -1;
        if (const auto* tier = leaderboard.config->GetTierConfig(result.leaderboardTier)) {
            RewardHelper::ApplyRewards(tier->rewards);
            result.leaderboardRewards = RewardHelper::GetAppliedRewards(tier->rewards);
        }
    }
    ResourceManager& resources = ResourceManager::instance();
    if (const double tokens = resources.GetResourceAmount(LEADERBOARD_TOKEN); tokens > 0)
        resources.ModifyResourceAmount(LEADERBOARD_TOKEN, -tokens);
    UserManager::instance().SetFlag(SOFT_WALL_PAID_FLAG, true);
    if (PrestigeModel* model = GetPrestigeModel())
        model->softWallActive = false;
    return result;
}

}  // namespace wendlow
