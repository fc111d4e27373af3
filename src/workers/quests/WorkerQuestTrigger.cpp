#include "workers/quests/WorkerQuestTrigger.h"

#include "engine/base/Random.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

void WorkerQuestTrigger::StartTrigger(float randomRollInterval) {
    StopTrigger();
    m_isStarted = true;
    m_rolls = m_manager.StartRoutine(CalculateWorkerQuestTrigger(randomRollInterval));
}

void WorkerQuestTrigger::StopTrigger() {
    m_isStarted = false;
    m_rolls.Stop();
}

WorkerQuestProbability WorkerQuestTrigger::GetProbability(float elapsedTime) const {
    if (m_workerQuestProbabilities.empty())
        return {};
    const WorkerQuestProbability* best = &m_workerQuestProbabilities.front();
    for (const WorkerQuestProbability& entry : m_workerQuestProbabilities)
        if (entry.sessionTime <= elapsedTime && best->sessionTime < entry.sessionTime)
            best = &entry;
    return *best;
}

Routine WorkerQuestTrigger::CalculateWorkerQuestTrigger(float interval) {
    for (float elapsedTime = interval;; elapsedTime += interval) {
        co_await WaitSeconds(interval);
        const auto roll = static_cast<float>(Random::Range(0, 100));
        if (GetProbability(elapsedTime).chance - m_manager.probabilityPenalty() > roll)
            break;
    }
    onWorkerQuestTriggered.Raise();
}

}  // namespace wendlow
