#pragma once

#include <memory>

namespace wendlow {

class ResourceConsumptionConfirmationDialog;
class WelcomeBackDialog;
struct ResourceConsumptionConfirmationDialogOptions;
struct WelcomeBackDialogOptions;

namespace DialogHelper {

// Opens only over the bare board, once the introduction is over. A dialog that is already open shows the new options.
WelcomeBackDialog* DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options, bool hideCurrentDialog);
ResourceConsumptionConfirmationDialog* DisplayResourceConsumptionConfirmDialog(
    std::shared_ptr<ResourceConsumptionConfirmationDialogOptions> options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
