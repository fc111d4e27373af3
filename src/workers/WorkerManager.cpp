#include "workers/WorkerManager.h"

namespace wendlow {

Routine WorkerManager::PreInitialize() {
    return {};
}

Routine WorkerManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine WorkerManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

void WorkerManager::OnCreated() {}

}  // namespace wendlow
