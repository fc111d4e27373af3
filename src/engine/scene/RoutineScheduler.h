#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Routine.h"

namespace wendlow {

struct RoutineTask {
    enum class State { Running, Finished, Cancelled };

    Routine routine;
    State state = State::Running;
    bool executing = false;
    Routine::Handle resumePoint;
    RoutineWait wait;
    double readyTime = 0;
    uint64_t waitingSince = 0;
    bool waitsForTask = false;
    std::weak_ptr<RoutineTask> weak;
    std::vector<std::weak_ptr<RoutineTask>> waiters;
};

// Resumes the routines whose waits are over, in the order in which they were started.
class RoutineScheduler {
public:
    // Runs to the first wait before it returns.
    RoutineHandle Start(Routine routine, std::vector<std::weak_ptr<RoutineTask>>* owned);
    void ResumeFrame();
    void ResumeEndOfFrame();
    size_t GetRunningCount() const;

    static void Cancel(const std::shared_ptr<RoutineTask>& task);

private:
    void Resume(bool endOfFrame);
    static void Run(const std::shared_ptr<RoutineTask>& task);
    static void Finish(const std::shared_ptr<RoutineTask>& task);

    std::vector<std::shared_ptr<RoutineTask>> m_tasks;
    std::vector<std::shared_ptr<RoutineTask>> m_resuming;
};

}  // namespace wendlow
