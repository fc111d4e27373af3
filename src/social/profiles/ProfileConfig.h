#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

enum class PlayerProfileFieldGroup { None, Collectibles, Events, General, GuildMembership };
WENDLOW_DESCRIBE_ENUM(PlayerProfileFieldGroup, None, Collectibles, Events, General, GuildMembership)

class ProfileConfig : public Object {
public:
    float profileUpdateCooldown = 0;  // seconds between two tellings of what changed
    // What a profile's page shows, and where.
    OrderedMap<std::string, PlayerProfileFieldGroup> profileFieldGroupMap;

    WENDLOW_DESCRIBE(ProfileConfig, (), (profileUpdateCooldown, profileFieldGroupMap))
};

}  // namespace wendlow
