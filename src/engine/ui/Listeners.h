#pragma once

#include <memory>
#include <utility>

#include "engine/base/Event.h"

namespace wendlow {

// Those who want to hear of a control. What a view file wired stays apart from what code added, comes first, and isn't
// touched by RemoveAll.
template <class... Arguments>
class Listeners {
public:
    using Handler = typename Event<Arguments...>::Handler;

    // Ends with the subscriber.
    [[nodiscard]] Connection Subscribe(Handler handler) { return GetAdded().Subscribe(std::move(handler)); }
    // Stays as long as the control: for listeners that live in the same view.
    void Add(Handler handler) { m_kept += Subscribe(std::move(handler)); }
    // The only one that code added.
    void Set(Handler handler) {
        RemoveAll();
        Add(std::move(handler));
    }
    void RemoveAll() {
        m_kept.Clear();
        m_added.reset();
    }
    void Wire(Handler handler) { m_keptWired += m_wired.Subscribe(std::move(handler)); }

    void Raise(Arguments... arguments) {
        const std::shared_ptr<Event<Arguments...>> added = m_added;
        m_wired.Raise(arguments...);
        if (added)
            added->Raise(arguments...);
    }

private:
    Event<Arguments...>& GetAdded() {
        if (!m_added)
            m_added = std::make_shared<Event<Arguments...>>();
        return *m_added;
    }

    Event<Arguments...> m_wired;
    Connections m_keptWired;
    std::shared_ptr<Event<Arguments...>> m_added;
    Connections m_kept;
};

}  // namespace wendlow
