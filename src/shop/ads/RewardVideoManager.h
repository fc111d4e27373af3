#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class RewardVideoManager : public BaseManager<RewardVideoManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    bool CanDisplayRewardVideo(std::string_view) const { return false; }
    void GrantVideoRewards(std::string_view) {}
};

}  // namespace wendlow
