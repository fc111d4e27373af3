#include "tutorial/TutorialDialogs.h"

#include "tutorial/PersonalRewardDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

PersonalRewardDialog* DisplayCollectPersonalRewardDialog() {
    return ViewManager::instance().OpenDialog<PersonalRewardDialog>(true);
}

}  // namespace wendlow::DialogHelper
