#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class GachaBoxManager : public BaseManager<GachaBoxManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    int GetPullsLeft(std::string_view) const { return 0; }
    // Pulls everything there is, or puts all of it back. False for an unknown box.
    bool MaxOutPulls(std::string_view) { return false; }
    bool ClearPulls(std::string_view) { return false; }
    // Empty when the mode has no such box.
    std::string GetGachaBoxName(int, GameMode = GameMode::None) const { return {}; }
    bool IsGachaBoxCompleted(std::string_view) const { return false; }
    bool SetGachaBoxCompleted(std::string_view, bool) { return false; }
};

}  // namespace wendlow
