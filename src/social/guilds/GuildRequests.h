#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class GuildConfig;
class PlayFabManager;

// Everything that is asked of the backend about guilds, in the order in which it is sent.
enum class GuildOperation {
    CreateGuild,
    UpdateGuildProfile,
    LeaveCurrentGuild,
    GetCurrentPlayerGuild,
    GetExternalPlayerGuild,
    SendGuildInvite,
    AcceptGuildApplication,
    SendGuildApplication,
    AcceptGuildInvitation,
    GetPlayerMembershipOpportunities,
    CancelGuildInvitation,
    CancelGuildApplication,
    QueryPlayersForGuildInvite,
    QueryPlayersByName,
    QueryGuildsForApplication,
    QueryGuildsByName,
    RemoveGuildMember,
    JoinPublicGuildWithoutApplication,
    SwitchMemberRole,
    SwapMemberRole,
    GetGuildsProfiles,
    GetGuildProfile,
    Count,
};
WENDLOW_DESCRIBE_ENUM(GuildOperation, CreateGuild, UpdateGuildProfile, LeaveCurrentGuild, GetCurrentPlayerGuild,
                      GetExternalPlayerGuild, SendGuildInvite, AcceptGuildApplication, SendGuildApplication,
                      AcceptGuildInvitation, GetPlayerMembershipOpportunities, CancelGuildInvitation,
                      CancelGuildApplication, QueryPlayersForGuildInvite, QueryPlayersByName, QueryGuildsForApplication,
                      QueryGuildsByName, RemoveGuildMember, JoinPublicGuildWithoutApplication, SwitchMemberRole,
                      SwapMemberRole, GetGuildsProfiles, GetGuildProfile)

// The lines in which requests about guilds wait: one of a kind is under way at a time, and after its answer the next
// one waits for as long as the configuration says.
class GuildRequests {
public:
    // Gives the call's routine.
    using Send = std::function<Routine(PlayFabManager&)>;

    void Reset(const GuildConfig* config);
    // There is never a second one with the same key in line.
    void Add(GuildOperation operation, std::string_view key, Send send);
    void Drop(GuildOperation operation) { GetLine(operation).requests.clear(); }
    // While it is held, none of that kind leaves.
    void Hold(GuildOperation operation, bool isHeld) { GetLine(operation).isHeld = isHeld; }
    void SendWaiting();
    void OnAnswer(GuildOperation operation);

    bool HasWaiting() const;
    bool HasAnswered(GuildOperation operation) const { return GetLine(operation).lastAnswer > 0; }
    bool IsQueued(GuildOperation operation) const { return !GetLine(operation).requests.empty(); }
    bool IsUnderWay(GuildOperation operation) const;
    bool CanSend(GuildOperation operation) const;

private:
    static constexpr auto OPERATION_COUNT = static_cast<size_t>(GuildOperation::Count);

    struct Request {
        std::string key;
        Send send;
    };
    // The requests of one kind that wait.
    struct Line {
        std::vector<Request> requests;  // the oldest first
        int64_t lastAnswer = 0;         // server time
        bool isHeld = false;
    };

    Line& GetLine(GuildOperation operation) { return m_lines[static_cast<size_t>(operation)]; }
    const Line& GetLine(GuildOperation operation) const { return m_lines[static_cast<size_t>(operation)]; }

    const GuildConfig* m_config = nullptr;
    Line m_lines[OPERATION_COUNT];
};

}  // namespace wendlow
