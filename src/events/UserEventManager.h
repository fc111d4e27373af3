#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class UserEventManager : public BaseManager<UserEventManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    bool CanActivateEvent(std::string_view) const { return false; }
    bool TryActivateEvent(std::string_view) { return false; }
    void DeactivateEvent() {}
    bool HasActivatedEvent() const { return false; }
    std::string GetActivatedTemplateName() const { return {}; }
    std::string GetActivatedScheduleName() const { return {}; }
};

}  // namespace wendlow
