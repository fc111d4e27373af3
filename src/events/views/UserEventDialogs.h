#pragma once

#include "events/UserEventResult.h"

namespace wendlow {

class BaseDialog;
class ProgressionLeaderboardEntryCell;
class UserEventCompleteDialog;
class UserEventInfoDialog;
class UserEventMilestonesDialog;
class UserEventScheduleConfig;
class UserEventTemplateConfig;
class WelcomeBackEventDialog;
struct WelcomeBackDialogOptions;

namespace DialogHelper {

// In the main game, a dialog about an event looks as dialogs do there.
void FrameLikeEvent(const BaseDialog& dialog, const UserEventTemplateConfig& event);
// The player's row on the event's board. False when the player has never been there.
bool ShowOwnRow(ProgressionLeaderboardEntryCell* cell, const UserEventScheduleConfig& schedule, int knownPlace = 0);
// The live event that runs or comes next, and the way there.
UserEventInfoDialog* DisplayUserEventInfoDialog(bool hideCurrentDialog);
// Shown in a live event in place of the village's dialog.
WelcomeBackEventDialog* DisplayWelcomeBackEventDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                      bool hideCurrentDialog);
// Within an event: what can be reached, and the way home.
UserEventMilestonesDialog* DisplayUserEventMilestonesDialog(bool hideCurrentDialog);
// Unless an experiment brings back the older ones.
bool HasNewEventViews();
// Whether the game may offer the event pass, here or for the event to come.
bool IsEventPassEnabled();
// What an event that is over has brought: the league that the player has reached, and the rest.
bool DisplayLeagueOfUserEvent(const UserEventResult& result, std::function<void()> onClosed);
UserEventCompleteDialog* DisplayUserEventCompleteDialog(const UserEventResult& result, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
