#include "social/guilds/GuildModels.h"

#include "backend/GuildRecords.h"
#include "collection/CosmeticManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/PlainText.h"
#include "engine/reflection/ValueTypes.h"
#include "progression/prerequisites/ProgressPrerequisites.h"
#include "social/profiles/DisplayNameHelper.h"

namespace wendlow {

namespace {

GuildModel MakeGuild(const std::string& id, const std::string& type, const std::string& name) {
    GuildModel guild;
    guild.guildId = id;
    guild.guildType = type;
    guild.guildName = name;
    return guild;
}

}  // namespace

std::string GuildMemberModel::displayName() const {
    if (!profile)
        return {};
    return profile->halvName.empty() ? profile->playerId : profile->halvName;
}

std::string GuildMemberModel::GetShownName() const {
    return profile && profile->halvName.empty() ? DisplayNameHelper::GetDisplayNameForPlayFabId(profile->playerId)
                                                : displayName();
}

GuildModel GuildApplicationModel::GetGuild() const {
    return MakeGuild(guildId, guildType, guildName);
}

// What anybody may see

PublicGuildProfileModel::PublicGuildProfileModel(const GetGuildServerResponse* response) {
    if (response)
        UpdatePublicFieldsWithResponse(*response);
}

// Members whom the answer doesn't name stay.
void PublicGuildProfileModel::UpdatePublicFieldsWithResponse(const GetGuildServerResponse& response) {
    if (const auto& game = response.gameResponse) {
        entityId = game->entityId;
        entityType = game->entityType;
        name = PlainText::Tidy(game->name, DisplayNameHelper::MAX_GUILD_LETTERS);
        introMessage = game->introMessage;
        activeCosmetics = game->activeCosmetics;
        country = game->country;
        language = game->language;
        isPublic = game->isPublic;
        currentCapacity = game->currentCapacity;
        maxCapacity = game->maxCapacity;
        minPlayerLevel = game->minPlayerLevel;
        minLeaderboardTier = game->minLeaderboardTier;
        for (const auto& [playerId, profile] : game->members) {
            std::shared_ptr<GuildMemberModel>& member = m_membersById[playerId];
            member = std::make_shared<GuildMemberModel>(profile, member ? member->roleId : std::string());
        }
    }
    if (!response.playFabResponse)
        return;
    for (const auto& [playerId, roleId] : response.playFabResponse->playerIdToRole)
        if (GuildMemberModel* member = GetGuildMemberModel(playerId))
            member->roleId = roleId;
}

GuildModel PublicGuildProfileModel::GetGuild() const {
    return MakeGuild(entityId, entityType, name);
}

GuildMemberModel* PublicGuildProfileModel::GetGuildMemberModel(std::string_view playerId) const {
    const auto* member = m_membersById.Find(playerId);
    return member ? member->get() : nullptr;
}

GuildMemberModels PublicGuildProfileModel::GetGuildMembers() const {
    return GetValues(m_membersById);
}

std::string PublicGuildProfileModel::GetPlayerGuildRole(std::string_view playerId) const {
    const GuildMemberModel* member = GetGuildMemberModel(playerId);
    return member ? member->roleId : std::string();
}

void PublicGuildProfileModel::ChangePlayerRole(std::string_view playerId, std::string_view newRoleId) {
    GuildMemberModel* member = GetGuildMemberModel(playerId);
    if (member && !newRoleId.empty())
        member->roleId = newRoleId;
}

void PublicGuildProfileModel::AddMembers(const GuildMemberModels& members) {
    for (const auto& member : members)
        if (member && !member->playFabId().empty())
            m_membersById[member->playFabId()] = member;
}

void PublicGuildProfileModel::RemoveMember(std::string_view playerId) {
    m_membersById.erase(playerId);
}

Prerequisites PublicGuildProfileModel::GetGuildPrereqs() const {
    if (minPlayerLevel <= 0)
        return {};
    auto village = std::make_shared<PrestigeLevelPrerequisite>();
    village->prestigeLevel = minPlayerLevel;
    village->gameMode = GameMode::Default;
    return {village};
}

CloudScriptData PublicGuildProfileModel::GetPublicProfileData() const {
    return {{"introMessage", CloudScriptParserHelper::ToJson(introMessage)},
            {"minPlayerLevel", {std::to_string(minPlayerLevel)}},
            {"minLeaderboardTier", {std::to_string(minLeaderboardTier)}},
            {"language", CloudScriptParserHelper::ToJson(language)},
            {"country", CloudScriptParserHelper::ToJson(country)},
            {"activeCosmetics", {JsonUtil::SerializeObject(activeCosmetics)}},
            {"isPublic", {isPublic ? "true" : "false"}}};
}

const Sprite* PublicGuildProfileModel::GetSpriteForActiveCosmeticOfType(CosmeticType cosmeticType) const {
    const Sprite* sprite = nullptr;
    for (const auto& [cosmeticName, cosmetic] : activeCosmetics) {
        const TieredCosmeticConfig* config = CosmeticManager::instance().GetGuildCosmeticConfigByName(cosmeticName);
        if (cosmetic && config && config->cosmeticType == cosmeticType)
            sprite = config->GetSprite(cosmetic->activeTier);
    }
    return sprite;
}

// What its members see

PrivateGuildProfileModel::PrivateGuildProfileModel(const GetGuildServerResponse* response)
    : PublicGuildProfileModel(response) {
    if (response && response->gameResponse)
        internalMessage = response->gameResponse->internalMessage;
    if (!response || !response->playFabResponse)
        return;
    const GroupPlayFabResponse& group = *response->playFabResponse;
    adminRole = group.adminRole;
    defaultRole = group.defaultRole;
    invites = GetValues(group.invitedPlayerIds);
    applications = GetValues(group.applyingPlayerIds);
    // A guild owns every dress there is for guilds.
    for (const TieredCosmeticConfig* cosmetic : CosmeticManager::instance().guildCosmeticConfigs) {
        std::shared_ptr<CosmeticModel>& model = ownedCosmetics[cosmetic->name];
        model = activeCosmetics.Get(cosmetic->name);
        if (!model)
            model = std::make_shared<CosmeticModel>();
        model->maxOwnedTier = cosmetic->GetNumTiers();
    }
}

bool PrivateGuildProfileModel::IsPlayerInRole(std::string_view playerId, std::string_view roleId) const {
    return !roleId.empty() && GetPlayerGuildRole(playerId) == roleId;
}

CloudScriptData PrivateGuildProfileModel::GetPrivateProfileData() const {
    return {{"internalMessage", CloudScriptParserHelper::ToJson(internalMessage)}};
}

bool PrivateGuildProfileModel::SetCosmeticAsActive(const TieredCosmeticConfig* cosmetic, int tier) {
    return cosmetic && tier > 0 &&
           CosmeticManager::instance().SetGuildCosmeticActive(&ownedCosmetics, &activeCosmetics, cosmetic, tier);
}

}  // namespace wendlow
