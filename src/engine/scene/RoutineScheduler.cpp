/*
 * Carries coroutines across frames: a started routine gets one task that records where to go on
 * and what it waits for. An awaited Routine shares its waiter's task, so a chain of nested
 * routines is a single task and its innermost wait sets the resume point. The two passes of a
 * frame pick the tasks whose wait is over and hand them to Run, which calls Finish or Cancel once
 * a routine has ended or was stopped. These pass the outcome on to the waiting tasks.
 */
#include "engine/scene/RoutineScheduler.h"

#include <exception>

#include "engine/base/Log.h"
#include "engine/time/Clock.h"

namespace wendlow {

// The awaited routine needs the waiter's task before it starts, for any wait inside it writes to
// that task.
std::coroutine_handle<> Routine::await_suspend(Handle waiter) noexcept {
    m_handle.promise().task = waiter.promise().task;
    m_handle.promise().continuation = waiter;
    return m_handle;
}

// Goes straight on in the waiter. The outermost routine has none, and the no-op handle then lets
// resume() return to Run.
std::coroutine_handle<> Routine::promise_type::FinalAwaiter::await_suspend(Handle finished) const noexcept {
    const auto continuation = finished.promise().continuation;
    return continuation ? continuation : std::noop_coroutine();
}

// The exception stops here: a routine that awaits this one goes on as if it had returned normally.
void Routine::promise_type::unhandled_exception() noexcept {
    try {
        throw;
    } catch (const std::exception& exception) {
        Log::Exception(exception.what());
    } catch (...) {
        Log::Exception("A routine ended by an unknown exception.");
    }
}

RoutineWait WaitUntil(std::function<bool()> condition) {
    return {RoutineWait::Kind::Condition, 0, std::move(condition)};
}

void RoutineWait::await_suspend(Routine::Handle waiter) {
    RoutineTask& task = *waiter.promise().task;
    const Clock& clock = Clock::Current();
    task.resumePoint = waiter;
    task.wait = std::move(*this);
    task.waitingSince = clock.GetFrame();
    // WaitSeconds(0.5) at game time 12 gives 12.5. Only the two timed kinds look at this value.
    task.readyTime = task.wait.seconds + (task.wait.kind == Kind::RealTime ? clock.GetRealTime() : clock.GetGameTime());
}

bool RoutineHandle::IsRunning() const {
    return m_task && m_task->state == RoutineTask::State::Running;
}

void RoutineHandle::Stop() {
    if (m_task)
        RoutineScheduler::Cancel(m_task);
}

// A cancelled task is not ready, so that await_suspend runs and passes the cancelling on.
bool RoutineHandle::await_ready() const noexcept {
    return !m_task || m_task->state == RoutineTask::State::Finished;
}

void RoutineHandle::await_suspend(Routine::Handle waiter) const {
    RoutineTask& task = *waiter.promise().task;
    task.resumePoint = waiter;
    task.waitsForTask = true;
    // The scheduler holds every running task, so the waiter can be found through the awaited one alone.
    m_task->waiters.push_back(task.weak);
    // A cancelled task may have gone through its waiters already. This waiter is executing, so the
    // mark is enough: Run cancels it when resume() returns.
    if (m_task->state == RoutineTask::State::Cancelled)
        task.state = RoutineTask::State::Cancelled;
}

RoutineHandle RoutineScheduler::Start(Routine routine, std::vector<std::weak_ptr<RoutineTask>>* owned) {
    if (!routine.m_handle)
        return {};
    auto task = std::make_shared<RoutineTask>();
    task->weak = task;
    task->resumePoint = routine.m_handle;
    task->routine = std::move(routine);
    task->resumePoint.promise().task = task.get();
    if (owned) {
        std::erase_if(*owned, [](const auto& entry) { return entry.expired(); });
        owned->push_back(task);
    }
    // Listed before it runs, so that routines started from inside it come after it.
    m_tasks.push_back(task);
    Run(task);
    return RoutineHandle(task);
}

void RoutineScheduler::ResumeFrame() {
    Resume(false);
}

void RoutineScheduler::ResumeEndOfFrame() {
    Resume(true);
}

// Tasks that ended since the last pass still count until Resume sweeps them out.
size_t RoutineScheduler::GetRunningCount() const {
    return m_tasks.size();
}

static bool IsReady(const RoutineTask& task, bool endOfFrame) {
    const RoutineWait& wait = task.wait;
    if (task.waitsForTask || (wait.kind == RoutineWait::Kind::EndOfFrame) != endOfFrame)
        return false;
    const Clock& clock = Clock::Current();
    switch (wait.kind) {
        case RoutineWait::Kind::NextFrame:
            // At least one frame must pass: a wait begun in frame 7 ends in frame 8 at the
            // earliest, even WaitSeconds(0).
            return clock.GetFrame() > task.waitingSince;
        case RoutineWait::Kind::GameTime:
            return clock.GetFrame() > task.waitingSince && clock.GetGameTime() >= task.readyTime;
        case RoutineWait::Kind::RealTime:
            return clock.GetFrame() > task.waitingSince && clock.GetRealTime() >= task.readyTime;
        case RoutineWait::Kind::Condition:
            return wait.condition();
        case RoutineWait::Kind::EndOfFrame:
            return true;
    }
    return true;
}

void RoutineScheduler::Resume(bool endOfFrame) {
    // Routines may start others and so change m_tasks; the pass goes over a copy, and new tasks
    // get their turn in the next one.
    m_resuming = m_tasks;
    for (const auto& task : m_resuming)
        if (task->state == RoutineTask::State::Running && IsReady(*task, endOfFrame))
            Run(task);
    m_resuming.clear();
    std::erase_if(m_tasks, [](const auto& task) { return task->state != RoutineTask::State::Running; });
}

void RoutineScheduler::Run(const std::shared_ptr<RoutineTask>& task) {
    task->executing = true;
    task->waitsForTask = false;
    // Taken out before resuming, because the next wait stores a new point here.
    const Routine::Handle point = std::exchange(task->resumePoint, nullptr);
    point.resume();
    task->executing = false;
    // Asked first, as Cancel and Finish destroy the frame. A routine that stops itself and then
    // reaches its end counts as cancelled.
    const bool finished = task->routine.m_handle.done();
    if (task->state == RoutineTask::State::Cancelled)
        Cancel(task);
    else if (finished)
        Finish(task);
}

void RoutineScheduler::Finish(const std::shared_ptr<RoutineTask>& task) {
    task->state = RoutineTask::State::Finished;
    // The assignment swaps handles, and the temporary destroys the coroutine frame with its
    // locals.
    task->routine = {};
    for (const auto& entry : std::exchange(task->waiters, {}))
        if (const auto waiter = entry.lock(); waiter && waiter->state == RoutineTask::State::Running)
            Run(waiter);
}

void RoutineScheduler::Cancel(const std::shared_ptr<RoutineTask>& task) {
    if (task->state == RoutineTask::State::Finished)
        return;
    task->state = RoutineTask::State::Cancelled;
    if (task->executing)  // it stops at its next wait
        return;
    // Routines awaited as part of this one live in its frame and go with it. Tasks that wait for
    // this one are cancelled in turn.
    task->routine = {};
    task->wait = {};
    for (const auto& entry : std::exchange(task->waiters, {}))
        if (const auto waiter = entry.lock())
            Cancel(waiter);
}

}  // namespace wendlow
