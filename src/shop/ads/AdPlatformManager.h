#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class AdPlatformManager : public BaseManager<AdPlatformManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    static bool IsRewardVideoAvailable() { return false; }
};

}  // namespace wendlow
