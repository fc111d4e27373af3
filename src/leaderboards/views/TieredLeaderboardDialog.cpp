#include "leaderboards/views/TieredLeaderboardDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/LeaderboardPage.h"
#include "leaderboards/views/LeaderboardPageScroller.h"
#include "leaderboards/views/TieredRewardsPage.h"
#include "ui/shell/BaseDialogFrame.h"

namespace wendlow {

WENDLOW_REGISTER(TieredLeaderboardDialog)
WENDLOW_REGISTER(TieredLeaderboardDialogOld)
WENDLOW_METHOD(TieredLeaderboardDialog, OnRefreshButtonClick)
WENDLOW_METHOD(TieredLeaderboardDialog, OnPreviousButtonClick)
WENDLOW_METHOD(TieredLeaderboardDialog, OnNextButtonClick)

void TieredLeaderboardDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += leaderboardPageScroller->onSelectionChangeStartEvent.Subscribe([this] { OnPageChangeStart(); });
    connections += leaderboardPageScroller->onSelectionChangeEndEvent.Subscribe([this](int) {
        OnPageChangeEnd();
        if (!GetCurrentBoard() && m_hasOwnBoard)
            tieredRewardsPage->OpenOwnLeague();
    });
    connections += tieredRewardsPage->cachedTierIndexUpdated.Subscribe([this](int tier) {
        m_cachedTierIndex = tier;
        RefreshDialogTierDependentArt();
    });
    for (LeaderboardPage* page : {eventLeaderboardPage.Get(), topTierLeaderboardPage.Get()})
        connections += page->filledEvent.Subscribe([this] { RefreshPosition(); });
}

// Whoever is in the highest league has the same rows on both boards, and needs only the one. So does whoever looks back
// from the main game.
void TieredLeaderboardDialog::Populate(const UserEventScheduleConfig* schedule) {
    m_schedule = schedule;
    m_leaderboardName = schedule->GetProgressionLeaderboardName(true);
    const LeaderboardModel* board = GetModel();
    m_cachedTierIndex = board ? board->GetPlayerLeaderboardTier() : -1;
    const int top = ProgressionLeaderboardManager::instance().GetLeaderboardTopTierIndex();
    std::vector<Ref<BaseDialogPage>> pages{tieredRewardsPage.Get(), topTierLeaderboardPage.Get()};
    const bool isOnTheWay = GameManager::instance().gameMode == GameMode::UserEvent;
    m_hasOwnBoard = isOnTheWay && m_cachedTierIndex != top;
    SetActive(eventLeaderboardPage, m_hasOwnBoard);
    if (m_hasOwnBoard) {
        pages.insert(pages.begin(), eventLeaderboardPage.Get());
        PopulateBoard(*eventLeaderboardPage, false);
    } else if (isOnTheWay) {
        std::swap(pages.front(), pages.back());  // the player's places come first
    } else {
        LeaderboardManager& leaderboards = LeaderboardManager::instance();
        const ProgressionLeaderboardManager& leagues = ProgressionLeaderboardManager::instance();
        leaderboards.SetUseShortLeaderboardOverride(m_leaderboardName, true);
        leaderboards.SetUseShortLeaderboardOverride(leagues.GetTieredLeaderboardNameKey(m_leaderboardName, top), true);
    }
    PopulateBoard(*topTierLeaderboardPage, true);
    tieredRewardsPage->Populate(*schedule);
    if (const UserEventTemplateConfig* event = UserEventManager::instance().GetEventTemplate(schedule->name))
        SetSprite(eventIcon, event->GetIcon());
    leaderboardPageScroller->SetPages(std::move(pages));
    RefreshPosition();
    OnPageChangeEnd();
}

void TieredLeaderboardDialog::PopulateBoard(LeaderboardPage& page, bool isTopTier) {
    const ProgressionLeaderboardConfig* config = m_schedule->GetProgressionLeaderboardConfig();
    LeaderboardPage::Options options;
    options.leaderboardType =
        isTopTier ? LeaderboardPage::LeaderboardType::TopTier : LeaderboardPage::LeaderboardType::Global;
    options.leaderboardName = m_leaderboardName;
    options.maxResults = isTopTier && config ? config->topTierLeaderboardResultsCount
                                             : ProgressionLeaderboardManager::instance().GetGlobalResultsCount();
    options.scoreIcon = SpriteManager::instance().LoadPrefixedSprite(
        "ResourceIcon_", fmt::format("{}_{}", ResourceName::LEADERBOARD_TOKEN, m_schedule->templateName));
    options.getScore = [schedule = m_schedule](const LeaderboardEntryModel& entry) {
        const auto score = ProgressionLeaderboardManager::instance().DecryptScore(entry.score, schedule);
        return score ? score->GetDecryptedValue(0) : 0;
    };
    options.emptyLeaderboardMessage = LocalizationManager::instance().GetPrefixedText(
        "InfoMessage_", isTopTier ? "TopTierLeaderboardEmpty" : "EventLeaderboardEmpty");
    page.Populate(std::move(options));
}

void TieredLeaderboardDialog::OnRefreshButtonClick() {
    if (LeaderboardPage* board = GetCurrentBoard())
        board->QueueDataRequests();
    tieredRewardsPage->QueueGetPlayerTierDataRequest();
    RefreshButton();
}

// Pages

void TieredLeaderboardDialog::OnPreviousButtonClick() {
    leaderboardPageScroller->OnPreviousButtonClicked();
}

void TieredLeaderboardDialog::OnNextButtonClick() {
    leaderboardPageScroller->OnNextButtonClicked();
}

void TieredLeaderboardDialog::OnPageChangeStart() {
    for (Button* button : {prevButton.Get(), nextButton.Get(), refreshButton.Get()})
        SetActive(button, false);
}

void TieredLeaderboardDialog::OnPageChangeEnd() {
    const int page = leaderboardPageScroller->GetCurrentPageIndex();
    SetActive(prevButton, page > 0);
    SetActive(nextButton, page < leaderboardPageScroller->GetLastPageIndex());
    SetActive(refreshButton, GetCurrentBoard() != nullptr);
    SetTieredLeaderboardDialogTitleText();
    RefreshDialogTierDependentArt();
    RefreshButton();
}

LeaderboardPage* TieredLeaderboardDialog::GetCurrentBoard() const {
    return dynamic_cast<LeaderboardPage*>(leaderboardPageScroller->GetCurrentPage());
}

void TieredLeaderboardDialog::SetTieredLeaderboardDialogTitleText() {
    const LeaderboardPage* board = GetCurrentBoard();
    const char* key = !board                            ? "RewardsPage"
                      : board == topTierLeaderboardPage ? "TopTierLeaderboardPage"
                      : m_cachedTierIndex >= 0          ? "EventLeaderboardPage"
                                                        : "EventLeaderboardPageDefault";
    const int top = ProgressionLeaderboardManager::instance().GetLeaderboardTopTierIndex();
    SetTitleText(LocalizationManager::instance().GetPrefixedText(
        "DialogTitle_", std::string(ClassName(*this)) + "_" + key,
        {{"tierName", Leagues::LocalizeName(m_cachedTierIndex)}, {"topTierName", Leagues::LocalizeName(top)}}));
}

// The player

const LeaderboardModel* TieredLeaderboardDialog::GetModel() const {
    return LeaderboardManager::instance().GetLeaderboardModel(m_leaderboardName, false);
}

// In the colours of the league that is shown: the player's, or the highest one.
void TieredLeaderboardDialog::RefreshDialogTierDependentArt() {
    const bool isTop = GetCurrentBoard() == topTierLeaderboardPage;
    const int tier = isTop ? ProgressionLeaderboardManager::instance().GetLeaderboardTopTierIndex() : m_cachedTierIndex;
    const SpriteManager& sprites = SpriteManager::instance();
    const std::string league = tier > 0 ? "_League_" + std::to_string(tier) : "";  // the lowest one has the usual frame
    frame()->SetBackground(sprites.LoadPrefixedSpriteForCurrentGameMode("Dialog_", "Background" + league));
    frame()->SetHeader(sprites.LoadPrefixedSpriteForCurrentGameMode("Dialog_", "Header" + league));
    SetActive(tierIcon, tier >= 0);
    SetSprite(tierIcon, Leagues::GetIcon(std::max(tier, 0)));
    SetActive(eventIcon, isTop);
    const std::string own = Leagues::LocalizeName(m_cachedTierIndex);
    SetText(tierNameText,
            own.empty() || tier == m_cachedTierIndex
                ? own
                : LocalizationManager::instance().GetText("TieredLeaderboardDialog_OwnLeague", {{"tierName", own}}));
}

void TieredLeaderboardDialog::RefreshPosition() {
    const LeaderboardModel* board = GetModel();
    const LeaderboardEntryModel* own = board ? board->currentUserEntry.get() : nullptr;
    SetText(positionText, LeaderboardPage::LocalizePosition(own));
}

void TieredLeaderboardDialog::OnTick(float deltaTime) {
    if (m_intervalTimer.Passes(deltaTime))
        RefreshButton();
}

void TieredLeaderboardDialog::RefreshButton() {
    const LeaderboardPage* board = GetCurrentBoard();
    SetInteractable(refreshButton, board && board->CanRefresh());
}

}  // namespace wendlow
