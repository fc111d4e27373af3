#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/scene/Component.h"

namespace wendlow {

using MethodArgument = std::variant<std::monostate, bool, float, std::string>;

// Methods that view files and animations call by name. A component's .cpp file makes one known with
//     WENDLOW_METHOD(SettingsDialog, OnLanguageClick)
// It takes nothing, or one bool, float or const std::string&.
class NamedMethods {
public:
    // On the nearest component, from the object upwards, that has the method. Logs a warning when there is none.
    static bool Call(SceneObject& from, std::string_view name, const MethodArgument& argument = {});
    static bool Exists(std::string_view name);

    template <class C, class A>
    static bool Register(std::string_view name, void (C::*method)(A)) {
        return Add(name, [method](Component& component, const MethodArgument& argument) {
            C* owner = dynamic_cast<C*>(&component);
            if (owner) {
                using Value = std::remove_cvref_t<A>;
                const Value* value = std::get_if<Value>(&argument);
                (owner->*method)(value ? *value : Value());
            }
            return owner != nullptr;
        });
    }
    template <class C>
    static bool Register(std::string_view name, void (C::*method)()) {
        return Add(name, [method](Component& component, const MethodArgument&) {
            C* owner = dynamic_cast<C*>(&component);
            if (owner)
                (owner->*method)();
            return owner != nullptr;
        });
    }

private:
    using Caller = std::function<bool(Component&, const MethodArgument&)>;
    static bool Add(std::string_view name, Caller caller);
};

#define WENDLOW_METHOD(Class, Method)                            \
    [[maybe_unused]] static const bool s_method##Class##Method = \
        ::wendlow::NamedMethods::Register(#Method, &Class::Method);

}  // namespace wendlow
