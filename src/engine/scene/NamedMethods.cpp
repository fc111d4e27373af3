/*
 * Finds component methods by name. Several classes may register the same name, so Call offers the
 * component to each caller under it, and a caller returns false when the component is not of its
 * class. The walk goes upwards and ends at the first match.
 */
#include "engine/scene/NamedMethods.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

namespace {
std::multimap<std::string, std::function<bool(Component&, const MethodArgument&)>, std::less<>>& Methods() {
    // Made on first use, because registrations run while static objects of other files are still
    // being initialized.
    static std::multimap<std::string, std::function<bool(Component&, const MethodArgument&)>, std::less<>> methods;
    return methods;
}
}  // namespace

bool NamedMethods::Add(std::string_view name, Caller caller) {
    Methods().emplace(name, std::move(caller));
    return true;
}

bool NamedMethods::Exists(std::string_view name) {
    return Methods().contains(name);
}

bool NamedMethods::Call(SceneObject& from, std::string_view name, const MethodArgument& argument) {
    const auto [begin, end] = Methods().equal_range(name);
    for (const SceneObject* object = &from; object; object = object->GetParent())
        for (const auto& component : object->GetComponents())
            for (auto method = begin; method != end; ++method)
                if (method->second(*component, argument))
                    return true;
    Log::Warning("No component at or above \"" + from.GetName() + "\" has a method \"" + std::string(name) + "\".");
    return false;
}

}  // namespace wendlow
