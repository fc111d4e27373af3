#pragma once

#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"

namespace wendlow {

class MicroeventLocator;
struct Sprite;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class MicroeventManager : public BaseManager<MicroeventManager> {
public:
    static inline Event<> onMicroeventStarted;

    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine PreReset(bool) { return {}; }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    virtual bool IsMicroeventActive() const { return false; }
    const Sprite* GetMicroeventIcon() const { return nullptr; }
    // The board's places where a micro-event is announced.
    void RegisterMicroeventPromoGameboardLocations(const std::vector<Ref<MicroeventLocator>>&) {}
};

}  // namespace wendlow
