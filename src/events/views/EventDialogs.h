#pragma once

namespace wendlow {

class MicroeventEndDialog;
class MicroeventInfoDialog;
class MicroeventLeaderboardDialog;
struct MicroeventEndDialogOptions;

namespace DialogHelper {

// What runs now, and how the last one ended.
MicroeventInfoDialog* DisplayMicroevent(bool hideCurrentDialog);
MicroeventEndDialog* DisplayMicroeventEnd(MicroeventEndDialogOptions options, bool hideCurrentDialog);

MicroeventLeaderboardDialog* DisplayMicroeventLeaderboard(bool hideCurrentDialog);

// Stand-in: live events with achievements don't exist yet.
inline void DisplayEventAchievements(bool /* hideCurrentDialog */) {}

}  // namespace DialogHelper

}  // namespace wendlow
