#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class EventWinnerDialog;
class HallOfFameDialog;
class PlayerOfTheWeekDialog;
class ProgressionLeaderboardDialog;
class TieredLeaderboardDialog;
class UserEventScheduleConfig;

namespace DialogHelper {

// The board of the village in which the player is, or of the live event.
ProgressionLeaderboardDialog* DisplayProgressionLeaderboardDialog(bool hideCurrentDialog);
// Of the live event that is played, else of the last one; null when it has no leagues.
TieredLeaderboardDialog* DisplayTieredLeaderboardDialog(bool hideCurrentDialog);
// Of a live event, or that of the main game.
void DisplayLeaderboardDialog(const UserEventScheduleConfig* schedule);
// Who has won the last live event, and those before.
PlayerOfTheWeekDialog* DisplayPlayerOfTheWeek(bool hideCurrentDialog);
EventWinnerDialog* DisplayEventWinnerDialog(std::shared_ptr<ConfirmDialog::Options> options, bool hideCurrentDialog);
HallOfFameDialog* DisplayHallOfFame(bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
