#pragma once

#include "core/state/BaseModel.h"

namespace wendlow {

// Where the player stands among the prestige levels.
class PrestigeModel : public BaseModel {
public:
    bool readyToLevelUp = false;
    int questsCompleted = 0;
    int prestigeLevel = 1;
    int cycle = 1;
    float productionBonus = 0;         // earned in this level and in force
    float productionBonusPending = 0;  // comes into force with the next cycle
    bool softWallActive = false;

    // 0 begins the same level again.
    void LevelUp(int levelDelta);
    void UpdateQuestsCompleted(int delta);
    void UpdateCycle(int newCycle);
    void ApplyProductionBonus();
    void UpdateProductionBonus(float delta) { productionBonusPending += delta; }

    WENDLOW_DESCRIBE(PrestigeModel, (BaseModel),
                     (readyToLevelUp, questsCompleted, prestigeLevel, cycle, productionBonus, productionBonusPending,
                      softWallActive))
};

}  // namespace wendlow
