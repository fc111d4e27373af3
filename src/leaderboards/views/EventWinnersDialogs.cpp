#include "leaderboards/views/EventWinnersDialogs.h"

#include "backend/PlayFabManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/localization/LocalizeText.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Answer.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventDialogs.h"
#include "leaderboards/LeaderboardDialogs.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "social/profiles/ProfileManager.h"
#include "ui/lists/RollingCellLayout.h"

namespace wendlow {

WENDLOW_REGISTER(PlayerOfTheWeekDialog)
WENDLOW_REGISTER(HallOfFameDialog)
WENDLOW_REGISTER(EventWinnerDialog)
WENDLOW_METHOD(PlayerOfTheWeekDialog, OnWinnerClick)
WENDLOW_METHOD(PlayerOfTheWeekDialog, OpenHallOfFame)
WENDLOW_METHOD(HallOfFameDialog, OpenPlayerOfTheWeek)

namespace {

// Winners are in the highest league. There is none when nobody is on the board, or when the backend doesn't answer:
// then the label that says so tells that instead.
Routine ReadWinner(const std::string& leaderboardName, const Label& noWinnerText,
                   std::shared_ptr<LeaderboardEntryModel>& winner) {
    const ProgressionLeaderboardManager& leagues = ProgressionLeaderboardManager::instance();
    const std::string topLeague =
        leagues.GetTieredLeaderboardNameKey(leaderboardName, leagues.GetLeaderboardTopTierIndex());
    PlayFabManager& backend = PlayFabManager::instance();
    co_await WaitUntil([&backend] { return !backend.isGetLeaderboardByNameRequestPending; });
    const Answer<Outcome<CloudScriptLeaderboard>> rows;
    backend.StartRoutine(
        backend.GetLeaderboardByName(topLeague.empty() ? leaderboardName : topLeague, 0, 1, rows.Callback()));
    const Outcome<CloudScriptLeaderboard> answer = co_await rows;
    if (answer && !answer->empty() && answer->front().StatValue > 0)
        winner = std::make_shared<LeaderboardEntryModel>(answer->front());
    if (auto* text = answer ? nullptr : noWinnerText.GetComponent<LocalizeText>())
        text->SetKey("LeaderboardDialog_NoAnswer");
}

// All events count alike.
std::shared_ptr<LeaderboardEntryCellOptions> MakeRow(std::shared_ptr<LeaderboardEntryModel> winner) {
    auto row = std::make_shared<LeaderboardEntryCellOptions>();
    const auto score = ProgressionLeaderboardManager::instance().DecryptScore(
        winner->score, UserEventManager::instance().GetLastExpiredScheduleConfig());
    row->score = score ? score->GetDecryptedValue(0) : 0;
    row->scoreIcon = SpriteManager::instance().LoadSprite("PlayerOfTheWeekMedal");
    row->leaderboardEntry = std::move(winner);
    return row;
}

}  // namespace

// --- One winner ---

void EventWinnerDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (const auto options = std::dynamic_pointer_cast<Options>(newOptions)) {
        const TextReplacements places{{"selfplace", StringUtil::FormatInt(options->selfPos)},
                                      {"total", StringUtil::FormatInt(options->totalCount)}};
        options->titleText = texts.GetText("EventWinnerDialog_Title");
        if (options->selfPos > 0)
            options->messageText = texts.GetText("EventWinnerDialog_SelfPlaceText", places);
        SetText(winnerNameText, options->winnerName);
        SetText(winnerPlaceText, texts.GetText("EventWinnerDialog_WinnerPlaceText", places));
    }
    ConfirmDialog::Populate(std::move(newOptions));
}

// --- The last winner ---

void PlayerOfTheWeekDialog::Populate() {
    const UserEventManager& events = UserEventManager::instance();
    const UserEventScheduleConfig* last = events.GetLastExpiredScheduleConfig();
    const UserEventTemplateConfig* event = events.GetPreviousEventTemplateConfig();
    SetActive(progressionLeaderboard, false);
    SetActive(noPlayerOfTheWeek, !event);
    SetActive(loadingAnimation, event != nullptr);
    if (!event)
        return;
    DialogHelper::FrameLikeEvent(*this, *event);
    SetSprite(banner, event->GetBanner());
    SetText(description1,
            LocalizationManager::instance().GetText("Event_Finished", {{"eventName", event->LocalizeName()}}));
    StartRoutine(PopulatePlayerOfTheWeek(last->GetProgressionLeaderboardName(true)));
}

Routine PlayerOfTheWeekDialog::PopulatePlayerOfTheWeek(std::string leaderboardName) {
    LeaderboardManager::instance().QueueGetAroundPlayerLeaderboard(leaderboardName);
    LeaderboardManager::instance().QueueGetPlayerLeaderboardTier(leaderboardName);
    std::shared_ptr<LeaderboardEntryModel> winner;
    co_await ReadWinner(leaderboardName, *noPlayerOfTheWeek, winner);
    SetActive(loadingAnimation, false);
    SetActive(noPlayerOfTheWeek, !winner);
    SetActive(progressionLeaderboard, winner != nullptr);
    m_winner = winner;
    if (!winner)
        co_return;
    progressionLeaderboard->Populate(MakeRow(winner));
    ProfileManager::instance().GetPlayerProfilesAsync({winner->playFabId},
                                                      [row = progressionLeaderboard](const ProfileManager::Profiles&) {
                                                          if (row)
                                                              row->Refresh();
                                                      });
}

void PlayerOfTheWeekDialog::OnWinnerClick() {
    const UserEventScheduleConfig* last = UserEventManager::instance().GetLastExpiredScheduleConfig();
    if (!m_winner || !last)
        return;
    auto options = std::make_shared<EventWinnerDialog::Options>();
    options->winnerName = m_winner->displayName;
    const LeaderboardModel* board =
        LeaderboardManager::instance().GetLeaderboardModel(last->GetProgressionLeaderboardName(true), false);
    if (board && board->currentUserEntry) {
        options->selfPos = board->GetPlayerLeaderboardRank() + 1;
        options->totalCount = board->GetPlayerLeaderboardSize();
    }
    DialogHelper::DisplayEventWinnerDialog(std::move(options), true);
}

void PlayerOfTheWeekDialog::OpenHallOfFame() {
    Close();
    DialogHelper::DisplayHallOfFame(true);
}

// --- All of them ---

void HallOfFameDialog::Populate() {
    std::vector<std::string> boards = UserEventManager::instance().GetEventNamesForHallOfFame(1);
    if (boards.size() > MAX_ENTRIES)
        boards.erase(boards.begin(), boards.end() - MAX_ENTRIES);
    SetActive(emptyText, false);
    StartRoutine(RequestLeaderboards(std::move(boards)));
}

Routine HallOfFameDialog::RequestLeaderboards(std::vector<std::string> leaderboardsQueue) {
    LeaderboardEntryModels winners;
    for (const std::string& name : leaderboardsQueue) {
        std::shared_ptr<LeaderboardEntryModel> winner;
        co_await ReadWinner(name, *emptyText, winner);
        if (winner)
            winners.push_back(std::move(winner));
    }
    SetActive(loadingAnimation, false);
    PopulateLeaderboardForHallOfFame(std::move(winners));
}

void HallOfFameDialog::PopulateLeaderboardForHallOfFame(LeaderboardEntryModels winners) {
    std::ranges::stable_sort(winners, std::greater(), &LeaderboardEntryModel::score);
    SetActive(emptyText, winners.empty());
    CellDatas rows;
    for (auto& winner : winners) {
        winner->position = static_cast<int>(rows.size()) + 1;
        rows.push_back(MakeRow(std::move(winner)));
    }
    leaderboardContainer->PopulateCells(rows);
    ProgressionLeaderboardEntryCell::LoadProfiles(*leaderboardContainer, rows);
}

void HallOfFameDialog::OpenPlayerOfTheWeek() {
    Close();
    DialogHelper::DisplayPlayerOfTheWeek(true);
}

}  // namespace wendlow
