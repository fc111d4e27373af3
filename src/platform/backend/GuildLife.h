#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/backend/GuildRegister.h"
#include "platform/backend/PlayerProfiles.h"

namespace wendlow {

// What neighbours do where players are: they apply and answer, announce their wishes, thank and greet, all of it when
// they look into the game. Nothing runs meanwhile: when a player asks, all that has happened up to that moment is
// worked out, and comes out the same whenever that is. They say only what is theirs to say, by the keys of texts, and
// of what a player wrote they understand a greeting.
class GuildLife {
public:
    GuildLife(const GuildRegister& guilds, const PlayerProfiles& profiles) : m_guilds(guilds), m_profiles(profiles) {}

    // Everything that concerns the caller, up to now.
    void CatchUp(const ServerCall& call) const;

private:
    // What can be said on an occasion.
    struct Texts {
        const char* name;
        int count;
    };
    static constexpr Texts TALK{"Talk", 40}, THANKS{"Thanks", 10}, WELCOME{"Welcome", 4}, NEW{"New", 12},
        GREETING{"Greeting", 5};
    struct Saying {
        int64_t time = 0;
        std::string playerId;
        const Texts* texts = nullptr;
        std::string command;  // in place of texts
    };
    using Members = std::vector<GuildRegister::Member>;
    // A guild from its last telling to now.
    struct Chapter {
        const ServerCall& call;
        const GuildRegister::Guild& guild;
        int64_t from = 0;
        std::vector<Saying> sayings;
        Members neighbours;  // whoever came first stands first

        bool Covers(int64_t time) const;
        bool IsPresent(const GuildRegister::Member& neighbour, int64_t time) const;
        Members GetPresent(int64_t time) const;
        // When a neighbour leaves a guild of neighbours again. Those who joined a player's guild stay.
        int64_t GetDeparture(const GuildRegister::Member& neighbour) const;
    };

    int64_t GetNextVisit(std::string_view playerId, int64_t time) const;
    // Whoever is there first after the time says it, if that isn't too late. Nobody greets twice at one look.
    void LetSomebodySay(Chapter& chapter, int64_t time, int64_t latest, const Texts& texts) const;
    static std::string TakeTurn(const ServerCall& call, const std::string& guildId, const Saying& saying);
    void AnswerApplications(const ServerCall& call, const std::string& playerId) const;
    void InvitePlayer(const ServerCall& call, const std::string& playerId) const;
    // Whether what is told can have happened; if not, the telling begins anew.
    bool CheckClock(const ServerCall& call, const GuildRegister::Guild& guild, int64_t toldUntil) const;
    void TellGuild(const ServerCall& call, const GuildRegister::Guild& guild) const;
    void AnswerInvitations(Chapter& chapter) const;
    void SendApplicants(Chapter& chapter) const;
    void LetJoin(Chapter& chapter, const std::string& playerId, std::string_view role, int64_t time) const;
    void Talk(Chapter& chapter) const;
    void AnnounceWishes(Chapter& chapter) const;
    void Thank(Chapter& chapter) const;
    void WelcomePlayers(Chapter& chapter, const Members& members) const;
    void ReturnGreetings(Chapter& chapter) const;
    void Write(Chapter& chapter) const;
    void LetLeave(const Chapter& chapter) const;

    const GuildRegister& m_guilds;
    const PlayerProfiles& m_profiles;
};

}  // namespace wendlow
