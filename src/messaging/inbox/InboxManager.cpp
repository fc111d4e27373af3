#include "messaging/inbox/InboxManager.h"

#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(InboxType)

void InboxManager::AddInboxItem(std::shared_ptr<InboxItemModel> inboxItem, InboxType inboxType, const RectTransform*,
                                bool addToTop) {
    if (!inboxItem)
        return Log::Warning("Cannot add inbox item; inboxItem is null.");
    const GameMode gameMode = inboxType == InboxType::Default     ? GameMode::Default
                              : inboxType == InboxType::UserEvent ? GameMode::UserEvent
                                                                  : GameMode::None;
    UserModel* user = gameMode == GameMode::None ? nullptr : UserManager::instance().GetUser(gameMode);
    if (!user)
        return Log::Warning("Cannot add inbox item; inbox is null.");
    user->inboxItems.insert(addToTop ? user->inboxItems.begin() : user->inboxItems.end(), std::move(inboxItem));
    inboxItemAddedEvent.Raise();
    SessionManager::instance().SaveUser();
}

}  // namespace wendlow
