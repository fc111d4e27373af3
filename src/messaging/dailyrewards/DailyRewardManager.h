#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class DailyRewardManager : public BaseManager<DailyRewardManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    // Unclaimed rewards went to the inbox, and the player hasn't been told.
    bool shouldShowAlertForInboxedRewards = false;
    virtual bool IsEnabledAndUnlocked() const { return false; }
    virtual int GetUnclaimedRewardsCount() const { return 0; }
    bool HasUnclaimedRewards() const { return GetUnclaimedRewardsCount() > 0; }
    bool HasMissedDay() const { return false; }
    virtual void ShowInboxedRewardsAlert(bool /* nextFrame */, bool /* waitActiveDlgClosed */) {}
};

}  // namespace wendlow
