#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

struct ServerCall;

// Somebody's application to a guild, or its invitation to them, until it is answered.
struct GuildInquiry {
    enum class Kind { Application, Invitation };
    static constexpr int64_t LIFETIME = 7 * 86400;

    Kind kind;
    std::string guildId;
    std::string playerId;
    std::string role;
    int64_t sentAt = 0;
    int64_t expiresAt = 0;

    // The oldest stands first.
    static std::vector<GuildInquiry> GetOfGuild(const ServerCall& call, std::string_view guildId, Kind kind);
    static std::vector<GuildInquiry> GetOfPlayer(const ServerCall& call, std::string_view playerId, Kind kind);
    static std::optional<GuildInquiry> Find(const ServerCall& call, Kind kind, std::string_view guildId,
                                            std::string_view playerId);
    // Gives the one that is there already, if there is one. None when there are too many.
    static std::optional<GuildInquiry> Send(const ServerCall& call, Kind kind, std::string_view guildId,
                                            std::string_view playerId, std::string_view role);
    static void Remove(const ServerCall& call, Kind kind, std::string_view guildId, std::string_view playerId);
};

}  // namespace wendlow
