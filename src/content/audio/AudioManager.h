#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class AudioManager : public BaseManager<AudioManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    void MuteMusic(bool) {}
    void MuteEffects(bool) {}
};

}  // namespace wendlow
