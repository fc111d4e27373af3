#pragma once

// For .cpp files alone: makes the one instance of a class that derives from Singleton or BaseManager.
//     WENDLOW_SINGLETON(ResourceManager)

#include "core/managers/Singleton.h"

#define WENDLOW_SINGLETON(T) template void Singleton<T>::Resolve();

namespace wendlow {

Component* FindInstance(bool (*isWanted)(Component&));
Component& CreateInstance(const Type& type, std::unique_ptr<Component> (*create)());

template <class T>
void Singleton<T>::Resolve() {
    Component* found = FindInstance([](Component& component) { return dynamic_cast<T*>(&component) != nullptr; });
    if (!found)
        found = &CreateInstance(Type::Of<T>(), [] { return std::unique_ptr<Component>(new T()); });
    if (m_instance)  // its creation hook asked for it
        return;
    m_instance = static_cast<T*>(found);
    SingletonRegistry::AddInstance(*found);
}

}  // namespace wendlow
