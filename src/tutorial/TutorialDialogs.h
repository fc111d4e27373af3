#pragma once

namespace wendlow {

class NarratorConfirmDialog;
class PersonalRewardDialog;

namespace DialogHelper {

PersonalRewardDialog* DisplayCollectPersonalRewardDialog();
// To an account with the publisher.
NarratorConfirmDialog* DisplayHalvSignInviteNarratorDialog(bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
