#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace wendlow {

namespace detail {
struct Subscription {
    bool connected = true;
};

// The listeners of one event, whatever it tells them.
struct Listeners {
    std::vector<std::shared_ptr<Subscription>> list;
    int raising = 0;
    bool destroyed = false;

    static std::shared_ptr<Listeners> Create();
    void Add(std::shared_ptr<Subscription> listener);
    bool HasConnected() const;
    void Prune();
};

struct RaiseScope {
    Listeners& listeners;
    explicit RaiseScope(Listeners& raised) : listeners(raised) { ++listeners.raising; }
    ~RaiseScope() {
        --listeners.raising;
        listeners.Prune();
    }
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
    ~Event() { m_listeners->destroyed = true; }

    [[nodiscard]] Connection Subscribe(Handler handler) {
        auto listener = std::make_shared<Listener>();
        listener->handler = std::move(handler);
        m_listeners->Add(listener);
        return Connection(std::move(listener));
    }

    void Raise(Arguments... arguments) const {
        if (m_listeners->list.empty())
            return;
        const std::shared_ptr<detail::Listeners> listeners = m_listeners;
        const detail::RaiseScope scope(*listeners);
        const size_t count = listeners->list.size();
        for (size_t i = 0; i < count && !listeners->destroyed; ++i) {
            const std::shared_ptr<detail::Subscription> listener = listeners->list[i];
            if (listener->connected)
                static_cast<const Listener&>(*listener).handler(arguments...);
        }
    }

    bool HasListeners() const { return m_listeners->HasConnected(); }

private:
    struct Listener : detail::Subscription {
        Handler handler;
    };

    std::shared_ptr<detail::Listeners> m_listeners = detail::Listeners::Create();
};

}  // namespace wendlow
