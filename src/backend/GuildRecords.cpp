#include "backend/GuildRecords.h"

#include "core/configuration/JsonNode.h"
#include "core/utilities/JsonUtil.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/ValueTypes.h"

namespace wendlow {

// Answers come in two halves: "pf" is what the platform knows of the guild as a group of accounts, "game" what the
// game's own server keeps.
namespace {

int ToInt(const JsonNode& node) {
    return static_cast<int>(node.AsInt());
}

// Empty for what isn't written as a text.
std::string ToText(const JsonNode& node) {
    const JsonText json = node.AsJson();
    return CloudScriptParserHelper::ReadString(&json);
}

// 0 for what is no date.
int64_t ReadDate(const JsonNode& node) {
    DateTime date;
    ValueType::Of<DateTime>().SetText(&date, ToText(node));
    return date;
}

std::string ReadPlayerId(const JsonNode& entityKey) {
    return ToText(entityKey["Lineage"]["master_player_account"]["Id"]);
}

void ReadInquiry(const JsonNode& node, std::string_view playerKey, GuildApplicationModel& inquiry) {
    inquiry.guildId = ToText(node["Group"]["Id"]);
    inquiry.guildType = ToText(node["Group"]["Type"]);
    inquiry.playerPlayfabId = ReadPlayerId(node[playerKey]);
    inquiry.expirationTimestamp = ReadDate(node["Expires"]);
}
void Read(const JsonNode& node, GuildApplicationModel& application) {
    ReadInquiry(node, "Entity", application);
}
void Read(const JsonNode& node, GuildInvitationModel& invitation) {
    ReadInquiry(node, "InvitedEntity", invitation);
    invitation.roleId = ToText(node["RoleId"]);
}

template <class T>
OrderedMap<std::string, std::shared_ptr<T>> ReadInquiriesByPlayer(const JsonNode& list) {
    OrderedMap<std::string, std::shared_ptr<T>> inquiries;
    for (const JsonNode& node : list.GetElements()) {
        auto inquiry = std::make_shared<T>();
        Read(node, *inquiry);
        if (!inquiry->playerPlayfabId.empty())
            inquiries[inquiry->playerPlayfabId] = inquiry;
    }
    return inquiries;
}

// The platform knows when they end, the game's server what the guilds are called.
template <class T>
OrderedMap<std::string, std::shared_ptr<T>> ReadInquiriesByGuild(const JsonNode& list, const JsonNode& names) {
    OrderedMap<std::string, std::shared_ptr<T>> inquiries;
    const auto find = [&](const std::string& guildId) -> T& {
        std::shared_ptr<T>& inquiry = inquiries[guildId];
        if (!inquiry)
            inquiry = std::make_shared<T>();
        return *inquiry;
    };
    for (const JsonNode& node : list.GetElements())
        if (const std::string guildId = ToText(node["Group"]["Id"]); !guildId.empty())
            Read(node, find(guildId));
    for (const JsonNode& node : names["query"].GetElements())
        if (const std::string guildId = ToText(node["id"]); !guildId.empty())
            find(guildId).guildName = ToText(node["name"]);
    return inquiries;
}

std::optional<GroupPlayFabResponse> ReadGroup(const JsonNode& pf) {
    const JsonNode group = pf["group"];
    if (!group)
        return std::nullopt;
    GroupPlayFabResponse response;
    response.entityId = ToText(group["Group"]["Id"]);
    response.entityType = ToText(group["Group"]["Type"]);
    response.name = ToText(group["GroupName"]);
    response.adminRole = ToText(group["AdminRoleId"]);
    response.defaultRole = ToText(group["MemberRoleId"]);
    for (const JsonNode& role : pf["members"].GetElements()) {
        const std::string roleId = ToText(role["RoleId"]);
        for (const JsonNode& member : role["Members"].GetElements())
            if (const std::string playerId = ReadPlayerId(member); !playerId.empty() && !roleId.empty())
                response.playerIdToRole[playerId] = roleId;
    }
    response.invitedPlayerIds = ReadInquiriesByPlayer<GuildInvitationModel>(pf["invites"]);
    response.applyingPlayerIds = ReadInquiriesByPlayer<GuildApplicationModel>(pf["applications"]);
    return response;
}

std::optional<GuildGameResponse> ReadProfile(const JsonNode& profile) {
    if (!profile)
        return std::nullopt;
    const JsonNode data = profile["public"];
    GuildGameResponse response;
    response.internalMessage = ToText(profile["private"]["internalMessage"]);
    response.entityId = ToText(data["id"]);
    response.entityType = ToText(data["type"]);
    response.name = ToText(data["name"]);
    response.currentCapacity = ToInt(data["currentCapacity"]);
    response.maxCapacity = ToInt(data["maxCapacity"]);
    response.introMessage = ToText(data["introMessage"]);
    response.minPlayerLevel = ToInt(data["minPlayerLevel"]);
    response.minLeaderboardTier = ToInt(data["minLeaderboardTier"]);
    response.language = ToText(data["language"]);
    response.country = ToText(data["country"]);
    response.isPublic = ToFlag(data["isPublic"]);
    for (const auto& [name, node] : data["activeCosmetics"].GetMembers()) {
        if (!node["activeTier"] || !node["maxOwnedTier"])
            continue;
        auto cosmetic = std::make_shared<CosmeticModel>();
        cosmetic->activeTier = ToInt(node["activeTier"]);
        cosmetic->maxOwnedTier = ToInt(node["maxOwnedTier"]);
        response.activeCosmetics[name] = cosmetic;
    }
    for (const auto& [playerId, node] : profile["members"].GetMembers())
        if (const auto member = PublicPlayerProfileModel::Parse(node.AsJson()))
            response.members[playerId] = member;
    return response;
}

GetGuildServerResponse ReadGuild(const JsonNode& value) {
    return {ReadGroup(value["pf"]), ReadProfile(value["game"]["profile"])};
}

}  // namespace

bool ToFlag(const JsonNode& node) {
    return StringUtil::ToUpper(node.AsText()) == "TRUE" || node.AsDouble() != 0;
}

GetGuildServerResponse GetGuildServerResponse::Parse(const JsonText& value) {
    return ReadGuild(JsonNode::Parse(value.text));
}

CreateGuildServerResponse CreateGuildServerResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    return {ToFlag(node["validName"]), ReadGuild(node)};
}

GetExternalPlayerGuildServerResponse GetExternalPlayerGuildServerResponse::Parse(const JsonText& value) {
    return {{}, GetGuildServerResponse::Parse(value)};
}

LeaveGuildResponse LeaveGuildResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    return {ToFlag(node["success"]), ToFlag(node["pf"]["isAdmin"]), ToFlag(node["game"]["guildDeleted"])};
}

AcceptGuildInvitationResponse AcceptGuildInvitationResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    const bool success = ToFlag(node["success"]);
    return {success, {}, {}, success && ToFlag(node["game"]["canJoin"])};
}

QueryGuildsProfilesResponse QueryGuildsProfilesResponse::Parse(const JsonText& value) {
    QueryGuildsProfilesResponse response;
    for (const JsonNode& element : JsonNode::Parse(value.text)["game"]["profiles"].GetElements()) {
        const GetGuildServerResponse guild{std::nullopt, ReadProfile(element["profile"])};
        response.guildProfiles.push_back(std::make_shared<PublicGuildProfileModel>(&guild));
    }
    return response;
}

QueryGuildsForApplicationResponse QueryGuildsForApplicationResponse::Parse(const JsonText& value) {
    const JsonNode game = JsonNode::Parse(value.text)["game"];
    QueryGuildsForApplicationResponse response;
    for (const JsonNode& element : game["query"].GetElements()) {
        const GetGuildServerResponse guild{std::nullopt, ReadProfile(element)};
        response.guildProfiles.push_back(std::make_shared<GuildServerModel>(&guild));
    }
    const JsonNode last = game["lastEvaluatedGuild"];
    response.lastEvaluatedGuild.guildId = ToText(last["id"]);
    response.lastEvaluatedGuild.guildType = ToText(last["type"]);
    response.lastEvaluatedGuild.guildName = ToText(last["name"]);
    return response;
}

QueryPlayersForGuildInviteResponse QueryPlayersForGuildInviteResponse::Parse(const JsonText& value) {
    const JsonNode game = JsonNode::Parse(value.text)["game"];
    QueryPlayersForGuildInviteResponse response;
    for (const JsonNode& element : game["query"].GetElements())
        if (const auto profile = PublicPlayerProfileModel::Parse(element.AsJson()))
            response.playerProfiles.push_back(profile);
    response.lastEvaluatedPlayerName = ToText(game["lastEvaluatedPlayer"]["name"]);
    response.lastEvaluatedPlayerId = ToText(game["lastEvaluatedPlayer"]["id"]);
    return response;
}

GetPlayerMembershipOpportunitiesPlayFabResponse GetPlayerMembershipOpportunitiesPlayFabResponse::Parse(
    const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    if (!ToFlag(node["success"]))
        return {};
    const JsonNode game = ToFlag(node["game"]["success"]) ? node["game"] : JsonNode();
    return {true, ReadInquiriesByGuild<GuildInvitationModel>(node["pf"]["Invitations"], game["invites"]),
            ReadInquiriesByGuild<GuildApplicationModel>(node["pf"]["Applications"], game["applications"])};
}

SendGuildApplicationPlayFabResponse SendGuildApplicationPlayFabResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    SendGuildApplicationPlayFabResponse response;
    response.success = ToFlag(node["success"]) && node["pf"];
    Read(node["pf"]["application"], response.application);
    return response;
}

SendGuildInvitePlayFabResponse SendGuildInvitePlayFabResponse::Parse(const JsonText& value) {
    const JsonNode pf = JsonNode::Parse(value.text)["pf"];
    SendGuildInvitePlayFabResponse response;
    response.isAdmin = ToFlag(pf["isAdmin"]);
    Read(pf["invite"], response.invitation);
    return response;
}

SendCancelApplicationPlayFabResponse SendCancelApplicationPlayFabResponse::Parse(const JsonText& value) {
    const JsonNode pf = JsonNode::Parse(value.text)["pf"];
    return {ToFlag(pf["isAdmin"]), ToFlag(pf["isApplyingPlayer"]), {}, {}};
}

SendCancelInvitationPlayFabResponse SendCancelInvitationPlayFabResponse::Parse(const JsonText& value) {
    const JsonNode pf = JsonNode::Parse(value.text)["pf"];
    return {ToFlag(pf["isAdmin"]), ToFlag(pf["isInvitedPlayer"]), {}, {}};
}

SwapGuildMemberRolesResponse SwapGuildMemberRolesResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    SwapGuildMemberRolesResponse response{ToFlag(node["success"]), {}};
    for (const JsonNode& swap : node["swap"].GetElements())
        response.swappedPlayers.push_back(
            {ToText(swap["playerId"]), ToText(swap["oldRoleId"]), ToText(swap["newRoleId"])});
    return response;
}

SendDonationOfferResponse SendDonationOfferResponse::Parse(const JsonText& value) {
    return {ToFlag(JsonNode::Parse(value.text)["donationAccepted"])};
}

UpdatePlayerProfileResponse UpdatePlayerProfileResponse::Parse(const JsonText& value) {
    const JsonNode node = JsonNode::Parse(value.text);
    return {ToFlag(node["updated"]), PublicPlayerProfileModel::Parse(node["updatedProfile"].AsJson())};
}

}  // namespace wendlow
