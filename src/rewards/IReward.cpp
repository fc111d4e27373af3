#include "rewards/IReward.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(RewardRarity)
WENDLOW_REGISTER(IReward)

}  // namespace wendlow
