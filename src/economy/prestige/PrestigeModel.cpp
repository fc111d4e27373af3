/*
 * Changes the player's prestige state. A new level starts again from the default values, while a
 * new cycle brings the pending bonus into force.
 */
#include "economy/prestige/PrestigeModel.h"

#include <algorithm>

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(PrestigeModel)

void PrestigeModel::LevelUp(int levelDelta) {
    // A fresh model drops quests, cycle and both bonuses; level 3 with delta 0 stays 3.
    PrestigeModel next;
    next.prestigeLevel = std::max(1, prestigeLevel + levelDelta);
    *this = next;
}

void PrestigeModel::UpdateQuestsCompleted(int delta) {
    questsCompleted = std::max(0, questsCompleted + delta);
}

void PrestigeModel::UpdateCycle(int newCycle) {
    cycle = newCycle;
    ApplyProductionBonus();
}

void PrestigeModel::ApplyProductionBonus() {
    productionBonus += productionBonusPending;
    productionBonusPending = 0;
}

}  // namespace wendlow
