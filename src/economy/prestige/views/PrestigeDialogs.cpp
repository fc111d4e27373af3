/*
 * Opens the prestige and soft wall dialogs through ViewManager, handing on each dialog's data and
 * the choice to hide the current dialog. The confirm dialog alone needs work beforehand: its
 * options are checked and then given texts and buttons.
 */
#include "economy/prestige/views/PrestigeDialogs.h"

#include "content/localization/LocalizationManager.h"
#include "economy/prestige/views/DistrictMultiplierDialog.h"
#include "economy/prestige/views/PrestigeConfirmDialog.h"
#include "economy/prestige/views/PrestigeTransitionDialog.h"
#include "economy/prestige/views/SoftWallCompleteDialog.h"
#include "economy/prestige/views/SoftWallInfoDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

PrestigeConfirmDialog* DisplayPrestigeConfirmDialog(ConfirmOptions options, bool hideCurrentDialog) {
    // The options are written to below, so a null pointer stops here: no dialog opens and the
    // caller gets null.
    if (IsMissing(options.get(), "confirm dialog", "options is"))
        return nullptr;
    const LocalizationManager& texts = LocalizationManager::instance();
    // Values the caller put in these four fields are overwritten.
    options->titleText = texts.GetPrefixedText("ConfirmTitle_", "Prestige");
    options->messageText = texts.GetPrefixedText("InfoMessage_", "CurrentPrestigeLevelLabel");
    options->closeButtonVisible = true;
    options->cancelButtonVisible = false;
    // The options are given away in this call, so their fields must be set before it.
    return ViewManager::instance().OpenDialog<PrestigeConfirmDialog>(hideCurrentDialog, std::move(options));
}

PrestigeTransitionDialog* DisplayPrestigeTransitionDialog(int prestigeLevel, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<PrestigeTransitionDialog>(hideCurrentDialog, prestigeLevel);
}

DistrictMultiplierDialog* DisplayDistrictMultiplierDialog(const PrestigeLevelConfig& level,
                                                          bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<DistrictMultiplierDialog>(hideCurrentDialog, level);
}

SoftWallInfoDialog* DisplaySoftWallInfoDialog(bool hideCurrentDialog) {
    // No data is passed, as the dialog reads both bonuses from PrestigeManager itself.
    return ViewManager::instance().OpenDialog<SoftWallInfoDialog>(hideCurrentDialog);
}

SoftWallCompleteDialog* DisplaySoftWallCompleteDialog(const SoftWallCompleteDialogOptions* options,
                                                      bool hideCurrentDialog) {
    // Null options are accepted by the dialog's Populate, which then skips the leaderboard parts.
    return ViewManager::instance().OpenDialog<SoftWallCompleteDialog>(hideCurrentDialog, options);
}

}  // namespace wendlow::DialogHelper
