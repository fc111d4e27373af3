#include "social/guilds/GuildRequests.h"

#include <algorithm>
#include <utility>

#include "backend/PlayFabManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "social/guilds/GuildConfig.h"

namespace wendlow {

WENDLOW_REGISTER(GuildOperation)

namespace {

struct Kind {
    GuildOperation operation;
    int GuildConfig::*waitPeriod;
    std::string_view functionName;  // of the backend
};

constexpr Kind KINDS[]{
    {GuildOperation::CreateGuild, &GuildConfig::getCreateGuildWaitPeriod, "createGuild"},
    {GuildOperation::UpdateGuildProfile, &GuildConfig::getUpdateGuildProfileWaitPeriod, "updateGuildProfile"},
    {GuildOperation::LeaveCurrentGuild, &GuildConfig::getLeaveCurrentGuildWaitPeriod, "leaveGuild"},
    {GuildOperation::GetCurrentPlayerGuild, &GuildConfig::getGetCurrentPlayerGuildWaitPeriod, "getCurrentPlayerGuild"},
    {GuildOperation::GetExternalPlayerGuild, &GuildConfig::getGetExternalPlayerGuildWaitPeriod, "getPlayerPublicGuild"},
    {GuildOperation::SendGuildInvite, &GuildConfig::sendGuildInviteWaitPeriod, "sendGuildInvite"},
    {GuildOperation::AcceptGuildApplication, &GuildConfig::acceptGuildApplicationWaitPeriod, "acceptGuildApplication"},
    {GuildOperation::SendGuildApplication, &GuildConfig::sendGuildApplicationWaitPeriod, "sendGuildApplication"},
    {GuildOperation::AcceptGuildInvitation, &GuildConfig::acceptGuildInvitationWaitPeriod, "acceptGuildInvite"},
    {GuildOperation::GetPlayerMembershipOpportunities, &GuildConfig::getPlayerMembershipOpportunitiesWaitPeriod,
     "getPlayerJoinGuildInquiries"},
    {GuildOperation::CancelGuildInvitation, &GuildConfig::getCancelGuildInvitationWaitPeriod, "cancelGuildInvite"},
    {GuildOperation::CancelGuildApplication, &GuildConfig::getCancelGuildApplicationWaitPeriod,
     "cancelGuildApplication"},
    {GuildOperation::QueryPlayersForGuildInvite, &GuildConfig::getQueryPlayersForGuildInviteWaitPeriod,
     "searchPlayersForGuild"},
    {GuildOperation::QueryPlayersByName, &GuildConfig::getQueryPlayersByNameWaitPeriod, "searchPlayersByName"},
    {GuildOperation::QueryGuildsForApplication, &GuildConfig::getQueryGuildsForApplicationWaitPeriod,
     "searchGuildsToJoin"},
    {GuildOperation::QueryGuildsByName, &GuildConfig::getQueryGuildsByNameWaitPeriod, "searchGuildByName"},
    {GuildOperation::RemoveGuildMember, &GuildConfig::getRemoveGuildMemberWaitPeriod, "removeFromGuild"},
    {GuildOperation::JoinPublicGuildWithoutApplication, &GuildConfig::getJoinPublicGuildWithoutApplicationWaitPeriod,
     "joinGuildWithoutApplication"},
    {GuildOperation::SwitchMemberRole, &GuildConfig::getSwitchMemberRoleRequestWaitPeriod, "changeMemberRole"},
    {GuildOperation::SwapMemberRole, &GuildConfig::getSwapGuildMemberRoleWaitPeriod, "swapGuildMemberRoles"},
    {GuildOperation::GetGuildsProfiles, &GuildConfig::getGuildsProfilesRequestWaitPeriod, "getGuildsProfiles"},
    {GuildOperation::GetGuildProfile, &GuildConfig::getGuildProfileRequestWaitPeriod, "getGuildPublicProfile"},
};
static_assert(std::size(KINDS) == static_cast<size_t>(GuildOperation::Count) &&
              std::ranges::is_sorted(KINDS, std::ranges::less_equal(), &Kind::operation));

const Kind& GetKind(GuildOperation operation) {
    return KINDS[static_cast<size_t>(operation)];
}

}  // namespace

void GuildRequests::Reset(const GuildConfig* config) {
    m_config = config;
    for (Line& line : m_lines) {
        line.requests.clear();
        line.lastAnswer = 0;
    }
}

void GuildRequests::Add(GuildOperation operation, std::string_view key, Send send) {
    std::vector<Request>& requests = GetLine(operation).requests;
    if (std::ranges::count(requests, key, &Request::key) == 0)
        requests.push_back({std::string(key), std::move(send)});
}

void GuildRequests::SendWaiting() {
    PlayFabManager& backend = PlayFabManager::instance();
    for (const Kind& kind : KINDS) {
        std::vector<Request>& requests = GetLine(kind.operation).requests;
        if (requests.empty() || !CanSend(kind.operation))
            continue;
        const Request request = std::move(requests.front());
        requests.erase(requests.begin());
        backend.StartRoutine(request.send(backend));
    }
}

void GuildRequests::OnAnswer(GuildOperation operation) {
    GetLine(operation).lastAnswer = Now();
}

bool GuildRequests::HasWaiting() const {
    return std::ranges::any_of(m_lines, [](const Line& line) { return !line.requests.empty(); });
}

bool GuildRequests::IsUnderWay(GuildOperation operation) const {
    return IsQueued(operation) || PlayFabManager::instance().IsFunctionPending(GetKind(operation).functionName);
}

bool GuildRequests::CanSend(GuildOperation operation) const {
    const Kind& kind = GetKind(operation);
    const Line& line = GetLine(operation);
    const int64_t elapsed = Now() - line.lastAnswer;
    const bool isClockSetBack = elapsed < 0;
    const bool hasWaited = isClockSetBack || elapsed >= (m_config ? m_config->*kind.waitPeriod : 0);
    return hasWaited && !line.isHeld && !PlayFabManager::instance().IsFunctionPending(kind.functionName);
}

}  // namespace wendlow
