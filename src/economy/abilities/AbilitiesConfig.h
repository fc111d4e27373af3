#pragma once

#include <memory>
#include <string>
#include <vector>

#include "economy/effects/IEffect.h"
#include "engine/base/Object.h"

namespace wendlow {

class IPrerequisite;

// What activating a running ability does: add time, strengthen the effects, or begin anew.
enum class AbilityStackType { None, Duration, Effects };
WENDLOW_DESCRIBE_ENUM(AbilityStackType, None, Duration, Effects)

// A named bundle of effects that runs for a time. All times in seconds.
class AbilityConfig : public Object {
public:
    std::string name;
    std::string category;
    int cooldown = 0;                // after the end
    int maxDuration = 0;             // from its start; below 1: without limit
    int maxDurationResetWindow = 0;  // so long before that limit, an activation starts anew
    bool permanent = false;
    AbilityStackType stack = AbilityStackType::Duration;
    std::vector<std::shared_ptr<IPrerequisite>> prereqs;
    Effects effects;

    WENDLOW_DESCRIBE(AbilityConfig, (),
                     (name, category, cooldown, maxDuration, maxDurationResetWindow, permanent, stack, prereqs,
                      effects))
};

class AbilitiesConfig : public Object {
public:
    std::vector<AbilityConfig> abilities;

    WENDLOW_DESCRIBE(AbilitiesConfig, (), (abilities))
};

}  // namespace wendlow
