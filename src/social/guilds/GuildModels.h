#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "backend/CloudScriptParserHelper.h"
#include "collection/CosmeticConfig.h"
#include "collection/CosmeticModel.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "social/guilds/PlayerProfileModel.h"

namespace wendlow {

struct GetGuildServerResponse;

class GuildMemberModel {
public:
    std::string roleId;
    std::shared_ptr<PublicPlayerProfileModel> profile;

    GuildMemberModel() = default;
    explicit GuildMemberModel(std::shared_ptr<PublicPlayerProfileModel> memberProfile, std::string role = {})
        : roleId(std::move(role)), profile(std::move(memberProfile)) {}

    std::string playFabId() const { return profile ? profile->playerId : std::string(); }
    std::string entityId() const { return profile ? profile->entityKey : std::string(); }
    std::string entityType() const { return profile ? profile->entityType : std::string(); }
    std::string displayName() const;  // the id for somebody without a name
    // For players to read: "Beekeeper #6789" in place of an id.
    std::string GetShownName() const;
};
using GuildMemberModels = std::vector<std::shared_ptr<GuildMemberModel>>;

// A player asks to be taken in.
class GuildApplicationModel {
public:
    std::string playerPlayfabId;
    std::string guildId;
    std::string guildType;
    std::string guildName;
    int64_t expirationTimestamp = 0;  // server time; 0 when it isn't known

    GuildModel GetGuild() const;
};
using GuildApplicationModels = std::vector<std::shared_ptr<GuildApplicationModel>>;

// A guild asks a player to come.
class GuildInvitationModel : public GuildApplicationModel {
public:
    std::string roleId;
};
using GuildInvitationModels = std::vector<std::shared_ptr<GuildInvitationModel>>;

// What anybody may see of a guild.
class PublicGuildProfileModel {
public:
    std::string entityId;
    std::string entityType;
    std::string name;
    std::string introMessage;
    CosmeticModels activeCosmetics;
    std::string country;
    std::string language;
    bool isPublic = false;  // whoever meets the requirements may join without asking
    int currentCapacity = 0;
    int maxCapacity = 0;
    int minPlayerLevel = 0;      // 0: none
    int minLeaderboardTier = 0;  // 0: none

    explicit PublicGuildProfileModel(const GetGuildServerResponse* response);
    virtual ~PublicGuildProfileModel() = default;

    void UpdatePublicFieldsWithResponse(const GetGuildServerResponse& response);
    GuildModel GetGuild() const;

    // Null for somebody who isn't a member.
    GuildMemberModel* GetGuildMemberModel(std::string_view playerId) const;
    const OrderedMap<std::string, std::shared_ptr<GuildMemberModel>>& GetMembersById() const { return m_membersById; }
    GuildMemberModels GetGuildMembers() const;  // the oldest first
    int GetNumMembers() const { return static_cast<int>(m_membersById.size()); }
    std::string GetPlayerGuildRole(std::string_view playerId) const;
    void ChangePlayerRole(std::string_view playerId, std::string_view newRoleId);
    void AddMembers(const GuildMemberModels& members);
    void RemoveMember(std::string_view playerId);

    // To join without asking.
    Prerequisites GetGuildPrereqs() const;
    // As the backend takes it.
    CloudScriptData GetPublicProfileData() const;

    const Sprite* GetSpriteForActiveCosmeticOfType(CosmeticType cosmeticType) const;

private:
    OrderedMap<std::string, std::shared_ptr<GuildMemberModel>> m_membersById;
};

// What its members see besides.
class PrivateGuildProfileModel : public PublicGuildProfileModel {
public:
    std::string adminRole;
    std::string defaultRole;
    std::string internalMessage;
    GuildInvitationModels invites;
    GuildApplicationModels applications;
    CosmeticModels ownedCosmetics;

    explicit PrivateGuildProfileModel(const GetGuildServerResponse* response);

    bool IsPlayerInRole(std::string_view playerId, std::string_view roleId) const;
    CloudScriptData GetPrivateProfileData() const;
    // Tells whether anything changed; the backend hears of it by GuildManager::QueueUpdateGuildProfileRequest.
    bool SetCosmeticAsActive(const TieredCosmeticConfig* cosmetic, int tier);
};

// A guild as the backend gives it.
class GuildServerModel : public PrivateGuildProfileModel {
public:
    using PrivateGuildProfileModel::PrivateGuildProfileModel;
};
using GuildServerModels = std::vector<std::shared_ptr<GuildServerModel>>;

template <class T>
std::vector<std::shared_ptr<T>> GetValues(const OrderedMap<std::string, std::shared_ptr<T>>& map) {
    std::vector<std::shared_ptr<T>> values;
    for (const auto& [key, value] : map)
        values.push_back(value);
    return values;
}

}  // namespace wendlow
