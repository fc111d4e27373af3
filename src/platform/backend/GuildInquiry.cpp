/*
 * Keeps applications and invitations as rows of guildInquiries, where guild, player and kind
 * together make the key, so a player and a guild share at most one open inquiry of a kind. The
 * queries go through one reader of rows. An expired row is still returned and counted here until
 * GuildLife::CatchUp deletes it.
 */
#include "platform/backend/GuildInquiry.h"

#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"

namespace wendlow {

namespace {

constexpr int MOST_INQUIRIES = 30;  // open at a time, of a player or a guild

// Columns are read by position, so SELECT * relies on their order in the table: guild, playerId,
// kind, role, sentAt, expiresAt.
std::vector<GuildInquiry> Read(Database::Query query) {
    std::vector<GuildInquiry> inquiries;
    while (query.Next())
        inquiries.push_back({.kind = static_cast<GuildInquiry::Kind>(query.Int(2)),
                             .guildId = query.Text(0),
                             .playerId = query.Text(1),
                             .role = query.Text(3),
                             .sentAt = query.Int(4),
                             .expiresAt = query.Int(5)});
    return inquiries;
}

}  // namespace

std::vector<GuildInquiry> GuildInquiry::GetOfGuild(const ServerCall& call, std::string_view guildId, Kind kind) {
    return Read(call.database.Select("SELECT * FROM guildInquiries WHERE guild = ? AND kind = ? ORDER BY sentAt",
                                     guildId, static_cast<int>(kind)));
}

std::vector<GuildInquiry> GuildInquiry::GetOfPlayer(const ServerCall& call, std::string_view playerId, Kind kind) {
    return Read(call.database.Select("SELECT * FROM guildInquiries WHERE playerId = ? AND kind = ? ORDER BY sentAt",
                                     playerId, static_cast<int>(kind)));
}

std::optional<GuildInquiry> GuildInquiry::Find(const ServerCall& call, Kind kind, std::string_view guildId,
                                               std::string_view playerId) {
    auto found = Read(call.database.Select("SELECT * FROM guildInquiries WHERE guild = ? AND playerId = ? AND kind = ?",
                                           guildId, playerId, static_cast<int>(kind)));
    return found.empty() ? std::nullopt : std::optional(std::move(found.front()));
}

std::optional<GuildInquiry> GuildInquiry::Send(const ServerCall& call, Kind kind, std::string_view guildId,
                                               std::string_view playerId, std::string_view role) {
    // The limit counts on the sender's side: a guild's invitations (kind 1) or a player's
    // applications. With 30 open, 30 < 30 fails and nothing is inserted. A repeated inquiry is
    // ignored because of the key and keeps its first role and dates.
    call.database.Run(
        "INSERT OR IGNORE INTO guildInquiries SELECT ?1, ?2, ?3, ?4, ?5, ?6 WHERE (SELECT count(*) FROM guildInquiries "
        "WHERE kind = ?3 AND CASE ?3 WHEN 1 THEN guild = ?1 ELSE playerId = ?2 END) < ?7",
        guildId, playerId, static_cast<int>(kind), role, call.now, call.now + LIFETIME, MOST_INQUIRIES);
    // An inquiry that was there before is found even at the limit, so only a new one that was
    // refused gives none.
    return Find(call, kind, guildId, playerId);
}

void GuildInquiry::Remove(const ServerCall& call, Kind kind, std::string_view guildId, std::string_view playerId) {
    call.database.Run("DELETE FROM guildInquiries WHERE guild = ? AND playerId = ? AND kind = ?", guildId, playerId,
                      static_cast<int>(kind));
}

}  // namespace wendlow
