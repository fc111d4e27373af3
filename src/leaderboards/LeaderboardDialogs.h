#pragma once

namespace wendlow {

class UserEventScheduleConfig;

// Stand-in: the dialogs of the leaderboards don't exist yet.
namespace DialogHelper {

// Of a live event's leaderboard, or that of the main game.
inline void DisplayLeaderboardDialog(const UserEventScheduleConfig*) {}
inline void DisplayPlayerOfTheWeek(bool /* hideCurrentDialog */) {}

}  // namespace DialogHelper

}  // namespace wendlow
