#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class IdleManager : public BaseManager<IdleManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void Pause() {}
    void Unpause() {}
};

}  // namespace wendlow
