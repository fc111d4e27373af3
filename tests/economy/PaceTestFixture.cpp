#include <fmt/format.h>

#include <cstdlib>

#include "collection/CosmeticConfig.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionConfig.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/prestige/PrestigeModel.h"
#include "engine/base/Random.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"
#include "tests/economy/PaceTest.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

bool PaceTest::PrintsPace() {
    return std::getenv("WENDLOW_PACE") != nullptr;
}

void PaceTest::StartNewGame(Habit habit) {
    Random::Seed(1);  // milestones bring surprises
    SessionManager::instance().config = ConfigManager::instance().GetConfig<SessionConfig>("config");
    auto player = SessionManager::instance().GetDefaultUser();
    ASSERT_TRUE(player);
    SetPlayer(std::move(player));
    m_player = SimplePlayer(habit);
    m_playedBefore = 0;
    RunRoutine(m_cosmetics, m_cosmetics.PreInitialize());
    BeginVillage();
}

void PaceTest::BeginVillage() {
    StartEconomy();
    RunRoutine(m_items, m_items.PreInitialize());
    RunRoutine(m_items, m_items.initialized ? m_items.Reset(true) : m_items.Initialize());
    RunRoutine(m_trophies, m_trophies.PreInitialize());
    RunRoutine(m_trophies, m_trophies.initialized ? m_trophies.Reset(true) : m_trophies.Initialize());
    BeginSession();
    if (m_printsEverything)
        fmt::print("\nVillage {}: {}\n", prestige.GetTotalPrestigeLevel(), prestige.activeLevelConfig->name);
}

void PaceTest::MoveOn() {
    RewardHelper::ApplyRewards(LootManager::instance().GetOnPrestigeReward(prestige.GetTotalPrestigeLevel()));
    prestige.GetPrestigeModel()->LevelUp(1);
    resources.ResetResourceCounts(prestige.config->resourcesToReset);
    investments.ResetInvestments();
    prestige.RemoveQuests(false);
    StatisticManager::instance().ResetPrestigeStatistics();
    BeginVillage();
}

PaceTest::Pace PaceTest::PlayVillage(double longestMinutes) {
    BoardRules board;
    while (!IsVillageDone() && m_played < longestMinutes * 60)
        PlayStep(board);
    if (IsVillageDone())
        m_pace.movesOn = m_played / 60;
    m_pace.longestWithoutNews = std::max(m_pace.longestWithoutNews, (m_played - m_lastNews) / 60);
    m_pace.shareWithoutChoice = m_withoutChoice / m_free;
    m_playedBefore += m_played;
    PrintState();
    return m_pace;
}

bool PaceTest::IsVillageDone() const {
    return m_quests >= prestige.GetActivePrestigeLevelQuestCompletionTarget();
}

void PaceTest::BeginSession() {
    m_pace = {};
    m_played = m_lastNews = m_free = m_withoutChoice = 0;
    m_nextTap = ARRIVAL;
    m_quests = 0;
    m_noticesQuest.clear();
}

void PaceTest::PlayStep(BoardRules& board) {
    board.Tick(STEP);
    idle.ProcessIdle();
    NextFrame(STEP);
    m_played += STEP;
    if (m_played < m_nextTap)
        return;
    m_nextTap += 1;
    ++m_free;
    const auto affordable = m_player.GetAffordablePurchases();
    m_withoutChoice += affordable.empty();
    if (const auto purchase = m_player.Buy(affordable))
        Note(*purchase);
    TrainWorkers();
    CollectQuests();
    if (m_printsEverything)
        m_cosmetics.ValidateEarnedCosmetics();
}

void PaceTest::NoteNews() {
    m_pace.longestWithoutNews = std::max(m_pace.longestWithoutNews, (m_played - m_lastNews) / 60);
    m_lastNews = m_played;
}

void PaceTest::Note(const SimplePlayer::Purchase& purchase) {
    const bool automates = purchase.levels == 0;
    if (!automates && !purchase.opens)
        return;
    if (automates)
        m_pace.firstAutomation = std::min(m_pace.firstAutomation, m_played / 60);
    else
        m_nextTap += NEW_BUILDING;
    NoteNews();
    if (m_printsEverything)
        fmt::print("{:>8.1f} min  {:<9} {:<15} {:>10.3g}\n", m_played / 60, automates ? "automates" : "opens",
                   purchase.name, purchase.price);
}

void PaceTest::NoteDress(const TieredCosmeticConfig& dress, int tier) const {
    if (m_printsEverything)
        fmt::print("{:>8.1f} min  dress     {} {}, after {:.1f} hours\n", m_played / 60, dress.name, tier,
                   (m_playedBefore + m_played) / 3600);
}

void PaceTest::TrainWorkers() {
    if (m_workers.CanCardsBeOpened())
        for (const WorkerConfig* worker : m_workers.GetAllWorkerConfigs())
            if (m_workers.CanLevelUpWorker(worker))
                m_workers.LevelUpWorker(worker);
}

void PaceTest::CollectQuests() {
    for (const std::string& name : m_trophies.GetInProgressTrophies(TrophyType::QUEST)) {
        if (!m_trophies.HasUnclaimedRewards(name, TrophyType::QUEST) ||
            m_played < m_noticesQuest.try_emplace(name, m_played + m_noticeTime).first->second)
            continue;
        m_noticesQuest.erase(name);
        prestige.SkipNextQuestRewardsDisplay();
        m_trophies.TryClaimTrophy(m_trophies.GetTrophyConfig(name).get(), 1);
        ++m_quests;
        ++m_allQuests;
        m_nextTap += QUEST_REWARD;
        NoteNews();
        if (m_printsEverything)
            fmt::print("{:>8.1f} min  quest {:>2}  {}\n", m_played / 60, m_quests, name);
    }
}

void PaceTest::PrintState() const {
    if (!m_printsEverything)
        return;
    std::string levels;
    for (const std::string& name : investments.enabledInvestmentNames)
        levels += fmt::format(" {} {}", name, investments.GetInvestmentLevel(name));
    for (const auto& [name, worker] : *m_workers.GetWorkers())
        levels += fmt::format(" {} {}", name, worker.level);
    fmt::print("{:>8.1f} min  holds {:.3g}; levels:{}\n", m_played / 60,
               resources.GetResourceAmount(ResourceName::POINTS), levels);
}

}  // namespace wendlow
