#pragma once

#include <vector>

#include "economy/investments/InvestmentType.h"
#include "engine/base/Object.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "workers/WorkerTypes.h"

namespace wendlow {

// From when on an offer is how likely.
class WorkerQuestProbability {
public:
    float sessionTime = 0;  // seconds for which the game has been waiting for a quest
    float chance = 0;       // percent of each roll

    WENDLOW_DESCRIBE(WorkerQuestProbability, (), (sessionTime, chance))
};

// When workers ask for leave, and for how long.
class WorkerQuestConfig : public Object {
public:
    Prerequisites prereqs;
    int randomRollInterval = 20;
    // Percentage points that every quest of this prestige level takes off the next chances.
    int probabilityPenaltyForEachQuestCompleted = 15;
    int probabilityPenaltyForEachQuestRejected = 5;
    std::vector<WorkerQuestProbability> workerQuestProbabilities;
    int workerQuestDuration = 60;
    int boostDuration = 120;
    int minActiveInvestments = 5;

    WENDLOW_DESCRIBE(WorkerQuestConfig, (),
                     (prereqs, randomRollInterval, probabilityPenaltyForEachQuestCompleted,
                      probabilityPenaltyForEachQuestRejected, workerQuestProbabilities, workerQuestDuration,
                      boostDuration, minActiveInvestments))
};

// What the worker of one place on the board brings home, and how much faster it goes there afterwards. Generators pay
// in coins, the others in gold.
class WorkerQuestRewardInfo {
public:
    InvestmentType investmentType = InvestmentType::None;
    int investmentPosition = 0;      // for the reader; the order of the rows counts
    float productionMultiplier = 0;  // coins, in loads of the generator
    WorkerRarity cardRarity = WorkerRarity::Common;
    int goldAmount = 0;
    int cardsAmount = 0;
    float plusCardsChance = 0;  // nothing reads it
    int plusCardsAmount = 0;    // promised to subscribers, who get everything twice: as many as cardsAmount
    float boostMultiplier = 0;  // of a drone's speed; a generator is always boosted twofold when this is above 1

    WENDLOW_DESCRIBE(WorkerQuestRewardInfo, (),
                     (investmentType, investmentPosition, productionMultiplier, cardRarity, goldAmount, cardsAmount,
                      plusCardsChance, plusCardsAmount, boostMultiplier))
};

class WorkerQuestRewardsConfig : public Object {
public:
    std::vector<WorkerQuestRewardInfo> rewardsList;  // by place on the board

    WENDLOW_DESCRIBE(WorkerQuestRewardsConfig, (), (rewardsList))
};

}  // namespace wendlow
