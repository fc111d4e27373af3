#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

enum class WorkerRarity;

// Stand-in: the profile is kept with the player, but nobody else sees it yet.
class ProfileManager : public BaseManager<ProfileManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    // Never lowers it.
    void SetProfilePrestigeLevel(int level);
    void SetSoftWallLeaderboardName(std::string_view name);
    void SetWorkerUnlockedCount(WorkerRarity, int, GameMode = GameMode::None) {}
    void IncrementWorkerUnlockedCount(WorkerRarity, int, GameMode = GameMode::None) {}
    void SetWorkerSkinUnlockedCount(int) {}
    void IncrementWorkerSkinUnlockedCount(int) {}
    int GetOwnedCosmeticsCount() const { return 0; }
    void SetProfileLastLoginTime(int64_t) {}
};

}  // namespace wendlow
