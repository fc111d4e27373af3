#include "events/views/MicroeventInfoDialog.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"
#include "events/views/EventDialogs.h"
#include "events/views/MicroeventLeaderboardDialog.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventScoringCell)
WENDLOW_REGISTER(MicroeventInfoDialog)
WENDLOW_METHOD(MicroeventInfoDialog, OnPressGoToRanking)
WENDLOW_METHOD(MicroeventInfoDialog, OnInfoClick)
WENDLOW_METHOD(MicroeventInfoDialog, OnScoreClick)

void MicroeventScoringCell::Populate(const MicroeventScoringInfo& info) {
    SetText(descText, info.infoString);
    SetText(pointsText, "+" + std::to_string(info.points));
    SetSprite(pointsIconImage, MicroeventManager::instance().GetMicroeventIcon());
    SetActive(descImage, info.scoreSprite != nullptr);
    if (info.scoreSprite)
        SetSprite(descImage, info.scoreSprite);
}

void MicroeventScoringCell::OnEnabled() {
    StartRoutine(ShowPicture());
}

Routine MicroeventScoringCell::ShowPicture() {
    SetBehaviourEnable(descImage, false);
    co_await WaitSeconds(1);
    SetBehaviourEnable(descImage, true);
}

void MicroeventInfoDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += LeaderboardManager::getGlobalLeaderboardSuccessEvent.Subscribe([this](const std::string& name) {
        if (name == MicroeventManager::instance().GetMicroeventLeaderboardName())
            RefreshPlayer();
    });
    pageScroller->onPageChangeStart.Add([this] { OnPageChangeStart(); });
    pageScroller->onPageChangeEnd.Add([this](int page) { OnPageChangeEnd(page); });
}

void MicroeventInfoDialog::Populate() {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string name = microevents.GetMicroeventName();
    SetTitleText(texts.GetPrefixedText("Title_", name));
    SetText(microeventsInfoText, texts.GetPrefixedText("Description_", name));
    SetSprite(bannerImage, microevents.GetMicroeventBanner());
    OnPageChangeEnd(0);
    RefreshTimerText();
    RefreshPlayer();
    LeaderboardManager& leaderboards = LeaderboardManager::instance();
    leaderboards.SetUseShortLeaderboardOverride(microevents.GetMicroeventLeaderboardName(), true);
    leaderboards.QueueGetGlobalLeaderboard(microevents.GetMicroeventLeaderboardName(),
                                           MicroeventLeaderboardDialog::SIZE);
    for (const MicroeventScoringInfo& info : microevents.GetScoringInfo())
        ViewLibrary::Copy(*scoringCell, scoringContainer).GetComponent<MicroeventScoringCell>()->Populate(info);
}

void MicroeventInfoDialog::OnTick(float deltaTime) {
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    RefreshTimerText();
}

// The player's place is the last one known until the backend has answered.
void MicroeventInfoDialog::RefreshPlayer() {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const std::string board = microevents.GetMicroeventLeaderboardName();
    const LeaderboardModel* model = LeaderboardManager::instance().GetLeaderboardModel(board, false);
    const bool isOnBoard = model && model->currentUserEntry;
    SetActive(rankingButton, model && !model->globalEntries.empty());
    SetActive(emptyLeaderboardEntryCell, !isOnBoard);
    SetActive(playerLeaderboardEntryCell, isOnBoard);
    playerLeaderboardEntryCell->Populate(
        LeaderboardEntryCellOptions::MakeOwn(board, microevents.GetProgressPoints(), microevents.GetMicroeventIcon()));
}

void MicroeventInfoDialog::OnPageChangeStart() {
    SetActive(infoButton, false);
    SetActive(scoreButton, false);
}

void MicroeventInfoDialog::OnPageChangeEnd(int page) {
    SetActive(infoButton, page == 1);
    SetActive(scoreButton, page == 0);
}

void MicroeventInfoDialog::OnInfoClick() {
    pageScroller->SetPage(0);
}

void MicroeventInfoDialog::OnScoreClick() {
    pageScroller->SetPage(1);
}

void MicroeventInfoDialog::OnPressGoToRanking() {
    Close();
    DialogHelper::DisplayMicroeventLeaderboard(true);
}

void MicroeventInfoDialog::RefreshTimerText() {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const int64_t left = microevents.GetTimeLeftToEnd();
    if (left < 1)
        return;
    SetText(timerText, LocalizationManager::instance().FormatTimeLeft(left, 4));
    if (!timerProgressBar)
        return;
    const int64_t duration = microevents.GetEndTimestamp() - microevents.GetStartTimestamp();
    timerProgressBar->SetMaxValue(duration);
    timerProgressBar->SetCurrentValue(duration - left);
}

}  // namespace wendlow
