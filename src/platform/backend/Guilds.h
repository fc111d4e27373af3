#pragma once

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

#include "platform/backend/GuildChat.h"
#include "platform/backend/GuildInquiry.h"
#include "platform/backend/GuildLife.h"
#include "platform/backend/GuildRegister.h"
#include "platform/backend/PlayerProfiles.h"

namespace wendlow {

class EmbeddedBackend;

// The backend's guilds: those that players found, and those of their neighbours. Who may do what is decided here, by
// who calls, and never by who the caller claims to be. Asking twice does nothing twice. All of it runs beside the main
// loop.
class Guilds {
public:
    // `content` is what ships with the game.
    explicit Guilds(const std::filesystem::path& content);
    Guilds(const Guilds&) = delete;
    Guilds& operator=(const Guilds&) = delete;
    // Makes the server functions of guilds, their chat, profiles and gifts known to the game. Needs the leaderboards.
    // The content is read at the first call.
    static void Register(EmbeddedBackend& backend, const std::filesystem::path& content);

    const GuildRegister& GetRegister() const { return m_register; }

private:
    using Json = nlohmann::json;
    using Guild = GuildRegister::Guild;
    using Inquiry = GuildInquiry::Kind;
    // Gives back what stands under "value".
    using Function = Json (Guilds::*)(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    std::string Answer(const ServerCall& call, Function function) const;

    Json CreateGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json UpdateGuildProfile(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json LeaveGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json GetCurrentPlayerGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json GetPlayerPublicGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json GetGuildPublicProfile(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json GetGuildsProfiles(const ServerCall& call, const Json& parameters, const std::string& caller) const;

    Json SendGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json SendGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json AcceptGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json AcceptGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json JoinGuildWithoutApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json CancelGuildInvite(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json CancelGuildApplication(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json GetPlayerJoinGuildInquiries(const ServerCall& call, const Json& parameters, const std::string& caller) const;

    Json SearchGuildsToJoin(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json SearchGuildByName(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json SearchPlayersForGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json SearchPlayersByName(const ServerCall& call, const Json& parameters, const std::string& caller) const;

    Json RemoveFromGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json SwapGuildMemberRoles(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    Json ChangeMemberRole(const ServerCall& call, const Json& parameters, const std::string& caller) const;

    Guild RequireGuild(const ServerCall& call, const std::string& guildId) const;
    // The guild that the parameters name, if the caller leads it.
    Guild RequireLedGuild(const ServerCall& call, const Json& parameters, const std::string& caller) const;
    void RequireLeaderOf(const ServerCall& call, const std::string& caller, const std::string& guildId) const;
    void TakeProfile(Guild& guild, const Json& publicProfile, const Json& privateProfile) const;

    Json DescribePublic(const ServerCall& call, const Guild& guild) const;
    // In two halves: the group of accounts, and what the game keeps. Members see more of it.
    Json Describe(const ServerCall& call, const Guild& guild, bool toMembers) const;
    std::vector<Guild> GetAllGuilds(const ServerCall& call) const;
    // Those behind the last one that was seen, as many as there is room for.
    Json ShowPage(const ServerCall& call, const Json& parameters, const std::vector<Guild>& guilds) const;
    Json SearchPlayers(const ServerCall& call, const Json& parameters, const std::string& name,
                       const std::string& caller) const;

    const GuildRegister m_register;
    const PlayerProfiles m_profiles;
    const GuildLife m_life;
    const GuildChat m_chat;
};

}  // namespace wendlow
