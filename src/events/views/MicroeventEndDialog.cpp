#include "events/views/MicroeventEndDialog.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/MicroeventPayout.h"
#include "events/views/MicroeventMilestoneBar.h"
#include "events/views/MicroeventPrizes.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "messaging/inbox/InboxDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventEndDialog)
WENDLOW_METHOD(MicroeventEndDialog, OnAcceptClick)
WENDLOW_METHOD(MicroeventEndDialog, OnGoToInbox)

void MicroeventEndDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += MicroeventPayout::decidedEvent.Subscribe([this](const std::string& leaderboardName, int position) {
        if (leaderboardName == m_options.leaderboardName)
            OnPlaceDecided(position);
    });
}

void MicroeventEndDialog::Populate(Options options) {
    m_options = std::move(options);
    const MicroeventManager& microevents = MicroeventManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    SetTitleText(texts.GetPrefixedText("Title_", microevents.GetMicroeventName()));
    m_score = microevents.GetProgressPoints();
    m_scoreIcon = microevents.GetMicroeventIcon();
    const bool hasTakenPart = m_score > 0;
    SetText(microeventsInfoText, texts.GetText(hasTakenPart ? "Microevent_Ends_Info" : "Microevent_Ends_Missed"));
    SetText(microeventsThankYouText, texts.GetText(hasTakenPart ? "Microevent_Ends_Counting" : "Microevent_Ends_Next"));
    SetSprite(bannerImage, microevents.GetMicroeventBanner());
    SetText(prizesText, texts.GetText("Microevent_Ends_Prizes"));
    SetActive(inboxButton, false);
    if (milestone)
        milestone->Populate(m_scoreIcon, m_options.milestoneInfo, m_score);
    if (prizes)
        prizes->Populate(m_options.prizeList, MicroeventPrizes::NO_POSITION);
    SetActive(milestone, hasTakenPart);
    SetActive(prizesText, hasTakenPart);
    SetActive(prizes, hasTakenPart);
    SetActive(playerLeaderboardEntryCell, hasTakenPart);
    ShowPlayer({});  // the place that is known may be an old one
}

void MicroeventEndDialog::ShowPlayer(const std::string& leaderboardName) {
    playerLeaderboardEntryCell->Populate(LeaderboardEntryCellOptions::MakeOwn(leaderboardName, m_score, m_scoreIcon));
}

void MicroeventEndDialog::OnPlaceDecided(int position) {
    const bool hasWon =
        std::ranges::any_of(m_options.prizeList, [&](const auto& prize) { return prize.Holds(position); });
    if (prizes)
        prizes->Populate(m_options.prizeList, position);
    const LocalizationManager& texts = LocalizationManager::instance();
    SetActive(inboxButton, hasWon);
    SetText(prizesText, texts.GetText(hasWon ? "Microevent_Ends_Prizes" : "Microevent_Ends_NoPrize"));
    SetText(microeventsThankYouText, texts.GetText(hasWon ? "Microevent_Ends_Prize" : "Microevent_Ends_Thank_You"));
    ShowPlayer(m_options.leaderboardName);
}

void MicroeventEndDialog::OnGoToInbox() {
    Close();
    ViewManager::instance().OpenDialog<InboxDialog>(true);
}

void MicroeventEndDialog::OnClosed() {
    const std::function<void()> onDialogClosed = std::move(m_options.onDialogClosed);
    BaseDialog::OnClosed();
    if (onDialogClosed)
        onDialogClosed();
}

}  // namespace wendlow
