/*
 * Lets code that doesn't know a manager's class run its life-cycle routines. Of builds one
 * description per class, in which Describe stores a function pointer for each routine the class
 * offers. Invoke later calls these through the common Component type.
 */
#pragma once

#include <optional>

#include "core/managers/BaseManager.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

enum class ManagerMethodName { None, PreInitialize, Initialize, PreReset, Reset };
WENDLOW_DESCRIBE_ENUM(ManagerMethodName, None, PreInitialize, Initialize, PreReset, Reset)

// A manager class as the step lists know it: its accessor and those of the life-cycle routines that it offers.
class ManagerType {
public:
    template <class T>
    static const ManagerType& Of() {
        // Built at the first call for T and then shared, so references to it stay valid.
        static const ManagerType type = Describe<T>();
        return type;
    }

    std::string_view GetName() const { return m_type->GetName(); }
    Component& GetInstance() const { return m_instance(); }
    // Nothing when the manager has no such routine.
    std::optional<Routine> Invoke(ManagerMethodName method, std::optional<bool> argument) const;

private:
    using Plain = Routine (*)(Component&);
    using WithFlag = Routine (*)(Component&, bool);

    template <class T>
    static ManagerType Describe() {
        ManagerType type;
        type.m_type = &Type::Of<T>();
        // Only stores the accessor; the manager itself is found or created when GetInstance is
        // called.
        type.m_instance = []() -> Component& { return T::instance(); };
        // Checked at compile time: a routine counts only if its result converts to Routine.
        // LogManager's Initialize returns void, so its pointer stays null.
        if constexpr (requires(T & manager) { Routine(manager.PreInitialize()); })
            type.m_preInitialize = [](Component& manager) { return static_cast<T&>(manager).PreInitialize(); };
        if constexpr (requires(T & manager) { Routine(manager.Initialize()); })
            type.m_initialize = [](Component& manager) { return static_cast<T&>(manager).Initialize(); };
        if constexpr (requires(T & manager) { Routine(manager.PreReset(true)); })
            type.m_preReset = [](Component& manager, bool flag) { return static_cast<T&>(manager).PreReset(flag); };
        // A class's own Reset() hides the inherited Reset(bool). LogManager therefore gets m_reset
        // but not m_resetWithFlag.
        if constexpr (requires(T & manager) { Routine(manager.Reset(true)); })
            type.m_resetWithFlag = [](Component& manager, bool flag) { return static_cast<T&>(manager).Reset(flag); };
        if constexpr (requires(T & manager) { Routine(manager.Reset()); })
            type.m_reset = [](Component& manager) { return static_cast<T&>(manager).Reset(); };
        return type;
    }

    const Type* m_type = nullptr;
    Component& (*m_instance)() = nullptr;
    // Null means that the class lacks the routine, for which Invoke returns nothing.
    Plain m_preInitialize = nullptr;
    Plain m_initialize = nullptr;
    Plain m_reset = nullptr;
    WithFlag m_preReset = nullptr;
    WithFlag m_resetWithFlag = nullptr;
};

}  // namespace wendlow
