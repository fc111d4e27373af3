/*
 * Finds a singleton's component in the current scene or creates it on a new object.
 */
#include "core/managers/SingletonInstance.h"

namespace wendlow {

namespace {

// Searches depth first, an object's own components before its children, so the first match in that
// order wins.
Component* FindBelow(const SceneObject& object, bool (*isWanted)(Component&)) {
    for (const auto& component : object.GetComponents())
        if (isWanted(*component))
            return component.get();
    for (const auto& child : object.GetChildren())
        if (Component* found = FindBelow(*child, isWanted))
            return found;
    return nullptr;
}

}  // namespace

Component* FindInstance(bool (*isWanted)(Component&)) {
    for (const auto& root : Scene::Current().GetRoots())
        if (Component* found = FindBelow(*root, isWanted))
            return found;
    return nullptr;
}

// Takes a factory, so the component is constructed after its object exists.
Component& CreateInstance(const Type& type, std::unique_ptr<Component> (*create)()) {
    return SceneObject::Create(type.GetName()).AddComponent(create());
}

}  // namespace wendlow
