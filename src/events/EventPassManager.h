#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class EventPassManager : public BaseManager<EventPassManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
};

}  // namespace wendlow
