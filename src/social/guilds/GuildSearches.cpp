// What GuildManager asks about other guilds and players.

#include "social/guilds/GuildManager.h"

namespace wendlow {

// Other guilds

void GuildManager::QueueGetExternalPlayerGuildRequest(std::string_view playerId) {
    // The closure keeps its own copy of the id, because `playerId` is only a view and the text
    // behind it need not last until the queued request runs. The id is also handed to `Enqueue`
    // itself, next to the kind of operation.
    Enqueue(GuildOperation::GetExternalPlayerGuild, playerId, &GuildManager::OnGetExternalPlayerGuildRequestSuccess,
            [id = std::string(playerId)](PlayFabManager& backend, const auto& onEnd) {
                // `onEnd` is passed on untouched, so the outcome goes back through whatever
                // `Enqueue` supplied. On success that leads to the handler named in the same call.
                return backend.GetExternalPlayerGuild(id, onEnd);
            });
}

void GuildManager::OnGetExternalPlayerGuildRequestSuccess(const GetExternalPlayerGuildServerResponse& response) {
    const GetGuildServerResponse& guild = response.getGuildServerResponse;
    // The event is raised even if the reply holds no guild: listeners then get the player's id
    // with a null model, and must test for it. The id goes along so that a listener can tell whose
    // answer this is.
    onGetExternalPlayerGuildServerModelEvent.Raise(
        response.playerId, guild.HasDataAvailable() ? std::make_shared<PublicGuildProfileModel>(&guild) : nullptr);
}

void GuildManager::QueueGetGuildsProfilesRequest(std::vector<GuildModel> guildModels) {
    // An empty list queues nothing, so no event follows from such a call. A caller that shows a
    // waiting state has to check for emptiness itself.
    if (!guildModels.empty())
        Enqueue(GuildOperation::GetGuildsProfiles, {}, &GuildManager::OnGetGuildsProfilesRequestSuccess,
                [guilds = std::move(guildModels)](PlayFabManager& backend, const auto& onEnd) {
                    return backend.GetGuildsProfiles(guilds, onEnd);
                });
}

void GuildManager::OnGetGuildsProfilesRequestSuccess(const QueryGuildsProfilesResponse& response) {
    onGetGuildsProfilesModelsSuccessEvent.Raise(response.guildProfiles);
}

void GuildManager::QueueGetGuildProfileRequest(const GuildModel& guildModel) {
    // A guild without an id is passed over silently, and no event will follow.
    if (!guildModel.guildId.empty())
        Enqueue(GuildOperation::GetGuildProfile, guildModel.guildId, &GuildManager::OnGetGuildProfileRequestSuccess,
                [guildModel](PlayFabManager& backend, const auto& onEnd) {
                    // The model is captured by value, since the parameter is a reference to
                    // something of the caller's that may have changed or gone by then.
                    return backend.GetGuildFullPublicProfile(guildModel, onEnd);
                });
}

void GuildManager::OnGetGuildProfileRequestSuccess(const GetGuildServerResponse& response) {
    // A reply without data still raises the event, with null in place of the profile.
    onGetGuildProfileModelSuccessEvent.Raise(
        response.HasDataAvailable() ? std::make_shared<PublicGuildProfileModel>(&response) : nullptr);
}

// Searches

void GuildManager::QueueQueryPlayersForGuildInviteRequest(std::string_view lastEvaluatedPlayerName,
                                                          std::string_view lastEvaluatedPlayerId) {
    // The limit and the login flag are worked out when the request is queued, not when it runs, so
    // a later change of the configuration does not touch requests already made. Without a
    // configuration the flag is false.
    Enqueue(GuildOperation::QueryPlayersForGuildInvite, {}, &GuildManager::OnQueryPlayersForGuildInviteSuccess,
            [lastName = std::string(lastEvaluatedPlayerName), lastId = std::string(lastEvaluatedPlayerId),
             limit = GetMaxQueryPlayers(),
             halvLogInOnly = config && config->onlyHalvLoginUsers](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryPlayersForGuildInvite(lastName, lastId, limit, halvLogInOnly, onEnd);
            });
}

void GuildManager::OnQueryPlayersForGuildInviteSuccess(const QueryPlayersForGuildInviteResponse& response) {
    // The last evaluated name and id are sent out beside the players. They are the same pair that
    // the request takes, so a listener can hand them back to carry on from there.
    onQueryPlayersForGuildInviteEvent.Raise(response.playerProfiles, response.lastEvaluatedPlayerName,
                                            response.lastEvaluatedPlayerId);
}

void GuildManager::QueueQueryPlayersByNameRequest(std::string_view name, std::string_view lastEvaluatedPlayerName,
                                                  std::string_view lastEvaluatedPlayerId) {
    // Unlike the query for invitations, this one gives `Enqueue` the text searched for as well,
    // and captures an owned copy of it for the call.
    Enqueue(GuildOperation::QueryPlayersByName, name, &GuildManager::OnQueryPlayersByNameSuccess,
            [search = std::string(name), lastName = std::string(lastEvaluatedPlayerName),
             lastId = std::string(lastEvaluatedPlayerId),
             limit = GetMaxQueryPlayers()](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryPlayersByName(search, lastName, lastId, limit, onEnd);
            });
}

void GuildManager::OnQueryPlayersByNameSuccess(const QueryPlayersForGuildInviteResponse& response) {
    // The response type is shared with the query for invitations, but here its `name` is passed on
    // too. A listener can compare it with what is being searched for now and drop an answer to an
    // older text.
    onQueryPlayersByNameEvent.Raise(response.name, response.playerProfiles, response.lastEvaluatedPlayerName,
                                    response.lastEvaluatedPlayerId);
}

void GuildManager::QueueQueryGuildsForApplicationRequest(const GuildModel& lastEvaluatedGuild) {
    // Guilds are continued from a whole `GuildModel`, where players need a name and an id. It is
    // copied into the closure for the same reason as the strings above.
    Enqueue(GuildOperation::QueryGuildsForApplication, {}, &GuildManager::OnQueryGuildsForApplicationSuccess,
            [lastEvaluatedGuild, limit = GetMaxQueryGuilds()](PlayFabManager& backend, const auto& onEnd) {
                return backend.QueryGuildsForApplication(lastEvaluatedGuild, limit, onEnd);
            });
}

void GuildManager::OnQueryGuildsForApplicationSuccess(const QueryGuildsForApplicationResponse& response) {
    onQueryGuildsForApplicationEvent.Raise(response.guildProfiles, response.lastEvaluatedGuild);
}

void GuildManager::QueueQueryGuildsByNameRequest(std::string_view name, const GuildModel& lastEvaluatedGuild) {
    Enqueue(GuildOperation::QueryGuildsByName, name, &GuildManager::OnQueryGuildsByNameSuccess,
            [search = std::string(name), lastEvaluatedGuild, limit = GetMaxQueryGuilds()](PlayFabManager& backend,
                                                                                          const auto& onEnd) {
                return backend.QueryGuildsByName(search, lastEvaluatedGuild, limit, onEnd);
            });
}

void GuildManager::OnQueryGuildsByNameSuccess(const QueryGuildsForApplicationResponse& response) {
    // As with players, the searched name comes first, so that results can be matched to their
    // search, and the last guild allows the next request to go on from it.
    onQueryGuildsByNameEvent.Raise(response.name, response.guildProfiles, response.lastEvaluatedGuild);
}

}  // namespace wendlow
