#pragma once

#include <functional>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class SessionManager : public BaseManager<SessionManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() { return {}; }
    Routine Reset() { return {}; }
    Routine WaitForSaveComplete() { return {}; }
    // The callback hears whether the state has been saved.
    void SaveUserImmediately(std::function<void(bool saved)> callback, bool) { callback(false); }
    void RecordFirstSessionWithFullDLC(std::string_view) {}
};

}  // namespace wendlow
