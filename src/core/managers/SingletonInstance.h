#pragma once

// For .cpp files alone: makes the one instance of a class that derives from Singleton or BaseManager.
//     WENDLOW_SINGLETON(ResourceManager)
// All others compile without knowing how, which spares them the constructors of all managers that they ask.

#include "core/managers/Singleton.h"

#define WENDLOW_SINGLETON(T)              \
    template <>                           \
    void Singleton<T>::Resolve() {        \
        Adopt(FindOrCreateInstance<T>()); \
    }

namespace wendlow {

Component* FindInstance(bool (*isWanted)(Component&));
Component& CreateInstance(const Type& type, std::unique_ptr<Component> (*create)());

template <class T>
Component& FindOrCreateInstance() {
    if (Component* found = FindInstance([](Component& component) { return dynamic_cast<T*>(&component) != nullptr; }))
        return *found;
    return CreateInstance(Type::Of<T>(), [] { return std::unique_ptr<Component>(new T()); });
}

}  // namespace wendlow
