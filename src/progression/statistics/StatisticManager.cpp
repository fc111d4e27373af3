#include "progression/statistics/StatisticManager.h"

namespace wendlow {

Routine StatisticManager::PreInitialize() {
    return {};
}

Routine StatisticManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine StatisticManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

void StatisticManager::OnTick(float) {}

void StatisticManager::ResetEventStartStatistics(GameMode) {}

void StatisticManager::UpdateFirstTimeEventEnterStatistics(std::string_view) {}

}  // namespace wendlow
