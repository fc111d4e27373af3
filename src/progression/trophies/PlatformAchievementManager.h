#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class PlatformAchievementManager : public BaseManager<PlatformAchievementManager> {
public:
    Routine UpdatePlatformAchievementStatus() { return {}; }
};

}  // namespace wendlow
