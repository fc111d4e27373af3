#pragma once

#include <memory>
#include <string>

#include "core/managers/BaseManager.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class InboxItemModel;
class RectTransform;

enum class InboxType { None, Admin, Default, UserEvent };
WENDLOW_DESCRIBE_ENUM(InboxType, None, Admin, Default, UserEvent)

// Stand-in: items are kept with the player, but nothing shows them yet.
class InboxManager : public BaseManager<InboxManager> {
public:
    static inline Event<> inboxItemAddedEvent;

    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    bool HasUnclaimedInboxItems() const { return false; }
    // At the top or at the end.
    void AddInboxItem(std::shared_ptr<InboxItemModel> inboxItem, InboxType inboxType,
                      const RectTransform* dooberOriginTransform, bool addToTop);
    bool isAdminInboxDirty = false;
    std::string SerializeAdminInbox() const { return {}; }
};

}  // namespace wendlow
