#pragma once

#include "ui/shell/DialogHelper.h"

namespace wendlow {

class DistrictMultiplierDialog;
class PrestigeConfirmDialog;
class PrestigeLevelConfig;
class PrestigeTransitionDialog;
class SoftWallCompleteDialog;
class SoftWallInfoDialog;
struct SoftWallCompleteDialogOptions;

namespace DialogHelper {

// Title, message and buttons are set here; the rest of the options is the opener's.
PrestigeConfirmDialog* DisplayPrestigeConfirmDialog(ConfirmOptions options, bool hideCurrentDialog);
PrestigeTransitionDialog* DisplayPrestigeTransitionDialog(int prestigeLevel, bool hideCurrentDialog);
DistrictMultiplierDialog* DisplayDistrictMultiplierDialog(const PrestigeLevelConfig& level, bool hideCurrentDialog);
SoftWallInfoDialog* DisplaySoftWallInfoDialog(bool hideCurrentDialog);
SoftWallCompleteDialog* DisplaySoftWallCompleteDialog(const SoftWallCompleteDialogOptions* options,
                                                      bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
