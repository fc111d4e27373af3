#pragma once

#include "events/UserEventResult.h"

namespace wendlow {

class UserEventCompleteDialog;
class UserEventInfoDialog;
class UserEventMilestonesDialog;

namespace DialogHelper {

// The live event that runs or comes next, and the way there.
UserEventInfoDialog* DisplayUserEventInfoDialog(bool hideCurrentDialog);
// Within an event: what can be reached, and the way home.
UserEventMilestonesDialog* DisplayUserEventMilestonesDialog(bool hideCurrentDialog);
// What an event that is over has brought.
UserEventCompleteDialog* DisplayUserEventCompleteDialog(const UserEventResult& result, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
