#pragma once

#include <string>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class InboxManager : public BaseManager<InboxManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    bool HasUnclaimedInboxItems() const { return false; }
    bool isAdminInboxDirty = false;
    std::string SerializeAdminInbox() const { return {}; }
};

}  // namespace wendlow
