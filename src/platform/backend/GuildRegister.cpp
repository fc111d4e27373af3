/*
 * Knows which guilds there are and who is in them, and combines two sources: guilds of neighbours,
 * which come with the content and have no row in guilds, and guilds that players founded, which
 * live in the database. Whoever joins later gets a row in guildMembers in either case. Find,
 * GetPlace and GetMembers hide the difference, and Guild::neighbours tells it where it matters.
 * Join and Leave keep the tables in step, down to dissolving a guild that has lost its last
 * player. Names and chat words are compared in the form that Fold gives them.
 */
#include "platform/backend/GuildRegister.h"

#include <algorithm>
#include <fstream>

#include "engine/base/PlainText.h"
#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

namespace {

using Json = nlohmann::json;

}  // namespace

// The order of columns counts, because rows are inserted by position. The key of guildMembers
// holds a player or neighbour to one guild. CREATE TABLE IF NOT EXISTS leaves an older table as it
// is, so the SELECTs at the end, which return no rows, make the script fail if a column is
// missing. A new column has to be added in both places.
const char* const GuildRegister::SCHEMA = R"(
CREATE TABLE IF NOT EXISTS guilds (
    id TEXT PRIMARY KEY, name TEXT NOT NULL, foldedName TEXT UNIQUE NOT NULL, publicProfile TEXT NOT NULL,
    internalMessage TEXT NOT NULL, foundedAt INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS guildMembers (
    playerId TEXT PRIMARY KEY, guild TEXT NOT NULL, role TEXT NOT NULL, since INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS guildMembersByGuild ON guildMembers (guild);
-- Applications (kind 0) and invitations (kind 1)
CREATE TABLE IF NOT EXISTS guildInquiries (
    guild TEXT, playerId TEXT, kind INTEGER, role TEXT NOT NULL, sentAt INTEGER NOT NULL, expiresAt INTEGER NOT NULL,
    PRIMARY KEY (guild, playerId, kind)) WITHOUT ROWID;
CREATE INDEX IF NOT EXISTS guildInquiriesByPlayer ON guildInquiries (playerId);
-- Until when the life of a guild with players in it has been told, or which guilds have written to a player
CREATE TABLE IF NOT EXISTS guildLives (id TEXT PRIMARY KEY, until INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS guildMessages (
    id INTEGER PRIMARY KEY AUTOINCREMENT, guild TEXT NOT NULL, sender TEXT NOT NULL, text TEXT NOT NULL,
    isPlain INTEGER NOT NULL, sentAt INTEGER NOT NULL);
CREATE INDEX IF NOT EXISTS guildMessagesByGuild ON guildMessages (guild, id);
CREATE TABLE IF NOT EXISTS guildListeners (playerId TEXT PRIMARY KEY, guild TEXT NOT NULL, seenAt INTEGER NOT NULL);
SELECT id, name, foldedName, publicProfile, internalMessage, foundedAt FROM guilds LIMIT 0;
SELECT playerId, guild, role, since FROM guildMembers LIMIT 0;
SELECT guild, playerId, kind, role, sentAt, expiresAt FROM guildInquiries LIMIT 0;
SELECT id, until FROM guildLives LIMIT 0;
SELECT id, guild, sender, text, isPlain, sentAt FROM guildMessages LIMIT 0;
SELECT playerId, guild, seenAt FROM guildListeners LIMIT 0;
)";

// A profile that doesn't name a minimum admits everybody.
bool GuildRegister::Guild::IsFor(const Standing& player) const {
    return player.village >= publicProfile.value("minPlayerLevel", 0) &&
           player.league >= publicProfile.value("minLeaderboardTier", 0);
}

GuildRegister::GuildRegister(const std::filesystem::path& content)
    : m_neighbours(content / "backend/Neighbours.json"), m_neighbourGuilds(content, m_neighbours) {
    // A limit that the file doesn't name keeps its default.
    if (const Json titleData = ReadFile(content / "backend/TitleData.json");
        titleData.is_object() && titleData.contains("guildServerConfig")) {
        const Json& config = titleData["guildServerConfig"];
        m_limits.members = config.value("maxPlayer", m_limits.members);
        m_limits.introLength = config.value("introMessageCap", m_limits.introLength);
        m_limits.internalLength = config.value("internalMessageCap", m_limits.internalLength);
        if (config.contains("nameValidation"))
            m_limits.nameLength = config["nameValidation"].value("maxChar", m_limits.nameLength);
    }
    // The words are folded once here, because the text they are compared with is folded too. The
    // languages are put into one list, so a word counts whatever language the player uses.
    const Json filter = ReadConfig(content / "config/BadWordsDetectorConfig.json");
    if (filter.is_object() && filter.contains("languageToWords"))
        for (const Json& words : filter["languageToWords"])
            for (const Json& word : words)
                m_badWords.push_back(Fold(word.get<std::string>()));
    if (filter.is_object())
        m_harmlessWords = filter.value("harmlessWords", m_harmlessWords);
    if (const Json words = ReadFile(content / "backend/Guilds.json"); words.is_object())
        for (const Json& language : words)
            for (const Json& greeting : language.at("greetings"))
                m_greetings.push_back(Fold(greeting.get<std::string>()));
}

// Gives an empty id if the account has no row.
std::string GuildRegister::GetCaller(const ServerCall& call) {
    auto query = call.database.Select("SELECT playerId FROM accounts WHERE id = ?", call.account);
    return query.Next() ? query.Text(0) : "";
}

bool GuildRegister::Exists(const ServerCall& call, std::string_view playerId) {
    return Neighbours::Find(playerId) ||
           call.database.Select("SELECT 1 FROM accounts WHERE playerId = ?", playerId).Next();
}

// Puts a guild of neighbours into the same form as a founded one. Its founding time is 0, so
// players who join it count as newcomers. The last field points at the guild passed in, which has
// to outlive the result.
GuildRegister::Guild GuildRegister::Describe(const NeighbourGuilds::Guild& guild) {
    Json cosmetics = Json::object();
    for (const auto& [name, tier] : guild.cosmetics)
        cosmetics[name] = {{"activeTier", tier}, {"maxOwnedTier", tier}};
    return {guild.id,
            guild.name,
            {{"introMessage", guild.introMessage},
             {"minPlayerLevel", guild.minPlayerLevel},
             {"minLeaderboardTier", 0},
             {"language", guild.language},
             {"country", guild.country},
             {"activeCosmetics", std::move(cosmetics)},
             {"isPublic", guild.isPublic}},
            guild.internalMessage,
            0,
            &guild};
}

std::optional<GuildRegister::Guild> GuildRegister::Find(const ServerCall& call, std::string_view guildId) const {
    // Guilds of neighbours come first and need no query. The result for a founded guild leaves the
    // pointer to neighbours unset, which is how the other methods tell the two apart.
    if (const NeighbourGuilds::Guild* guild = m_neighbourGuilds.Find(guildId))
        return Describe(*guild);
    auto query = call.database.Select(
        "SELECT id, name, publicProfile, internalMessage, foundedAt FROM guilds WHERE id = ?", guildId);
    if (!query.Next())
        return std::nullopt;
    return Guild{query.Text(0), query.Text(1), Json::parse(query.Text(2)), query.Text(3), query.Int(4)};
}

std::vector<GuildRegister::Guild> GuildRegister::GetFounded(const ServerCall& call) const {
    std::vector<Guild> guilds;
    auto query = call.database.Select(
        "SELECT id, name, publicProfile, internalMessage, foundedAt FROM guilds ORDER BY id LIMIT 1000");
    while (query.Next())
        guilds.push_back({query.Text(0), query.Text(1), Json::parse(query.Text(2)), query.Text(3), query.Int(4)});
    return guilds;
}

// A row goes before the content, so a neighbour who has joined a guild is found there. Without a
// row, neighbours belong to the guild that the content gives them, where the first in the list is
// the admin. Everybody else gets an empty place.
GuildRegister::Place GuildRegister::GetPlace(const ServerCall& call, std::string_view playerId) const {
    auto query = call.database.Select("SELECT guild, role FROM guildMembers WHERE playerId = ?", playerId);
    if (query.Next())
        return {query.Text(0), query.Text(1)};
    const std::optional<int> neighbour = Neighbours::Find(playerId);
    const NeighbourGuilds::Guild* guild = neighbour ? m_neighbourGuilds.GetGuildOf(*neighbour) : nullptr;
    if (!guild)
        return {};
    return {guild->id, std::string(guild->members.front() == *neighbour ? ADMINS : MEMBERS)};
}

std::vector<GuildRegister::Member> GuildRegister::GetMembers(const ServerCall& call, const Guild& guild) const {
    std::vector<Member> members;
    // Founding members have no row. They stand first, with a since of 0, and the list is empty
    // only for the first of them, who becomes the admin.
    if (guild.neighbours)
        for (const int number : guild.neighbours->members)
            members.push_back(
                {Neighbours::GetPlayerId(number), std::string(members.empty() ? ADMINS : MEMBERS), 0, true});
    // Leave relies on this order to find the player who has been there longest; rowid decides
    // between those who joined in the same second.
    auto query = call.database.Select(
        "SELECT playerId, role, since FROM guildMembers WHERE guild = ? ORDER BY since, rowid", guild.id);
    while (query.Next())
        members.push_back({query.Text(0), query.Text(1), query.Int(2), Neighbours::Find(query.Text(0)).has_value()});
    return members;
}

int GuildRegister::CountMembers(const ServerCall& call, const Guild& guild) const {
    auto query = call.database.Select("SELECT count(*) FROM guildMembers WHERE guild = ?", guild.id);
    query.Next();
    // Founding neighbours have no row, so nobody is counted twice.
    return static_cast<int>(query.Int(0) + (guild.neighbours ? std::ssize(guild.neighbours->members) : 0));
}

bool GuildRegister::IsLedByPlayer(const ServerCall& call, const Guild& guild) const {
    return std::ranges::any_of(GetMembers(call, guild),
                               [](const Member& member) { return member.IsAdmin() && !member.isNeighbour; });
}

bool GuildRegister::Found(const ServerCall& call, const Guild& guild, std::string_view founder) const {
    // The table can't know the names of neighbours' guilds, so they are compared here. Among
    // founded guilds the unique foldedName does it: with "Rose" taken, "ROSE" inserts no row and
    // the count of 0 gives false.
    const std::string folded = Fold(guild.name);
    if (std::ranges::any_of(m_neighbourGuilds.GetGuilds(),
                            [&](const auto& other) { return Fold(other.name) == folded; }))
        return false;
    if (call.database.Run("INSERT OR IGNORE INTO guilds VALUES (?, ?, ?, ?, ?, ?)", guild.id, guild.name, folded,
                          Write(guild.publicProfile), guild.internalMessage, guild.foundedAt) == 0)
        return false;
    // The founder's since equals foundedAt exactly, and GuildLife::WelcomePlayers recognises the
    // founder by that.
    Join(call, guild.id, founder, ADMINS, guild.foundedAt);
    return true;
}

// The name isn't written, so a changed one in the guild passed in has no effect.
void GuildRegister::Update(const ServerCall& call, const Guild& guild) const {
    call.database.Run("UPDATE guilds SET publicProfile = ?, internalMessage = ? WHERE id = ?",
                      Write(guild.publicProfile), guild.internalMessage, guild.id);
}

// The time may lie in the past, as GuildLife passes the moment of a visit. A plain INSERT fails if
// the player still has a row, so the old guild must be left first. All inquiries of the player go,
// to and from other guilds too, since they are settled by joining.
void GuildRegister::Join(const ServerCall& call, std::string_view guildId, std::string_view playerId,
                         std::string_view role, int64_t now) const {
    call.database.Run("INSERT INTO guildMembers VALUES (?, ?, ?, ?)", playerId, guildId, role, now);
    call.database.Run("DELETE FROM guildInquiries WHERE playerId = ?", playerId);
}

// Works on rows, so founding neighbours keep the role that the content gives them.
void GuildRegister::SetRole(const ServerCall& call, std::string_view playerId, std::string_view role) {
    call.database.Run("UPDATE guildMembers SET role = ? WHERE playerId = ?", role, playerId);
}

// Gives true only if a founded guild was dissolved. The row goes first, so that the members read
// afterwards are those who remain.
bool GuildRegister::Leave(const ServerCall& call, const Guild& guild, std::string_view playerId) const {
    call.database.Run("DELETE FROM guildMembers WHERE playerId = ?", playerId);
    call.database.Run("DELETE FROM guildListeners WHERE playerId = ?", playerId);
    const std::vector<Member> members = GetMembers(call, guild);
    // Finds the player with the longest membership. If no admin is left, that player takes over,
    // before any neighbour who may have joined earlier.
    const auto player = std::ranges::find(members, false, &Member::isNeighbour);
    if (player != members.end()) {
        if (std::ranges::none_of(members, &Member::IsAdmin))
            SetRole(call, player->playerId, ADMINS);
        return false;
    }
    // Without players, a founded guild goes on if a neighbour is its admin. Otherwise it is
    // dissolved.
    const bool isHandedOver = !guild.neighbours && std::ranges::any_of(members, &Member::IsAdmin);
    if (isHandedOver)
        return false;
    // A guild of neighbours comes here as well when its last player leaves. It loses those who
    // joined, its chat and its record in guildLives, so the next player starts a new story. Its
    // founding members aren't in the tables and remain, and as it has no row in guilds the result
    // is false.
    call.database.Run("DELETE FROM guildMembers WHERE guild = ?", guild.id);
    call.database.Run("DELETE FROM guildInquiries WHERE guild = ?", guild.id);
    call.database.Run("DELETE FROM guildMessages WHERE guild = ?", guild.id);
    call.database.Run("DELETE FROM guildLives WHERE id = ?", guild.id);
    return call.database.Run("DELETE FROM guilds WHERE id = ?", guild.id) > 0;
}

// Lowers A to Z and the accented capitals that UTF-8 writes as C3 80 to C3 9E, where the small
// letter is 0x20 further on: Ä, C3 84, becomes ä, C3 A4. C3 97 is the multiplication sign and
// stays. The length in bytes doesn't change. Folded names are stored, so a change here would no
// longer match them.
std::string GuildRegister::Fold(std::string_view text) {
    std::string folded(text);
    for (size_t i = 0; i < folded.size(); ++i) {
        const auto byte = static_cast<unsigned char>(folded[i]);
        const bool isAccented = i > 0 && folded[i - 1] == '\xC3' && byte >= 0x80 && byte <= 0x9E && byte != 0x97;
        if ((byte >= 'A' && byte <= 'Z') || isAccented)
            folded[i] = static_cast<char>(byte + 0x20);
    }
    return folded;
}

std::string GuildRegister::Clean(std::string_view text, int length) {
    // A negative length would turn into a huge one in the cast, so it counts as 0.
    return PlainText::Tidy(text, static_cast<size_t>(std::max(length, 0)));
}

bool GuildRegister::IsProfane(std::string_view text) const {
    // The space in front lets a listed word that begins with a space match at the very start of
    // the text too.
    std::string folded = " " + Fold(text);
    // Harmless words go before the separators do, and leave a space, so that what stood on either
    // side of them doesn't grow together into a new word.
    for (const std::string& word : m_harmlessWords)
        PlainText::ReplaceAll(folded, word, " ");
    // Takes out the marks that can split a word, so that "a.b-c" is searched as "abc".
    std::erase_if(folded, [](char c) { return c == '.' || c == '_' || c == '-'; });
    return std::ranges::any_of(m_badWords,
                               [&](const std::string& word) { return folded.find(word) != std::string::npos; });
}

bool GuildRegister::IsGreeting(std::string_view text) const {
    const std::string folded = Fold(text);
    return std::ranges::any_of(m_greetings, [&](const std::string& greeting) {
        // The greeting has to end where a word ends: "hi" fits "Hi!" and "hi there", but not
        // "hill". The size is compared first, so that no character past the end is looked at.
        return folded.starts_with(greeting) &&
               (folded.size() == greeting.size() || !std::isalnum(static_cast<unsigned char>(folded[greeting.size()])));
    });
}

}  // namespace wendlow
