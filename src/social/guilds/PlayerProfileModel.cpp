#include "social/guilds/PlayerProfileModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GuildModel)
WENDLOW_REGISTER(PublicPlayerProfileModel)
WENDLOW_REGISTER(PlayerProfileModel)

void PlayerProfileModel::RestoreActiveCosmetics() {
    activeCosmetics.clear();
    for (const auto& [name, cosmetic] : ownedCosmetics)
        if (cosmetic && cosmetic->activeTier != 0)
            activeCosmetics[name] = cosmetic;
}

}  // namespace wendlow
