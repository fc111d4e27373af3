#pragma once

namespace wendlow {

class WorkerQuestEndsDialog;
class WorkerQuestStartConfirmDialog;
struct WorkerQuestEndsDialogOptions;
struct WorkerQuestStartDialogOptions;

namespace DialogHelper {

// A worker asks for leave; a worker is back.
WorkerQuestStartConfirmDialog* DisplayWorkerQuestStart(const WorkerQuestStartDialogOptions& options,
                                                       bool hideCurrentDialog);
WorkerQuestEndsDialog* DisplayWorkerQuestEnds(const WorkerQuestEndsDialogOptions& options, bool hideCurrentDialog);

}  // namespace DialogHelper

}  // namespace wendlow
