#include "platform/Dispatcher.h"

#include <exception>

#include "engine/base/Log.h"

namespace wendlow {

Dispatcher::Dispatcher() : m_worker([this] { Work(); }) {}

Dispatcher::~Dispatcher() {
    {
        const std::lock_guard lock(m_mutex);
        m_ending = true;
    }
    m_changed.notify_all();
    m_worker.join();
}

void Dispatcher::Work() {
    std::unique_lock lock(m_mutex);
    while (true) {
        m_changed.wait(lock, [this] { return m_ending || !m_work.empty(); });
        if (m_work.empty())
            return;
        {
            const std::function<void()> work = std::move(m_work.front());
            m_work.pop_front();
            m_working = true;
            lock.unlock();
            work();
        }
        lock.lock();
        m_working = false;
        m_changed.notify_all();
    }
}

Dispatcher::CallId Dispatcher::Start(std::string_view service, const Object* owner, std::function<void()> work,
                                     Delivery deliver) {
    auto failure = std::make_shared<ServiceError>();
    return Open(
        service, owner,
        [failure, deliver = std::move(deliver)](const ServiceError& fault) { deliver(fault ? fault : *failure); },
        [this, failure, work = std::move(work)](CallId call) mutable {
            {
                const std::lock_guard lock(m_mutex);
                m_work.push_back([this, call, failure, work = std::move(work)] {
                    try {
                        work();
                    } catch (const std::exception& exception) {
                        *failure = {1, "InternalError", exception.what()};
                    }
                    Close(call);
                });
            }
            m_changed.notify_all();
        });
}

Dispatcher::CallId Dispatcher::Open(std::string_view service, const Object* owner, Delivery deliver,
                                    const std::function<void(CallId)>& begin) {
    const CallId id = ++m_lastCall;
    Call& call = m_calls[id];
    call.deliver = std::move(deliver);
    call.owner = owner;
    call.owned = owner != nullptr;
    const Fault* fault = TakeFault(service);
    if (fault && fault->kind == Fault::Kind::Stall)
        return id;
    if (fault && fault->kind == Fault::Kind::Late)
        call.framesLate = fault->frames;
    else if (fault)
        call.error = fault->error;
    if (fault && fault->kind == Fault::Kind::Fail)
        Close(id);
    else
        begin(id);
    return id;
}

void Dispatcher::Close(CallId call) {
    const std::lock_guard lock(m_mutex);
    m_ready.push_back(call);
}

void Dispatcher::Cancel(CallId call) {
    m_calls.erase(call);
}

void Dispatcher::Post(std::function<void()> action) {
    const std::lock_guard lock(m_mutex);
    m_posted.push_back(std::move(action));
}

void Dispatcher::Pump() {
    std::vector<CallId> ready = std::exchange(m_late, {});
    std::vector<std::function<void()>> posted;
    {
        std::unique_lock lock(m_mutex);
        if (m_waitForWork)
            m_changed.wait(lock, [this] { return m_work.empty() && !m_working; });
        ready.insert(ready.end(), m_ready.begin(), m_ready.end());
        m_ready.clear();
        posted.swap(m_posted);
    }
    for (const auto& action : posted)
        action();
    for (const CallId id : ready)
        Deliver(id);
}

void Dispatcher::Deliver(CallId id) {
    const auto found = m_calls.find(id);
    if (found == m_calls.end())
        return;
    if (found->second.framesLate-- > 0) {
        m_late.push_back(id);
        return;
    }
    const Call call = std::move(found->second);
    m_calls.erase(found);
    if (call.owned && !call.owner)
        return;
    try {
        call.deliver(call.error);
    } catch (const std::exception& exception) {
        Log::Exception(std::string("A service's answer could not be handled: ") + exception.what());
    }
}

void Dispatcher::SetFault(std::string_view service, Fault fault) {
    m_faults.insert_or_assign(std::string(service), std::move(fault));
}

const Fault* Dispatcher::TakeFault(std::string_view service) {
    const auto found = m_faults.find(service);
    if (found == m_faults.end())
        return nullptr;
    m_struck = found->second;
    if (found->second.times > 0 && --found->second.times == 0)
        m_faults.erase(found);
    return &m_struck;
}

}  // namespace wendlow
