#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class GuildManager : public BaseManager<GuildManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    // Whether the village knows guilds at all; hides the component's own question.
    virtual bool IsEnabled() const { return false; }
    virtual void OpenGuildDialog() {}
};

}  // namespace wendlow
