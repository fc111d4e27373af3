#pragma once

#include "core/managers/SingletonRegistry.h"
#include "engine/reflection/Type.h"
#include "engine/scene/Scene.h"

namespace wendlow {

class ISingleton {
public:
    virtual ~ISingleton() = default;
};

// A component that exists once and is reached from anywhere.
template <class T>
class Singleton : public Component, public ISingleton {
public:
    // Found in the scene, else created on an object named after the class.
    static T& instance() {
        if (!m_instance)
            Resolve();
        return *m_instance;
    }
    // Never finds or creates anything.
    static bool exists() { return static_cast<bool>(m_instance); }

private:
    static void Resolve();  // by WENDLOW_SINGLETON in its .cpp file
    static void Adopt(Component& found) {
        if (m_instance)  // its creation hook asked for it
            return;
        m_instance = static_cast<T*>(&found);
        SingletonRegistry::AddInstance(found);
    }

    static inline Ref<T> m_instance;
};

}  // namespace wendlow
