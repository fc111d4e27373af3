#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace wendlow {

namespace detail {
struct Subscription {
    bool connected = true;
};
}  // namespace detail

// One listener's hold on an event. Dropping it ends the subscription, so nothing outlives its listener.
class Connection {
public:
    Connection() = default;
    explicit Connection(std::shared_ptr<detail::Subscription> subscription) : m_subscription(std::move(subscription)) {}
    Connection(Connection&&) noexcept = default;
    Connection& operator=(Connection&& other) noexcept {
        Disconnect();
        m_subscription = std::move(other.m_subscription);
        return *this;
    }
    ~Connection() { Disconnect(); }

    void Disconnect() {
        if (m_subscription)
            m_subscription->connected = false;
        m_subscription.reset();
    }
    bool IsConnected() const { return m_subscription && m_subscription->connected; }

private:
    std::shared_ptr<detail::Subscription> m_subscription;
};

// The connections of one listener, dropped together.
class Connections {
public:
    void operator+=(Connection connection) { m_connections.push_back(std::move(connection)); }
    void Clear() { m_connections.clear(); }

private:
    std::vector<Connection> m_connections;
};

// A multicast event. Raising calls the listeners at once, in subscription order, over those subscribed when the raise
// began; a listener may subscribe, unsubscribe or destroy anything meanwhile, the event included.
template <class... Arguments>
class Event {
public:
    using Handler = std::function<void(Arguments...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() { m_state->destroyed = true; }

    [[nodiscard]] Connection Subscribe(Handler handler) {
        m_state->Prune();
        auto listener = std::make_shared<Listener>();
        listener->handler = std::move(handler);
        m_state->listeners.push_back(listener);
        return Connection(std::move(listener));
    }

    void Raise(Arguments... arguments) const {
        if (m_state->listeners.empty())
            return;
        const std::shared_ptr<State> state = m_state;
        const RaiseScope scope(*state);
        const size_t count = state->listeners.size();
        for (size_t i = 0; i < count && !state->destroyed; ++i) {
            const std::shared_ptr<Listener> listener = state->listeners[i];
            if (listener->connected)
                listener->handler(arguments...);
        }
    }

    bool HasListeners() const {
        return std::any_of(m_state->listeners.begin(), m_state->listeners.end(),
                           [](const auto& listener) { return listener->connected; });
    }

private:
    struct Listener : detail::Subscription {
        Handler handler;
    };
    struct State {
        std::vector<std::shared_ptr<Listener>> listeners;
        int raising = 0;
        bool destroyed = false;

        void Prune() {
            if (raising == 0)
                std::erase_if(listeners, [](const auto& listener) { return !listener->connected; });
        }
    };
    struct RaiseScope {
        State& state;
        explicit RaiseScope(State& raised) : state(raised) { ++state.raising; }
        ~RaiseScope() {
            --state.raising;
            state.Prune();
        }
    };

    std::shared_ptr<State> m_state = std::make_shared<State>();
};

}  // namespace wendlow
