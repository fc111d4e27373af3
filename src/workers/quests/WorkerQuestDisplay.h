#pragma once

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

enum class WorkerQuestState { deactivated, readyToStart, started, readyToClaim, bonusProduction };

// The marker of a worker's quest beside a building.
// Stand-in: there is no view of it yet, so that nobody makes one.
class WorkerQuestDisplay : public BaseBehaviour {
public:
    void UpdateUI(WorkerQuestState) {}
    void StartQuest(int /* startTime */, int /* endTime */) {}

private:
    WENDLOW_DESCRIBE(WorkerQuestDisplay, (BaseBehaviour), ())
};

}  // namespace wendlow
