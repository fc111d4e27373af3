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

// The fixed orders in which managers start and reset. They stand in app/, which knows all features.
class ManagerSteps {
public:
    static const ManagerActions& StartContent();
    static const ManagerActions& StartDevice();
    static const ManagerActions& StartGame();
    // Before a restart or another game mode: the views go.
    static ManagerActions HideViews(bool useDefaultBackground);
    static const ManagerActions& ResetSession();
    static const ManagerActions& ResetContent();
    static const ManagerActions& SoftRestart();
    static const ManagerActions& SwitchMode();
};

}  // namespace wendlow
