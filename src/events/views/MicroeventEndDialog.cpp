#include "events/views/MicroeventEndDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/views/MicroeventMilestoneBar.h"
#include "events/views/MicroeventPrizes.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventEndDialog)
WENDLOW_METHOD(MicroeventEndDialog, OnAcceptClick)

void MicroeventEndDialog::Populate(Options options) {
    m_options = std::move(options);
    const MicroeventManager& microevents = MicroeventManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    SetTitleText(texts.GetPrefixedText("Title_", microevents.GetMicroeventName()));
    SetText(microeventsInfoText, texts.GetText("Microevent_Ends_Info"));
    SetText(microeventsThankYouText, texts.GetText("Microevent_Ends_Thank_You"));
    SetSprite(bannerImage, microevents.GetMicroeventBanner());
    SetText(scoreText, StringUtil::FormatInt(microevents.GetProgressPoints()));
    SetSprite(scoreIcon, microevents.GetMicroeventIcon());
    if (milestone)
        milestone->Populate(microevents.GetMicroeventIcon(), m_options.milestoneInfo, microevents.GetProgressPoints());
    ConfirmPosition();
}

// Stand-in: the leaderboard is taken as it is known; asking the server for its last state comes with leaderboards.
void MicroeventEndDialog::ConfirmPosition() {
    const LeaderboardModel* leaderboard =
        LeaderboardManager::instance().GetLeaderboardModel(m_options.leaderboardName, false);
    const LeaderboardEntryModel* entry = leaderboard ? leaderboard->currentUserEntry.get() : nullptr;
    if (prizes) {
        SetActive(prizes, !m_options.prizeList.empty());
        prizes->Populate(m_options.prizeList, entry ? entry->position : MicroeventPrizes::NO_POSITION);
    }
    if (entry && m_options.onLeaderboardConfirmed)
        m_options.onLeaderboardConfirmed(entry->position);
}

void MicroeventEndDialog::OnClosed() {
    const std::function<void()> onDialogClosed = std::move(m_options.onDialogClosed);
    BaseDialog::OnClosed();
    if (onDialogClosed)
        onDialogClosed();
}

}  // namespace wendlow
