#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class TrophyManager : public BaseManager<TrophyManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    // Tiers of one trophy; 0: none.
    int GetClaimedTier(std::string_view, std::string_view, GameMode = GameMode::None) const { return 0; }
    void SetClaimedTier(std::string_view, std::string_view, int, GameMode = GameMode::None) {}
    // Summed over all trophies of a type.
    int GetAchievedTrophyCount(std::string_view) const { return 0; }
    int GetMaxTrophyCount(std::string_view) const { return 0; }
    int GetClaimedTrophyCount(std::string_view) const { return 0; }
};

}  // namespace wendlow
