#pragma once

#include <optional>

#include "core/managers/BaseManager.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

enum class ManagerMethodName { None, PreInitialize, Initialize, PreReset, Reset };
WENDLOW_DESCRIBE_ENUM(ManagerMethodName, None, PreInitialize, Initialize, PreReset, Reset)

// A manager class as the step lists know it: its accessor and those of the four life-cycle routines that it offers.
class ManagerType {
public:
    template <class T>
    static const ManagerType& Of() {
        static const ManagerType type(
            Type::Of<T>(), [] { return static_cast<Component*>(&T::instance()); }, &Call<T>);
        return type;
    }

    std::string_view GetName() const { return m_type->GetName(); }
    Component& GetInstance() const { return *m_instance(); }
    // Nothing when the manager has no such routine.
    std::optional<Routine> Invoke(ManagerMethodName method, std::optional<bool> argument) const {
        return m_call(method, argument);
    }

private:
    using Instance = Component* (*)();
    using Caller = std::optional<Routine> (*)(ManagerMethodName, std::optional<bool>);
    ManagerType(const Type& type, Instance instance, Caller call) : m_type(&type), m_instance(instance), m_call(call) {}

    template <class T>
    static std::optional<Routine> Call(ManagerMethodName method, std::optional<bool> argument) {
        switch (method) {
            case ManagerMethodName::PreInitialize:
                return Start([](auto& manager) -> decltype(manager.PreInitialize()) { return manager.PreInitialize(); },
                             &T::instance);
            case ManagerMethodName::Initialize:
                return Start([](auto& manager) -> decltype(manager.Initialize()) { return manager.Initialize(); },
                             &T::instance);
            case ManagerMethodName::PreReset:
                return Start([=](auto& manager) -> decltype(manager.PreReset(
                                                    true)) { return manager.PreReset(argument.value_or(false)); },
                             &T::instance);
            case ManagerMethodName::Reset:
                if (argument)
                    return Start(
                        [=](auto& manager) -> decltype(manager.Reset(true)) { return manager.Reset(*argument); },
                        &T::instance);
                return Start([](auto& manager) -> decltype(manager.Reset()) { return manager.Reset(); }, &T::instance);
            case ManagerMethodName::None:
                break;
        }
        return std::nullopt;
    }
    // The manager is only brought into being when it has the routine.
    template <class Call, class T>
    static std::optional<Routine> Start(Call call, T& (*instance)()) {
        if constexpr (std::is_invocable_r_v<Routine, Call, T&>)
            return call(instance());
        else
            return std::nullopt;
    }

    const Type* m_type;
    Instance m_instance;
    Caller m_call;
};

}  // namespace wendlow
