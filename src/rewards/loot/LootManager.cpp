#include "rewards/loot/LootManager.h"

namespace wendlow {

Routine LootManager::PreInitialize() {
    return {};
}

Routine LootManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine LootManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

}  // namespace wendlow
