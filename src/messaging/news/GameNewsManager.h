#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class GameNewsManager : public BaseManager<GameNewsManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    void SetLastArticleSeen() {}
};

}  // namespace wendlow
