#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "platform/backend/GuildRegister.h"

namespace wendlow {

// What players may know of each other, and the portraits that they give away. What players say of themselves is taken
// within limits; what they were given only the backend counts.
class PlayerProfiles {
public:
    static const char* const SCHEMA;

    explicit PlayerProfiles(const GuildRegister& guilds) : m_guilds(guilds) {}

    // Null for nobody.
    nlohmann::json Describe(const ServerCall& call, std::string_view playerId) const;
    GuildRegister::Standing GetStanding(const ServerCall& call, std::string_view playerId) const;
    static bool DeclinesInvites(const ServerCall& call, std::string_view playerId);

    // Server functions
    std::string UpdatePlayerProfile(const ServerCall& call) const;
    std::string GetPlayersProfiles(const ServerCall& call) const;
    std::string DonateToPlayer(const ServerCall& call) const;

private:
    nlohmann::json DescribeNeighbour(const ServerCall& call, int neighbour) const;
    nlohmann::json DescribeWishes(const ServerCall& call, int neighbour) const;
    nlohmann::json DescribeRequests(const ServerCall& call, std::string_view playerId) const;

    void UpdateRequests(const ServerCall& call, std::string_view playerId, const nlohmann::json& requests) const;
    void ReceiveGifts(const ServerCall& call, std::string_view playerId) const;
    bool GiveToPlayer(const ServerCall& call, std::string_view requester, std::string_view request, int quantity) const;
    bool GiveToNeighbour(const ServerCall& call, int neighbour, std::string_view request, int quantity) const;

    const GuildRegister& m_guilds;
};

}  // namespace wendlow
