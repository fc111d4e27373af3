#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

class TradeConfig;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class TradeManager : public BaseManager<TradeManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    const TradeConfig* GetConfig() const { return nullptr; }
    bool IsEnabledAndUnlocked() const { return false; }
};

}  // namespace wendlow
