#pragma once

namespace wendlow {

class WorkerConfig;
class WorkerInfoDialog;
class WorkerSkinConfig;
class WorkerSkinInfoDialog;

namespace DialogHelper {

// A worker who wears a skin is shown as that skin.
WorkerInfoDialog* DisplayWorkerInfoDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
// A skin that the player doesn't have yet.
WorkerSkinInfoDialog* DisplayWorkerSkinInfoDialog(WorkerSkinConfig* skinConfig, bool hideCurrentDialog);
void DisplayGetMoreCardsDialog();
// Whether the dialog has opened.
bool DisplayWorkerUnlockDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);
bool DisplayWorkerUpgradeDialog(WorkerConfig* workerConfig, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
