/*
 * Holds what is known of players: the short name of a guild, the profile that others see, and the
 * player's own profile with the cosmetics owned. The fields are described for reflection, and the
 * public profile is read and written by the names of those fields. `MutableFields` lists the names
 * that go to the server, so that list, the fields and the description have to be changed together.
 * A public profile is usually made by `Parse`; the own one adds the owned cosmetics, from which
 * the worn ones are joined again after a load.
 */
#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "backend/CloudScriptParserHelper.h"
#include "collection/CosmeticModel.h"
#include "social/trade/TradeModel.h"

namespace wendlow {

class TieredCosmeticConfig;
// Declared without its values, which fixes the underlying type as int; the definition may not
// choose another.
enum class CosmeticType;
struct Sprite;

// Names a guild.
class GuildModel : public Object {
public:
    std::string guildId;
    std::string guildType;
    std::string guildName;

    WENDLOW_DESCRIBE(GuildModel, (), (guildId, guildType, guildName))
};

// What other players see of a player.
class PublicPlayerProfileModel : public BaseModel {
public:
    // What the game may tell the server; the rest the server knows by itself.
    struct MutableFields {
        // The text of each constant must equal the name of the field below it stands for, letter
        // for letter, because fields are looked up by it.
        static constexpr std::string_view LAST_LOGIN_TIMESTAMP = "lastLoginTimestamp";
        static constexpr std::string_view ACTIVE_COSMETICS = "activeCosmetics";
        static constexpr std::string_view PLAYER_LEVEL = "playerLevel";
        static constexpr std::string_view AUTO_DECLINE_GUILD_INVITES = "autoDeclineGuildInvites";
        static constexpr std::string_view FMC_TOKEN = "fcmToken";
        static constexpr std::string_view SOFT_WALL_LEADERBOARD = "softwallLeaderboard";
        static constexpr std::string_view TRADE_REQUESTS = "tradeRequestsById";
        static constexpr std::string_view MONTHLY_DONATIONS_COUNT = "monthlyDonationsCount";
        static constexpr std::string_view CAREER_DONATIONS_COUNT = "careerDonationsCount";
        static constexpr std::string_view CAREER_REQUESTS_CREATED_COUNT = "careerRequestsCreatedCount";
        static constexpr std::string_view COMMON_WORKERS_UNLOCKED_COUNT = "commonWorkersUnlockedCount";
        static constexpr std::string_view RARE_WORKERS_UNLOCKED_COUNT = "rareWorkersUnlockedCount";
        static constexpr std::string_view EPIC_WORKERS_UNLOCKED_COUNT = "epicWorkersUnlockedCount";
        static constexpr std::string_view LEGENDARY_WORKERS_UNLOCKED_COUNT = "legendaryWorkersUnlockedCount";
        static constexpr std::string_view SKINS_UNLOCKED_COUNT = "skinsUnlockedCount";
        static constexpr std::string_view NAMEPLATES_UNLOCKED_COUNT = "nameplatesUnlockedCount";
        static constexpr std::string_view PLAQUES_UNLOCKED_COUNT = "plaquesUnlockedCount";

        // This list works in both directions: each name in it is sent by `GetMutablePublicData`,
        // and, apart from the token, the soft wall leaderboard and the trade requests, is read as
        // it stands by `Parse`. A name added here is therefore both sent and believed without
        // further work.
        static constexpr std::string_view ALL[] = {LAST_LOGIN_TIMESTAMP,
                                                   ACTIVE_COSMETICS,
                                                   PLAYER_LEVEL,
                                                   AUTO_DECLINE_GUILD_INVITES,
                                                   FMC_TOKEN,
                                                   SOFT_WALL_LEADERBOARD,
                                                   TRADE_REQUESTS,
                                                   MONTHLY_DONATIONS_COUNT,
                                                   CAREER_DONATIONS_COUNT,
                                                   CAREER_REQUESTS_CREATED_COUNT,
                                                   COMMON_WORKERS_UNLOCKED_COUNT,
                                                   RARE_WORKERS_UNLOCKED_COUNT,
                                                   EPIC_WORKERS_UNLOCKED_COUNT,
                                                   LEGENDARY_WORKERS_UNLOCKED_COUNT,
                                                   SKINS_UNLOCKED_COUNT,
                                                   NAMEPLATES_UNLOCKED_COUNT,
                                                   PLAQUES_UNLOCKED_COUNT};
    };

    // Read from the server's `id`; it is not among the `MutableFields` and so is not sent back
    // with them.
    std::string playerId;
    std::string halvName;  // of the publisher's account; may be empty
    std::string entityKey;
    std::string entityType;
    // Empty when the server's `guildData` is missing or is not an object.
    std::optional<GuildModel> guild;
    int64_t lastLoginTimestamp = 0;
    // `Parse` starts from 0 instead and keeps the result between 0 and 999.
    double playerLevel = 1;
    // Sent to the server but not taken from a parsed profile, so it stays empty for other players.
    std::string fcmToken;
    // The key is the name by which `CosmeticManager` finds the configuration. Entries may be null,
    // and the lookup by kind skips those.
    CosmeticModels activeCosmetics;
    bool autoDeclineGuildInvites = false;
    // Like the token, it is sent but not read by `Parse`.
    std::string softwallLeaderboard;
    // The other way round: it is read by `Parse` but is not in `ALL`, so the game does not send
    // it.
    int leaderboardTier = 0;
    // By the id of the request. Requests that cannot be parsed are left out one by one, without
    // losing the others, and null ones are skipped when sending.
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

    // The server's profile of somebody; null for anything else.
    static std::shared_ptr<PublicPlayerProfileModel> Parse(const JsonText& json);
    // The `MutableFields` with their values, as the server takes them.
    CloudScriptData GetMutablePublicData() const;

    // What is worn of a kind.
    bool TryGetConfigAndTierForActiveCosmeticOfType(CosmeticType cosmeticType,
                                                    const TieredCosmeticConfig*& tieredCosmeticConfig,
                                                    int& activeTier) const;
    // Null when none is worn.
    const Sprite* GetSpriteForActiveCosmeticOfType(CosmeticType cosmeticType) const;

    // These names are what JSON is read and written by. Renaming a field that is also in
    // `MutableFields` without changing its constant leaves `GetMutablePublicData` looking for a
    // field that does not exist.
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
    // Includes those not worn, whose `activeTier` is 0. `activeCosmetics` can be rebuilt from this
    // map, but not this map from `activeCosmetics`.
    CosmeticModels ownedCosmetics;

    // What is worn are the very objects of what is owned; after a load they have to be joined again.
    void RestoreActiveCosmetics();

    WENDLOW_DESCRIBE(PlayerProfileModel, (PublicPlayerProfileModel), (ownedCosmetics))
};

}  // namespace wendlow
