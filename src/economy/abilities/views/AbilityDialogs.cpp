/*
 * Opens the microboost dialog through ViewManager and passes the options on, so callers like
 * BoostDisplay don't deal with ViewManager.
 */
#include "economy/abilities/views/AbilityDialogs.h"

#include "economy/abilities/views/MicroboostDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

MicroboostDialog* DisplayMicroboost(const MicroboostDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<MicroboostDialog>(hideCurrentDialog, options);
}

}  // namespace wendlow::DialogHelper
