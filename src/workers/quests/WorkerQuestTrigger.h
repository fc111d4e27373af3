#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Routine.h"
#include "workers/quests/WorkerQuestConfig.h"

namespace wendlow {

class WorkerQuestManager;

// Rolls the dice again and again until a worker wants something. The longer it takes, the likelier it gets.
class WorkerQuestTrigger {
public:
    Event<> onWorkerQuestTriggered;

    WorkerQuestTrigger(std::vector<WorkerQuestProbability> probabilities, WorkerQuestManager& manager)
        : m_workerQuestProbabilities(std::move(probabilities)), m_manager(manager) {}
    ~WorkerQuestTrigger() { StopTrigger(); }

    bool isStarted() const { return m_isStarted; }
    void StartTrigger(float randomRollInterval);
    void StopTrigger();
    // The first entry counts until the time of a later one has come.
    WorkerQuestProbability GetProbability(float elapsedTime) const;

private:
    Routine CalculateWorkerQuestTrigger(float interval);

    std::vector<WorkerQuestProbability> m_workerQuestProbabilities;
    WorkerQuestManager& m_manager;
    RoutineHandle m_rolls;
    bool m_isStarted = false;
};

}  // namespace wendlow
