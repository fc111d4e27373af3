#pragma once

#include <memory>

namespace wendlow {

class ResourceConsumptionConfirmationDialog;
class WelcomeBackDialog;
struct ResourceConsumptionConfirmationDialogOptions;
struct WelcomeBackDialogOptions;

namespace DialogHelper {

// Only over the bare board, once the introduction is over. One that is open shows the new options.
WelcomeBackDialog* DisplayWelcomeBackDialog(std::shared_ptr<WelcomeBackDialogOptions> options, bool hideCurrentDialog);
ResourceConsumptionConfirmationDialog* DisplayResourceConsumptionConfirmDialog(
    std::shared_ptr<ResourceConsumptionConfirmationDialogOptions> options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
