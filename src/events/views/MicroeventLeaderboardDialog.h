#pragma once

#include "leaderboards/views/BaseLeaderboardDialog.h"

namespace wendlow {

// Who has scored how much in the running micro-event.
class MicroeventLeaderboardDialog : public BaseLeaderboardDialog {
public:
    static constexpr int SIZE = 200;

    void Populate();
    void OpenMicroEvents();

private:
    WENDLOW_DESCRIBE(MicroeventLeaderboardDialog, (BaseLeaderboardDialog), ())
};

}  // namespace wendlow
