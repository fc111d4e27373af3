#pragma once

#include <vector>

#include "core/managers/ManagerType.h"

namespace wendlow {

// One step of a list: a manager's routine, its argument if it takes one, and whether its end is reported.
struct ManagerAction {
    const ManagerType* managerType;
    ManagerMethodName methodName;
    std::optional<bool> methodParameter;
    bool trackStat = false;
};

using ManagerActions = std::vector<ManagerAction>;

// The fixed orders in which managers start and reset.
class ManagerSteps {
public:
    static const ManagerActions& StartContent();
    static const ManagerActions& StartDevice();
    static const ManagerActions& StartGame();
    static const ManagerActions& SoftRestart();
    static const ManagerActions& SwitchMode();
};

}  // namespace wendlow
