#include "leaderboards/LeaderboardDialogs.h"

#include "core/startup/GameManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventDialogs.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/EventWinnersDialogs.h"
#include "leaderboards/views/ProgressionLeaderboardDialog.h"
#include "leaderboards/views/TieredLeaderboardDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

ProgressionLeaderboardDialog* DisplayProgressionLeaderboardDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<ProgressionLeaderboardDialog>(hideCurrentDialog);
}

TieredLeaderboardDialog* DisplayTieredLeaderboardDialog(bool hideCurrentDialog) {
    const UserEventScheduleConfig* schedule = ProgressionLeaderboardManager::instance().GetScheduleWithLeagues();
    if (!schedule)
        return nullptr;
    if (HasNewEventViews())
        return ViewManager::instance().OpenDialog<TieredLeaderboardDialog>(hideCurrentDialog, schedule);
    return ViewManager::instance().OpenDialog<TieredLeaderboardDialogOld>(hideCurrentDialog, schedule);
}

void DisplayLeaderboardDialog(const UserEventScheduleConfig* schedule) {
    const bool hasLeagues =
        schedule && ProgressionLeaderboardManager::instance().IsEventScheduleLeaderboardTiered(schedule->name);
    if (hasLeagues && GameManager::instance().gameMode == GameMode::UserEvent)
        DisplayTieredLeaderboardDialog(true);
    else
        DisplayProgressionLeaderboardDialog(true);
}

PlayerOfTheWeekDialog* DisplayPlayerOfTheWeek(bool hideCurrentDialog) {
    UserEventManager::instance().SetHasNewPlayerOfTheWeek(false);
    return ViewManager::instance().OpenDialog<PlayerOfTheWeekDialog>(hideCurrentDialog);
}

EventWinnerDialog* DisplayEventWinnerDialog(std::shared_ptr<ConfirmDialog::Options> options, bool hideCurrentDialog) {
    options->disableBackgroundClick = true;
    return ViewManager::instance().OpenDialog<EventWinnerDialog>(hideCurrentDialog, std::move(options));
}

HallOfFameDialog* DisplayHallOfFame(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<HallOfFameDialog>(hideCurrentDialog);
}

}  // namespace wendlow::DialogHelper
