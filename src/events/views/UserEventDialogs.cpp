#include "events/views/UserEventDialogs.h"

#include "events/views/UserEventCompleteDialog.h"
#include "events/views/UserEventInfoDialog.h"
#include "events/views/UserEventMilestonesDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

UserEventInfoDialog* DisplayUserEventInfoDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<UserEventInfoDialog>(hideCurrentDialog);
}

UserEventMilestonesDialog* DisplayUserEventMilestonesDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<UserEventMilestonesDialog>(hideCurrentDialog);
}

UserEventCompleteDialog* DisplayUserEventCompleteDialog(const UserEventResult& result, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<UserEventCompleteDialog>(hideCurrentDialog, result);
}

}  // namespace wendlow::DialogHelper
