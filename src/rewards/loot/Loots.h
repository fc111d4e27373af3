/*
 * Holds the settings of each kind of loot entry, with defaults that mostly double as "not set"
 * marks for GetReward to test. BaseLoot answers for an entry without a limit, so a subclass
 * overrides only what differs. Entries tied to one worker take their limit from NamedWorkerLoot
 * instead. WENDLOW_DESCRIBE lists a class's own fields and names its base, so a new field belongs
 * in that list as well as in the class.
 */
#pragma once

#include <limits>

#include "rewards/loot/LootsConfig.h"
#include "workers/WorkerTypes.h"

// The entries that loot tables can have. Each builds the reward of nearly the same name.

namespace wendlow {

class BaseLoot : public Object, public ILoot {
public:
    // A subclass that doesn't override this gives null without any warning.
    std::shared_ptr<IReward> GetReward() const override { return nullptr; }
    bool IsLimited() const override { return false; }
    bool HasReachedLimit() const override { return false; }

    WENDLOW_DESCRIBE(BaseLoot, (ILoot), ())

protected:
    // Says which field is missing; gives no reward.
    std::nullptr_t WarnFieldNotSet(std::string_view field) const;
};

class InvestmentProductionRateLoot : public BaseLoot {
public:
    int plot = 0;
    // Already a usable value, so an entry that sets neither field still gives a reward.
    double multiplier = 1;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(InvestmentProductionRateLoot, (BaseLoot), (plot, multiplier))
};

class ResourceLoot : public BaseLoot {
public:
    std::string resourceName;
    // An extreme value marks "not set", which leaves 0 free to be a real amount.
    double amount = std::numeric_limits<double>::lowest();

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(ResourceLoot, (BaseLoot), (resourceName, amount))
};

class ResourceRangeLoot : public BaseLoot {
public:
    std::string resourceName;
    // Both bounds start at 0, which fails the check for min, so a range must be filled in before
    // it gives anything.
    double min = 0;
    double max = 0;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(ResourceRangeLoot, (BaseLoot), (resourceName, min, max))
};

class TimeWarpLoot : public BaseLoot {
public:
    int period = std::numeric_limits<int>::min();
    bool advanceTime = true;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(TimeWarpLoot, (BaseLoot), (period, advanceTime))
};

// Worthless once the worker has reached the highest level.
class NamedWorkerLoot : public BaseLoot {
public:
    // Serves both the limit check here and the card rewards that the subclasses build. This class
    // has no GetReward of its own.
    std::string workerName;

    // Says that a limit exists, not that it has been reached.
    bool IsLimited() const override { return true; }
    bool HasReachedLimit() const override;

    WENDLOW_DESCRIBE(NamedWorkerLoot, (BaseLoot), (workerName))
};

class WorkerCardLoot : public NamedWorkerLoot {
public:
    int count = 0;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(WorkerCardLoot, (NamedWorkerLoot), (count))
};

class WorkerCardRangeLoot : public NamedWorkerLoot {
public:
    int min = 0;
    int max = 0;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(WorkerCardRangeLoot, (NamedWorkerLoot), (min, max))
};

class WorkerRarityCardLoot : public BaseLoot {
public:
    // None means "not set". With no single worker named, there is no level to check and the entry
    // stays unlimited.
    WorkerRarity rarity = WorkerRarity::None;
    int count = 0;
    WorkerType workerType = WorkerType::Base;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(WorkerRarityCardLoot, (BaseLoot), (rarity, count, workerType))
};

class WorkerRarityCardRangeLoot : public BaseLoot {
public:
    WorkerRarity rarity = WorkerRarity::None;
    WorkerType workerType = WorkerType::Base;
    int min = 0;
    int max = 0;

    std::shared_ptr<IReward> GetReward() const override;

    WENDLOW_DESCRIBE(WorkerRarityCardRangeLoot, (BaseLoot), (rarity, workerType, min, max))
};

}  // namespace wendlow
