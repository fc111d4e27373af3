#pragma once

#include "engine/base/Event.h"

namespace wendlow {

class Component;

// Announces every one-instance component that its accessor has just found or created.
class SingletonRegistry {
public:
    static Event<Component&> instanceAddedEvent;

    static void AddInstance(Component& component) { instanceAddedEvent.Raise(component); }
};

}  // namespace wendlow
