#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class EnvironmentManager : public BaseManager<EnvironmentManager> {
public:
    void Initialize() { initialized = true; }
};

}  // namespace wendlow
