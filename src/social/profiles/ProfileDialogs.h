#pragma once

namespace wendlow::DialogHelper {

// Stand-in: players have no profiles to look at yet.
inline void DisplayPlayerProfileDialog(bool /* useLocalPlayer */, bool /* hideCurrentDialog */) {}

}  // namespace wendlow::DialogHelper
