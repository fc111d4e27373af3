#pragma once

#include <cstdint>
#include <string>

#include "platform/backend/GuildLife.h"
#include "platform/backend/GuildRegister.h"

namespace wendlow {

// What is said in the guilds, as far as players are there to hear it. Only members listen and speak, each in their own
// name.
class GuildChat {
public:
    struct Message {
        std::string guildId;
        std::string sender;
        std::string senderName;
        std::string text;
        std::string command;  // may be empty
        int64_t time = 0;
        bool isPlain = false;  // a player's own words
    };

    GuildChat(const GuildRegister& guilds, const GuildLife& life) : m_guilds(guilds), m_life(life) {}

    static void Add(const ServerCall& call, const Message& message);

    // Server functions
    std::string Receive(const ServerCall& call) const;
    std::string Publish(const ServerCall& call) const;
    std::string Leave(const ServerCall& call) const;

private:
    std::string RequireMember(const ServerCall& call, const std::string& guildId) const;
    bool MayCommand(const ServerCall& call, const std::string& guildId, const std::string& playerId,
                    const std::string& command) const;
    void Forget(const ServerCall& call, const std::string& guildId, const std::string& playerId,
                const std::string& command) const;

    const GuildRegister& m_guilds;
    const GuildLife& m_life;
};

}  // namespace wendlow
