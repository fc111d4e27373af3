/*
 * Answers lookups in the loot configuration by pack name, investment type or prestige level, and
 * works out the weight of a table entry. A failed lookup is logged and gives null or an empty
 * list, so callers must expect both. The lookup comes first, and a test for an empty map then only
 * picks the message, which tells a missing section from a missing key. Both level lookups go
 * through FindForLevel but differ in which entries they accept.
 */
#include "rewards/loot/LootsConfig.h"

#include <fmt/format.h>

#include "economy/investments/InvestmentType.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/loot/PackRewards.h"

namespace wendlow {

WENDLOW_REGISTER(LootOddsConfig)
WENDLOW_REGISTER(LootTableConfig)
WENDLOW_REGISTER(LootsConfig)

namespace {

// The last value at or below the level that holds something.
template <class Value, class IsSet>
const Value* FindForLevel(const std::map<int, Value>& values, int prestigeLevel, IsSet isSet) {
    const Value* found = nullptr;
    for (const auto& [level, value] : values) {
        // The map is sorted by level, so nothing further on can match. With entries at 1, 5 and
        // 10, level 7 stops at 10 and gives the one at 5.
        if (level > prestigeLevel)
            break;
        // An entry that fails the test leaves the earlier find in place: if the one at 5 were
        // unset, level 7 would get the one at 1.
        if (isSet(value))
            found = &value;
    }
    return found;
}

void WarnNotFound(std::string_view what, std::string_view why) {
    Log::Warning(fmt::format("Failed to get {}; {}", what, why));
}

}  // namespace

float LootOddsConfig::GetOdds(int modifierIndex) const {
    // The change is linear, not compounded: odds 10 and modifier 0.5 give 15 at index 1 and 20 at
    // index 2. A negative modifier can take the result below 0.
    return modifierIndex == 0 ? odds : odds + odds * modifier * static_cast<float>(modifierIndex);
}

std::shared_ptr<PackRewards> LootsConfig::GetPackRewardsWithName(std::string_view name) const {
    if (name.empty()) {
        WarnNotFound("PackRewards", "name is not set");
        return nullptr;
    }
    auto pack = packRewards.Get(name);
    if (!pack)
        WarnNotFound("PackRewards", fmt::format("data is not set for {}", name));
    return pack;
}

std::shared_ptr<IReward> LootsConfig::GetInvestmentPurchaseReward(InvestmentType investmentType) const {
    auto reward = investmentPurchaseReward.Get(investmentType);
    if (investmentPurchaseReward.empty())
        WarnNotFound("IReward", "investmentPurchaseReward is not set");
    else if (!reward)
        WarnNotFound("IReward", fmt::format("missing data for investment type {}", EnumName(investmentType)));
    return reward;
}

std::shared_ptr<IReward> LootsConfig::GetPrestigeMilestoneReward(int prestigeLevel) const {
    const PrestigeLevelConfig* level = PrestigeManager::instance().GetLevelConfig(prestigeLevel);
    // A soft wall level uses its own reward alone. If that is missing the result is null, without
    // falling back to prestigeMilestones.
    if (level && level->isSoftWall) {
        if (!softWallMilestones)
            WarnNotFound("IReward", "missing data for soft wall level");
        return softWallMilestones;
    }
    const auto* reward =
        FindForLevel(prestigeMilestones, prestigeLevel, [](const auto& value) { return value != nullptr; });
    if (prestigeMilestones.empty())
        WarnNotFound("IReward", "prestigeMilestones is not set");
    else if (!reward)
        WarnNotFound("IReward", fmt::format("missing data for prestige level {}", prestigeLevel));
    return reward ? *reward : nullptr;
}

const Rewards& LootsConfig::GetOnPrestigeDerivedReward(int prestigeLevel) const {
    // The method returns a reference, so the empty list has to outlive the call.
    static const Rewards NONE;
    // Here an empty list counts as an entry, so a level can give nothing on purpose instead of
    // inheriting from a lower one.
    const auto* rewards = FindForLevel(onPrestigeRewards, prestigeLevel, [](const auto&) { return true; });
    if (onPrestigeRewards.empty())
        WarnNotFound("list of IReward", "onPrestigeRewards is not set");
    else if (!rewards)
        WarnNotFound("list of IReward", fmt::format("missing data for prestige level {}", prestigeLevel));
    return rewards ? *rewards : NONE;
}

}  // namespace wendlow
