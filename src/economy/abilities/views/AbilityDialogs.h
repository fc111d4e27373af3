/*
 * Declares the opener of the microboost dialog, with forward declarations in place of its header.
 */
#pragma once

namespace wendlow {

class MicroboostDialog;
struct MicroboostDialogOptions;

namespace DialogHelper {

MicroboostDialog* DisplayMicroboost(const MicroboostDialogOptions& options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
