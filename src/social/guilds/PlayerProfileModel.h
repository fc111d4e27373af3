#pragma once

#include <optional>
#include <string>

#include "collection/CosmeticModel.h"
#include "social/trade/TradeModel.h"

namespace wendlow {

// Names a guild.
class GuildModel : public Object {
public:
    std::string guildId;
    std::string guildType;
    std::string guildName;

    WENDLOW_DESCRIBE(GuildModel, (), (guildId, guildType, guildName))
};

// What other players see of a player.
// Stand-in: its exchange with the server and the pictures of worn cosmetics are missing.
class PublicPlayerProfileModel : public BaseModel {
public:
    std::string playerId;
    std::string halvName;  // of the publisher's account; may be empty
    std::string entityKey;
    std::string entityType;
    std::optional<GuildModel> guild;
    int64_t lastLoginTimestamp = 0;
    double playerLevel = 1;
    std::string fcmToken;
    CosmeticModels activeCosmetics;
    bool autoDeclineGuildInvites = false;
    std::string softwallLeaderboard;
    int leaderboardTier = 0;
    TradeRequestModels tradeRequestsById;
    int monthlyDonationsCount = 0;
    int careerDonationsCount = 0;
    int careerRequestsCreatedCount = 0;
    int commonWorkersUnlockedCount = 0;
    int rareWorkersUnlockedCount = 0;
    int epicWorkersUnlockedCount = 0;
    int legendaryWorkersUnlockedCount = 0;
    int skinsUnlockedCount = 0;
    int nameplatesUnlockedCount = 0;
    int plaquesUnlockedCount = 0;

    WENDLOW_DESCRIBE(PublicPlayerProfileModel, (BaseModel),
                     (playerId, halvName, entityKey, entityType, guild, lastLoginTimestamp, playerLevel, fcmToken,
                      activeCosmetics, autoDeclineGuildInvites, softwallLeaderboard, leaderboardTier, tradeRequestsById,
                      monthlyDonationsCount, careerDonationsCount, careerRequestsCreatedCount,
                      commonWorkersUnlockedCount, rareWorkersUnlockedCount, epicWorkersUnlockedCount,
                      legendaryWorkersUnlockedCount, skinsUnlockedCount, nameplatesUnlockedCount, plaquesUnlockedCount))
};

// The player's own profile.
class PlayerProfileModel : public PublicPlayerProfileModel {
public:
    CosmeticModels ownedCosmetics;

    // What is worn are the very objects of what is owned; after a load they have to be joined again.
    void RestoreActiveCosmetics();

    WENDLOW_DESCRIBE(PlayerProfileModel, (PublicPlayerProfileModel), (ownedCosmetics))
};

}  // namespace wendlow
