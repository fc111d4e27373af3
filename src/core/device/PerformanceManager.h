#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class PerformanceManager : public BaseManager<PerformanceManager> {
public:
    Routine PreInitialize() { return {}; }
    void InitializeTracking() {}
};

}  // namespace wendlow
