#include "economy/resources/ResourceManager.h"

namespace wendlow {

// Stand-in: only the steps run.
Routine ResourceManager::PreInitialize() {
    return {};
}

Routine ResourceManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine ResourceManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

}  // namespace wendlow
