#include "social/profiles/ProfileDialogs.h"

#include "social/profiles/views/CountrySelectDialog.h"
#include "social/profiles/views/PlayerProfileDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

PlayerProfileDialog* DisplayPlayerProfileDialog(const PlayerProfileDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<PlayerProfileDialog>(hideCurrentDialog, options);
}

PlayerProfileDialog* DisplayOwnProfileDialog() {
    PlayerProfileDialogOptions options;
    options.useLocalPlayer = true;
    return DisplayPlayerProfileDialog(options, true);
}

CountrySelectDialog* DisplayCountrySelectDialog(const CountrySelectDialogOptions& options, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<CountrySelectDialog>(hideCurrentDialog, options);
}

}  // namespace wendlow::DialogHelper
