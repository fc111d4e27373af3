#include "messaging/inbox/InboxItemModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(InboxItemModel)

}  // namespace wendlow
