#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class AdTrackingManager : public BaseManager<AdTrackingManager> {
public:
    Routine PreInitialize() { return {}; }
};

}  // namespace wendlow
