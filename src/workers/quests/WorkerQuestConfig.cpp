#include "workers/quests/WorkerQuestConfig.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerQuestProbability)
WENDLOW_REGISTER(WorkerQuestConfig)
WENDLOW_REGISTER(WorkerQuestRewardInfo)
WENDLOW_REGISTER(WorkerQuestRewardsConfig)

}  // namespace wendlow
