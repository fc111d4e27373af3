#pragma once

#include <cstdint>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/backend/NeighbourGuilds.h"
#include "platform/backend/Neighbours.h"

namespace wendlow {

struct ServerCall;

// Who lives in which guild. Stored are the guilds that players founded, and whoever is somewhere else than a
// neighbour's number says: the players, and neighbours who joined them.
class GuildRegister {
public:
    static constexpr std::string_view ADMINS = "admins", MEMBERS = "members";
    static constexpr const char* GUILD_TYPE = "group";
    static constexpr const char* PLAYER_TYPE = "title_player_account";
    // Seconds. A time stored so far in the future comes from a clock that has been set right since. Other devices may
    // be ahead too, but less.
    static constexpr int64_t WRONG_CLOCK = 86400;
    static const char* const SCHEMA;

    struct Limits {
        int members = 30;
        int nameLength = 20;
        int introLength = 200;
        int internalLength = 200;
    };
    // How far a player has come.
    struct Standing {
        int village = 0;
        int league = 0;
    };
    struct Guild {
        std::string id;
        std::string name;
        nlohmann::json publicProfile;
        std::string internalMessage;
        int64_t foundedAt = 0;                               // 0 for a guild of neighbours
        const NeighbourGuilds::Guild* neighbours = nullptr;  // set for a guild of neighbours

        bool IsFor(const Standing& player) const;
    };
    struct Member {
        std::string playerId;
        std::string role;
        int64_t since = 0;
        bool isNeighbour = false;

        bool IsAdmin() const { return role == ADMINS; }
    };
    struct Place {
        std::string guildId;  // empty: in none
        std::string role;

        bool IsAdminOf(std::string_view guild) const { return guildId == guild && role == ADMINS; }
    };

    // `content` is what ships with the game.
    explicit GuildRegister(const std::filesystem::path& content);

    const Limits& GetLimits() const { return m_limits; }
    const Neighbours& GetNeighbours() const { return m_neighbours; }
    const NeighbourGuilds& GetNeighbourGuilds() const { return m_neighbourGuilds; }

    static std::string GetCaller(const ServerCall& call);
    // Whether there is such a player, of flesh or not.
    static bool Exists(const ServerCall& call, std::string_view playerId);

    std::optional<Guild> Find(const ServerCall& call, std::string_view guildId) const;
    std::vector<Guild> GetFounded(const ServerCall& call) const;
    static Guild Describe(const NeighbourGuilds::Guild& guild);
    Place GetPlace(const ServerCall& call, std::string_view playerId) const;
    // In the order in which they joined.
    std::vector<Member> GetMembers(const ServerCall& call, const Guild& guild) const;
    int CountMembers(const ServerCall& call, const Guild& guild) const;
    // Whether a player decides about applications. Otherwise neighbours do.
    bool IsLedByPlayer(const ServerCall& call, const Guild& guild) const;
    bool HasRoom(const ServerCall& call, const Guild& guild) const {
        return CountMembers(call, guild) < m_limits.members;
    }

    // False for a name that is taken.
    bool Found(const ServerCall& call, const Guild& guild, std::string_view founder) const;
    void Update(const ServerCall& call, const Guild& guild) const;
    // Takes back the player's applications to other guilds.
    void Join(const ServerCall& call, std::string_view guildId, std::string_view playerId, std::string_view role,
              int64_t now) const;
    static void SetRole(const ServerCall& call, std::string_view playerId, std::string_view role);
    // Another one leads when nobody else does. A guild without players ends, or goes on among neighbours. True when it
    // ended.
    bool Leave(const ServerCall& call, const Guild& guild, std::string_view playerId) const;

    // For comparing names: letters in lower case, as far as Western Europe writes them.
    static std::string Fold(std::string_view text);
    // In characters. Cuts what is longer, and takes out what can't be shown.
    static std::string Clean(std::string_view text, int length);
    bool IsProfane(std::string_view text) const;
    // Whether it begins with a word of greeting.
    bool IsGreeting(std::string_view text) const;

private:
    Limits m_limits;
    std::vector<std::string> m_badWords;
    std::vector<std::string> m_harmlessWords;
    std::vector<std::string> m_greetings;
    const Neighbours m_neighbours;
    const NeighbourGuilds m_neighbourGuilds;
};

}  // namespace wendlow
