#include "progression/trophies/TrophyModels.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseTrophyModel)
WENDLOW_REGISTER(InvestmentQuestTrophyModel)
WENDLOW_REGISTER(ResourceQuestTrophyModel)
WENDLOW_REGISTER(WorkerQuestTrophyModel)

}  // namespace wendlow
