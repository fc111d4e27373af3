#include "leaderboards/views/LeaderboardPage.h"

#include "backend/PlayFabManager.h"
#include "collection/CollectionDialogs.h"
#include "collection/CraftingManager.h"
#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "ui/lists/RollingCellLayout.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(LeaderboardPage)
WENDLOW_REGISTER(LeaderboardPageOld)
WENDLOW_METHOD(LeaderboardPage, OnGoToCraftingButtonClicked)

void LeaderboardPage::OnCreated() {
    const auto listen = [this](LeaderboardManager::LeaderboardNameDelegate& answeredEvent, const std::string& expected,
                               bool LeaderboardPage::*waiting) {
        connections += answeredEvent.Subscribe(
            [this, &expected, waiting](const std::string& name) { OnAnswer(name, expected, waiting); });
    };
    listen(LeaderboardManager::getGlobalLeaderboardSuccessEvent, m_rowsName, &LeaderboardPage::m_waitingForRows);
    listen(LeaderboardManager::getLeaderboardByNameSuccessEvent, m_rowsName, &LeaderboardPage::m_waitingForRows);
    listen(LeaderboardManager::getAroundPlayerLeaderboardSuccessEvent, m_options.leaderboardName,
           &LeaderboardPage::m_waitingForPlayer);
    connections +=
        LeaderboardManager::requestFailedEvent.Subscribe([this](const std::string& name) { OnFailure(name); });
}

void LeaderboardPage::Populate(Options options) {
    m_options = std::move(options);
    const ProgressionLeaderboardManager& leagues = ProgressionLeaderboardManager::instance();
    m_rowsName =
        m_options.leaderboardType == LeaderboardType::TopTier
            ? leagues.GetTieredLeaderboardNameKey(m_options.leaderboardName, leagues.GetLeaderboardTopTierIndex())
            : m_options.leaderboardName;
    PopulateLeaderboardCells();
    if (!m_options.leaderboardName.empty() && (rows->GetRowCount() == 0 || IsRefreshDue()))
        QueueDataRequests();
    RefreshStatus();
}

// Asking the backend

void LeaderboardPage::QueueDataRequests() {
    LeaderboardManager& leaderboards = LeaderboardManager::instance();
    m_waitingForRows = true;
    m_waitingForPlayer = m_options.leaderboardType == LeaderboardType::TopTier;
    if (m_waitingForPlayer) {
        leaderboards.QueueGetLeaderboardByName(m_rowsName, 0, m_options.maxResults);
        leaderboards.QueueGetAroundPlayerLeaderboard(m_options.leaderboardName);
    } else {
        leaderboards.QueueGetGlobalLeaderboard(m_rowsName, m_options.maxResults);
    }
    m_hasFailed = false;
    m_askedAt = Clock::Current().GetRealTime();
    s_lastRefreshTimes[m_rowsName] = m_askedAt;
    RefreshStatus();
}

bool LeaderboardPage::IsRefreshDue() const {
    const double* last = s_lastRefreshTimes.Find(m_rowsName);
    const LeaderboardManager& leaderboards = LeaderboardManager::instance();
    const std::string& name = m_options.leaderboardName;
    return m_hasFailed || !last || Clock::Current().GetRealTime() - *last >= REFRESH_BUTTON_CLICK_COOLDOWN_PERIOD ||
           (leaderboards.HasLeaderboardBeenUpdatedAndWaitTimeHasElapsed(name) &&
            leaderboards.GetLeaderboardUpdateTime(name) + leaderboards.GetAfterUpdateWaitPeriod() >= *last);
}

void LeaderboardPage::OnAnswer(const std::string& leaderboardName, const std::string& expectedName,
                               bool LeaderboardPage::*waiting) {
    if (leaderboardName.empty() || leaderboardName != expectedName)
        return;
    this->*waiting = false;
    // The player's place, which is also looked up after each score, doesn't tell that nobody else is there.
    const bool hasOnlyPlace = m_hasFailed && waiting == &LeaderboardPage::m_waitingForPlayer;
    if (IsWaiting() || hasOnlyPlace)
        return;
    m_hasFailed = false;
    PopulateLeaderboardCells();
    int ownRow = -1;
    ProgressionLeaderboardEntryCell::LoadProfiles(*rows, MakeRows(ownRow));
    RefreshStatus();
}

void LeaderboardPage::OnFailure(const std::string& leaderboardName) {
    // The others can be shown without the player's place.
    if (m_waitingForPlayer && leaderboardName == m_options.leaderboardName)
        return OnAnswer(leaderboardName, leaderboardName, &LeaderboardPage::m_waitingForPlayer);
    if (!m_waitingForRows || leaderboardName != m_rowsName)
        return;
    m_waitingForRows = m_waitingForPlayer = false;
    m_hasFailed = true;
    RefreshStatus();
}

void LeaderboardPage::OnTick(float deltaTime) {
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    if (IsWaiting() && Clock::Current().GetRealTime() - m_askedAt > ANSWER_TIMEOUT)
        OnFailure(m_waitingForRows ? m_rowsName : m_options.leaderboardName);
    RefreshStatus();
}

void LeaderboardPage::OnLateTick(float) {
    SetActive(playerLeaderboardEntryCell, !rows->IsWhollyInSight(m_ownRow));
}

// What stands there when there are no rows.
void LeaderboardPage::RefreshStatus() {
    const bool isEmpty = rows->GetRowCount() == 0;
    SetActive(statusPanel, isEmpty);
    SetActive(statusSpinner, isEmpty && IsWaiting());
    SetActive(goToCraftingButton, isEmpty && !IsWaiting() && !m_hasFailed && CraftingManager::instance().IsEnabled() &&
                                      !ViewManager::instance().IsActiveScreen("EventCraftScreen"));
    if (isEmpty && !IsWaiting() && !m_hasFailed && !m_options.emptyLeaderboardMessage.empty())
        SetText(statusText, m_options.emptyLeaderboardMessage);
    else if (isEmpty)
        SetText(statusText,
                LocalizationManager::instance().GetPrefixedText("LeaderboardDialog_", IsWaiting()   ? "Loading"
                                                                                      : m_hasFailed ? "NoAnswer"
                                                                                                    : "Empty"));
}

// Showing the board

const LeaderboardEntryModel* LeaderboardPage::GetOwnEntry() const {
    const LeaderboardModel* board =
        LeaderboardManager::instance().GetLeaderboardModel(m_options.leaderboardName, false);
    return board ? board->currentUserEntry.get() : nullptr;
}

double LeaderboardPage::GetScore(const LeaderboardEntryModel& entry) const {
    return m_options.getScore ? m_options.getScore(entry) : entry.score;
}

std::shared_ptr<LeaderboardEntryCellOptions> LeaderboardPage::MakeRow(
    std::shared_ptr<const LeaderboardEntryModel> entry) const {
    auto row = std::make_shared<LeaderboardEntryCellOptions>();
    row->score = entry ? GetScore(*entry) : 0;
    row->scoreIcon = m_options.scoreIcon;
    row->leaderboardEntry = std::move(entry);
    return row;
}

CellDatas LeaderboardPage::MakeRows(int& ownRow) const {
    CellDatas cellDatas;
    const LeaderboardModel* model = LeaderboardManager::instance().GetLeaderboardModel(m_rowsName, false);
    if (!model)
        return cellDatas;
    int last = 0;
    const std::string& ownId = PlayFabManager::instance().playFabId;
    const auto add = [&](const std::shared_ptr<LeaderboardEntryModel>& entry) {
        if (entry->playFabId == ownId)
            ownRow = static_cast<int>(cellDatas.size());
        last = entry->position;
        cellDatas.push_back(MakeRow(entry));
    };
    if (m_options.leaderboardType == LeaderboardType::TopTier) {
        std::ranges::for_each(model->topTierEntries, add);
        return cellDatas;
    }
    std::ranges::for_each(model->globalEntries, add);
    const LeaderboardEntryModels& around = model->aroundPlayerEntries;
    if (cellDatas.empty() || ownRow >= 0 || around.empty())
        return cellDatas;
    if (around.front()->position > last + 1)
        cellDatas.push_back(MakeRow(nullptr));
    for (const auto& entry : around)
        if (entry->position > last)
            add(entry);
    return cellDatas;
}

std::vector<SceneObject*> LeaderboardPage::GetMovingParts() const {
    std::vector<SceneObject*> parts = rows->GetVisibleRows();
    if (playerLeaderboardEntryCell)
        parts.push_back(&playerLeaderboardEntryCell->GetObject());
    return parts;
}

void LeaderboardPage::PopulateLeaderboardCells() {
    m_ownRow = -1;
    CellDatas cellDatas = MakeRows(m_ownRow);
    const bool hasRows = !cellDatas.empty();
    rows->PopulateCells(std::move(cellDatas));
    if (hasRows && m_scrollsToPlayer) {
        rows->ScrollTo(std::max(m_ownRow, 0));
        m_scrollsToPlayer = IsWaiting();  // the rows that are known already may have changed
    }
    const LeaderboardEntryModel* own = GetOwnEntry();
    if (playerLeaderboardEntryCell)
        playerLeaderboardEntryCell->Populate(LeaderboardEntryCellOptions::MakeOwn(
            m_options.leaderboardName, own ? GetScore(*own) : 0, m_options.scoreIcon));
    filledEvent.Raise();
}

void LeaderboardPage::OnGoToCraftingButtonClicked() {
    DialogHelper::DisplayCraftingDialog(ClassName(*this));
}

}  // namespace wendlow
