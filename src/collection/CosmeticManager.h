#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

enum class ObjectiveUpdateEvent;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class CosmeticManager : public BaseManager<CosmeticManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent) {}
};

}  // namespace wendlow
