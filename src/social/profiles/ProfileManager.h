#pragma once

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

enum class WorkerRarity;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class ProfileManager : public BaseManager<ProfileManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void SetWorkerUnlockedCount(WorkerRarity, int, GameMode = GameMode::None) {}
    void IncrementWorkerUnlockedCount(WorkerRarity, int, GameMode = GameMode::None) {}
    void SetWorkerSkinUnlockedCount(int) {}
    void IncrementWorkerSkinUnlockedCount(int) {}
    int GetOwnedCosmeticsCount() const { return 0; }
    void SetProfileLastLoginTime(int64_t) {}
};

}  // namespace wendlow
