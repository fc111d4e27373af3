#pragma once

#include "rewards/IReward.h"

namespace wendlow {

// Shows what the player has just been granted, coming out of that chest; null: a plain one.
void DisplayRewardChest(const Rewards& rewards, const SceneObject* chestTemplate, bool hideCurrentDialog);

}  // namespace wendlow
