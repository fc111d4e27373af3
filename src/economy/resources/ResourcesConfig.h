#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IEffect;
class IPrerequisite;

// Pays an amount of its resource every so many seconds, without any investment.
struct ResourceGeneratorConfig {
    int bonus = 0;
    int interval = 0;

    WENDLOW_DESCRIBE(ResourceGeneratorConfig, (), (bonus, interval))
};

class ResourceConfig : public Object {
public:
    std::string name;
    // Default: the amount lives in the main game's state, whatever mode is played.
    GameMode gameMode = GameMode::None;
    std::vector<std::shared_ptr<IPrerequisite>> prereqs;
    std::vector<std::string> tags;
    std::optional<ResourceGeneratorConfig> generator;
    std::vector<std::shared_ptr<IEffect>> effects;  // while the resource is active

    bool IsActive() const;
    bool HasTag(std::string_view tag) const;

    WENDLOW_DESCRIBE(ResourceConfig, (), (name, gameMode, prereqs, tags, generator, effects))
};

class ResourcesConfig : public Object {
public:
    std::vector<ResourceConfig> resources;

    WENDLOW_DESCRIBE(ResourcesConfig, (), (resources))
};

}  // namespace wendlow
