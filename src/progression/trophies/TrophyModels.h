#pragma once

#include <memory>
#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// How far the player is with one trophy. Tiers count from 1.
class BaseTrophyModel : public BaseModel {
public:
    int achievedTier = 0;
    int claimedTier = 0;

    WENDLOW_DESCRIBE(BaseTrophyModel, (BaseModel), (achievedTier, claimedTier))
};

// Quests are drawn anew each time, and remember what they are about.
class InvestmentQuestTrophyModel : public BaseTrophyModel {
public:
    std::string investmentName;
    WENDLOW_DESCRIBE(InvestmentQuestTrophyModel, (BaseTrophyModel), (investmentName))
};

class ResourceQuestTrophyModel : public BaseTrophyModel {
public:
    std::string resourceName;
    WENDLOW_DESCRIBE(ResourceQuestTrophyModel, (BaseTrophyModel), (resourceName))
};

class WorkerQuestTrophyModel : public BaseTrophyModel {
public:
    std::string workerName;
    WENDLOW_DESCRIBE(WorkerQuestTrophyModel, (BaseTrophyModel), (workerName))
};

using TrophyModels = OrderedMap<std::string, std::shared_ptr<BaseTrophyModel>>;

}  // namespace wendlow
