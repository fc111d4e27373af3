#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class UserManager : public BaseManager<UserManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void SetTimer(std::string_view, int64_t, GameMode) {}
    bool GetFlag(std::string_view, GameMode, bool fallback) const { return fallback; }
    bool SetFlag(std::string_view, bool, GameMode) { return false; }
};

}  // namespace wendlow
