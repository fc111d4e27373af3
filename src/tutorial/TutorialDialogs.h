#pragma once

namespace wendlow {

class PersonalRewardDialog;

namespace DialogHelper {

PersonalRewardDialog* DisplayCollectPersonalRewardDialog();

}  // namespace DialogHelper

}  // namespace wendlow
