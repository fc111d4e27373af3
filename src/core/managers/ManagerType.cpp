/*
 * Runs a manager's life-cycle routine chosen by name: Invoke picks the matching function pointer
 * stored by ManagerType::Describe and calls it on the instance.
 */
#include "core/managers/ManagerType.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ManagerMethodName)

std::optional<Routine> ManagerType::Invoke(ManagerMethodName method, std::optional<bool> argument) const {
    Plain plain = nullptr;
    WithFlag withFlag = nullptr;
    switch (method) {
        case ManagerMethodName::PreInitialize:
            plain = m_preInitialize;
            break;
        case ManagerMethodName::Initialize:
            plain = m_initialize;
            break;
        case ManagerMethodName::PreReset:
            withFlag = m_preReset;
            break;
        case ManagerMethodName::Reset:
            // Whether a flag was given decides, not its value; neither form falls back to the
            // other.
            if (argument)
                withFlag = m_resetWithFlag;
            else
                plain = m_reset;
            break;
        case ManagerMethodName::None:
            break;
    }
    // The instance is requested only here and below, so a missing routine creates no manager.
    if (withFlag)
        return withFlag(GetInstance(), argument.value_or(false));
    if (plain)
        return plain(GetInstance());
    return std::nullopt;
}

}  // namespace wendlow
