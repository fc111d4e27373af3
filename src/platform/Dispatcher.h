#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/base/Object.h"
#include "platform/Outcome.h"

namespace wendlow {

// Makes the next calls of a service misbehave, for tests.
struct Fault {
    enum class Kind {
        Fail,       // answers with `error`, and does nothing
        LoseReply,  // does the work, then answers with `error`
        Stall,      // never answers, and does nothing
        Late,       // answers `frames` frames later than it could
    };
    Kind kind = Kind::Fail;
    ServiceError error{2, "ConnectionError", "Injected fault"};
    int frames = 0;
    int times = 1;  // how many calls it strikes; below 0 for all
};

// Runs services beside the main loop and brings their answers back to it. An answer arrives inside Pump, at the
// earliest in the frame after the call, and never once its owner is destroyed or the call was cancelled.
class Dispatcher {
public:
    using CallId = uint64_t;
    template <class T>
    using Answer = std::function<void(Outcome<T>)>;

    Dispatcher();
    // Ends the work that was already asked for; its answers are dropped.
    ~Dispatcher();
    Dispatcher(const Dispatcher&) = delete;
    Dispatcher& operator=(const Dispatcher&) = delete;

    // Does `work` on the worker thread, one after the other in the order of the calls. `work` must not touch anything
    // that the main loop uses. `owner` may be null.
    template <class T>
    CallId Run(std::string_view service, const Object* owner, std::function<Outcome<T>()> work, Answer<T> answer) {
        auto slot = std::make_shared<Outcome<T>>();
        return Start(
            service, owner, [slot, work = std::move(work)] { *slot = work(); },
            [slot, answer = std::move(answer)](const ServiceError& error) {
                if (answer)
                    answer(error ? Outcome<T>(error) : std::move(*slot));
            });
    }

    // For services with threads of their own: Open on the main loop, Close from anywhere once the answer is ready.
    // `deliver` gets the error of a fault, or none. `begin` is called at once unless a fault forbids it.
    using Delivery = std::function<void(const ServiceError&)>;
    CallId Open(std::string_view service, const Object* owner, Delivery deliver,
                const std::function<void(CallId)>& begin);
    void Close(CallId call);

    // From any thread: runs `action` on the main loop in the next frame.
    void Post(std::function<void()> action);

    // The answer will not come. Work that has begun is not undone.
    void Cancel(CallId call);
    bool IsPending(CallId call) const { return m_calls.contains(call); }

    // Once at the start of every frame.
    void Pump();
    // Makes Pump wait for the worker thread, so that a run that steps its own clock is the same every time.
    void SetWaitForWork(bool wait) { m_waitForWork = wait; }

    void SetFault(std::string_view service, Fault fault);
    void ClearFaults() { m_faults.clear(); }

private:
    struct Call {
        Delivery deliver;
        Ref<const Object> owner;
        bool owned = false;
        ServiceError error;
        int framesLate = 0;
    };

    CallId Start(std::string_view service, const Object* owner, std::function<void()> work, Delivery deliver);
    void Deliver(CallId id);
    const Fault* TakeFault(std::string_view service);
    void Work();

    std::map<CallId, Call> m_calls;
    std::map<std::string, Fault, std::less<>> m_faults;
    std::vector<CallId> m_late;
    Fault m_struck;
    CallId m_lastCall = 0;
    bool m_waitForWork = false;

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::function<void()>> m_work;
    std::vector<CallId> m_ready;
    std::vector<std::function<void()>> m_posted;
    bool m_working = false;
    bool m_ending = false;
    std::thread m_worker;
};

}  // namespace wendlow
