#include "economy/traits/TraitManager.h"

namespace wendlow {

// Stand-in: only the steps run.
Routine TraitManager::PreInitialize() {
    return {};
}

Routine TraitManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine TraitManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

void TraitManager::OnDestroyed() {}

}  // namespace wendlow
