#include "economy/prestige/PrestigeManager.h"

namespace wendlow {

// Stand-in: only the steps run.
Routine PrestigeManager::PreInitialize() {
    return {};
}

Routine PrestigeManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine PrestigeManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

}  // namespace wendlow
