#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class StatisticManager : public BaseManager<StatisticManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    void ResetEventStartStatistics(GameMode) {}
    void UpdateFirstTimeEventEnterStatistics(std::string_view) {}
};

}  // namespace wendlow
