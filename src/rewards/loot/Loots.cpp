/*
 * Turns loot table entries into rewards without granting anything. A GetReward checks its required
 * fields in order and stops at the first bad one, so the log names one field per call even when
 * several are wrong. Once the checks pass, the fields are copied into the new reward, and the
 * entry itself stays unchanged and can be asked again. Limits are a separate question that goes to
 * WorkerManager, and GetReward doesn't ask it.
 */
#include "rewards/loot/Loots.h"

#include <fmt/format.h>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(ILoot)
WENDLOW_REGISTER(BaseLoot)
WENDLOW_REGISTER(InvestmentProductionRateLoot)
WENDLOW_REGISTER(ResourceLoot)
WENDLOW_REGISTER(ResourceRangeLoot)
WENDLOW_REGISTER(TimeWarpLoot)
WENDLOW_REGISTER(NamedWorkerLoot)
WENDLOW_REGISTER(WorkerCardLoot)
WENDLOW_REGISTER(WorkerCardRangeLoot)
WENDLOW_REGISTER(WorkerRarityCardLoot)
WENDLOW_REGISTER(WorkerRarityCardRangeLoot)

std::nullptr_t BaseLoot::WarnFieldNotSet(std::string_view field) const {
    Log::Warning(fmt::format("Cannot get reward for {}; \"{}\" field is not set.", ClassName(*this), field));
    // The nullptr_t converts to an empty shared_ptr, so a GetReward can warn and leave in one
    // return statement.
    return nullptr;
}

std::shared_ptr<IReward> InvestmentProductionRateLoot::GetReward() const {
    // Written as a negated "greater than" so that NaN fails too. The default of 1 passes, and so
    // do 0 and -5.
    if (!(multiplier > std::numeric_limits<int>::min()))
        return WarnFieldNotSet("multiplier");
    auto reward = std::make_shared<InvestmentProductionRateReward>();
    reward->multiplier = multiplier;
    reward->plot = plot;
    return reward;
}

std::shared_ptr<IReward> ResourceLoot::GetReward() const {
    if (resourceName.empty())
        return WarnFieldNotSet("resourceName");
    // Only the default, or NaN, counts as unset; 0 and negative amounts pass.
    if (!(amount > std::numeric_limits<double>::lowest()))
        return WarnFieldNotSet("amount");
    return std::make_shared<ResourceReward>(resourceName, amount);
}

std::shared_ptr<IReward> ResourceRangeLoot::GetReward() const {
    if (resourceName.empty())
        return WarnFieldNotSet("resourceName");
    if (!(min > 0))
        return WarnFieldNotSet("min");
    // The bounds must differ: 5 to 5 is refused with a warning about max, while 5 to 6 passes.
    if (!(max > min))
        return WarnFieldNotSet("max");
    auto reward = std::make_shared<ResourceRangeReward>();
    reward->resourceName = resourceName;
    reward->min = min;
    reward->max = max;
    return reward;
}

std::shared_ptr<IReward> TimeWarpLoot::GetReward() const {
    // Just the one marker value means unset, so a period of 0 passes.
    if (period == std::numeric_limits<int>::min())
        return WarnFieldNotSet("period");
    auto reward = std::make_shared<TimeWarpReward>();
    reward->period = period;
    reward->advanceTime = advanceTime;
    return reward;
}

bool NamedWorkerLoot::HasReachedLimit() const {
    // Asked afresh on each call, so the answer can change as the worker levels up. A caller that
    // wants to leave out maxed workers has to ask this before GetReward.
    return WorkerManager::instance().IsLevelMaxed(workerName);
}

std::shared_ptr<IReward> WorkerCardLoot::GetReward() const {
    if (workerName.empty())
        return WarnFieldNotSet("workerName");
    if (count < 1)
        return WarnFieldNotSet("count");
    return std::make_shared<WorkerCardReward>(workerName, count);
}

std::shared_ptr<IReward> WorkerCardRangeLoot::GetReward() const {
    if (workerName.empty())
        return WarnFieldNotSet("workerName");
    if (min < 1)
        return WarnFieldNotSet("min");
    // The smallest range that passes is 1 to 2.
    if (max <= min)
        return WarnFieldNotSet("max");
    auto reward = std::make_shared<WorkerCardRangeReward>();
    reward->workerName = workerName;
    reward->min = min;
    reward->max = max;
    return reward;
}

std::shared_ptr<IReward> WorkerRarityCardLoot::GetReward() const {
    if (rarity == WorkerRarity::None)
        return WarnFieldNotSet("rarity");
    if (count < 1)
        return WarnFieldNotSet("count");
    auto reward = std::make_shared<WorkerRarityCardReward>();
    reward->rarity = rarity;
    // Not checked beforehand: an entry that leaves workerType alone passes on its default, Base.
    reward->type = workerType;
    reward->count = count;
    return reward;
}

std::shared_ptr<IReward> WorkerRarityCardRangeLoot::GetReward() const {
    if (rarity == WorkerRarity::None)
        return WarnFieldNotSet("rarity");
    if (min < 1)
        return WarnFieldNotSet("min");
    if (max <= min)
        return WarnFieldNotSet("max");
    auto reward = std::make_shared<WorkerRarityRangeCardReward>();
    reward->rarity = rarity;
    reward->type = workerType;
    reward->min = min;
    reward->max = max;
    return reward;
}

}  // namespace wendlow
