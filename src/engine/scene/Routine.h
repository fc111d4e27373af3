#pragma once

#include <coroutine>
#include <functional>
#include <memory>
#include <utility>

namespace wendlow {

class RoutineScheduler;

// A resumable piece of work: a coroutine that may wait across frames.
//
//     Routine ShopManager::Initialize() {
//         co_await NextFrame();
//         co_await WaitSeconds(0.5f);             // game time
//         co_await WaitUntil([this] { return m_ready; });
//         co_await LoadItems();                   // another routine, as part of this one
//         co_await other->StartRoutine(other->Work());  // one that belongs to somebody else
//     }
//
// Arguments must be taken by value: the caller's may be gone after the first wait. A lambda that is a routine must not
// capture, for its captures die with the lambda. The compiler (g++ 12) destroys a lambda or a {...} written inside a
// co_await expression twice: give it a name first if it holds more than plain values and references. An exception is
// logged and ends the routine as finished.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;  // finished from the start
    explicit Routine(Handle handle) : m_handle(handle) {}
    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(m_handle, other.m_handle);
        return *this;
    }
    ~Routine() {
        if (m_handle)
            m_handle.destroy();
    }

    // Waiting for a routine runs it as part of the one that waits.
    bool await_ready() const noexcept { return !m_handle; }
    std::coroutine_handle<> await_suspend(Handle waiter) noexcept;
    void await_resume() const noexcept {}

private:
    friend class RoutineScheduler;
    Handle m_handle;
};

// One started routine with everything that it awaits.
struct RoutineTask;

// Remembers a started routine: to stop it, to ask whether it still runs, or to wait for its end. Waiting for a routine
// that is cancelled cancels the waiter too.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::shared_ptr<RoutineTask> task) : m_task(std::move(task)) {}

    bool IsRunning() const;
    void Stop();

    bool await_ready() const noexcept;
    void await_suspend(Routine::Handle waiter) const;
    void await_resume() const noexcept {}

private:
    std::shared_ptr<RoutineTask> m_task;
};

// What a routine can wait for.
struct RoutineWait {
    enum class Kind { NextFrame, EndOfFrame, GameTime, RealTime, Condition };

    Kind kind = Kind::NextFrame;
    double seconds = 0;
    std::function<bool()> condition;

    bool await_ready() const { return kind == Kind::Condition && condition(); }
    void await_suspend(Routine::Handle waiter);
    void await_resume() const noexcept {}
};

inline RoutineWait NextFrame() {
    return {};
}
inline RoutineWait EndOfFrame() {
    return {RoutineWait::Kind::EndOfFrame, 0, {}};
}
inline RoutineWait WaitSeconds(double gameSeconds) {
    return {RoutineWait::Kind::GameTime, gameSeconds, {}};
}
inline RoutineWait WaitRealSeconds(double seconds) {
    return {RoutineWait::Kind::RealTime, seconds, {}};
}
// Asks at once, then each frame.
RoutineWait WaitUntil(std::function<bool()> condition);

struct Routine::promise_type {
    RoutineTask* task = nullptr;
    std::coroutine_handle<> continuation;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct FinalAwaiter {
        bool await_ready() const noexcept { return false; }
        std::coroutine_handle<> await_suspend(Handle finished) const noexcept;
        void await_resume() const noexcept {}
    };
    FinalAwaiter final_suspend() noexcept { return {}; }
    void return_void() noexcept {}
    void unhandled_exception() noexcept;
};

}  // namespace wendlow
