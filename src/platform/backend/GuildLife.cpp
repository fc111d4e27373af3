/*
 * Works out after the fact what neighbours have done in a player's guild, up to the moment of the
 * player's call. CatchUp first settles the caller's own applications and letters. TellGuild then
 * opens a Chapter, the span since the last telling, lets several steps collect sayings in it, and
 * has Write store them by time. Chances are drawn from a hash of their cause and not from a
 * running generator, so a step may meet the same cause in several chapters and decide the same.
 * The table guildLives remembers how far a guild has been told.
 */
#include "platform/backend/GuildLife.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>
#include <numeric>
#include <tuple>

#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/GuildChat.h"
#include "platform/backend/GuildInquiry.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

namespace {

constexpr int64_t MINUTE = 60, HOUR = 3600;
constexpr int64_t LONGEST_CHAPTER = 7 * DAY;  // what is older is forgotten anyway
constexpr int64_t SHORTEST_CHAPTER = 10;      // an open chat asks every second, and each telling is written down
constexpr int64_t HISTORY = 2 * DAY;          // that a player finds on joining
constexpr int64_t APPLICANTS_EVERY = 20 * MINUTE;
constexpr int MOST_APPLICATIONS = 10;
constexpr int64_t SHORTEST_STAY = 7 * DAY, LONGEST_STAY = 90 * DAY;
constexpr int64_t QUIET = 6 * HOUR;       // after which a greeting is one
constexpr int64_t LONGEST_ABSENCE = DAY;  // of a neighbour
constexpr int64_t VISIT = Neighbours::VISIT_LENGTH;

// The number becomes part of the text, so the same player or guild gets a draw of its own for each
// time, day or slot.
uint64_t Hash(std::string_view text, int64_t number = 0) {
    return Neighbours::HashText(std::string(text) + std::to_string(number));
}

// Always the same for the same cause.
double Chance(uint64_t cause, int number = 0) {
    return Neighbours::Chance(number, cause);
}

int64_t Delay(uint64_t cause, int64_t shortest, int64_t longest) {
    return shortest + static_cast<int64_t>(Chance(cause, 1) * static_cast<double>(longest - shortest));
}

// The id is a guild's or a player's. For a guild the value is a time in seconds, for a player it
// is a day number, as InvitePlayer stores it.
int64_t GetToldUntil(const ServerCall& call, std::string_view id, int64_t otherwise) {
    auto query = call.database.Select("SELECT until FROM guildLives WHERE id = ?", id);
    return query.Next() ? query.Int(0) : otherwise;
}

// Of a player, in a guild of neighbours.
int64_t GetFirstArrival(const ServerCall& call, std::string_view guildId) {
    auto query = call.database.Select("SELECT min(since) FROM guildMembers WHERE guild = ?", guildId);
    query.Next();
    return query.Int(0);
}

}  // namespace

// The start is left out and the end included, so that chapters join without a gap or an overlap.
// If one ends at 200, the moment 200 belongs to it and 201 to the next.
bool GuildLife::Chapter::Covers(int64_t time) const {
    return from < time && time <= call.now;
}

// The founding members of a guild of neighbours have a since of 0 and stay for good. Those who
// joined later stay 7 to 90 days, drawn from their id and the time they joined, so the answer is
// the same in each chapter without being stored.
int64_t GuildLife::Chapter::GetDeparture(const GuildRegister::Member& neighbour) const {
    return guild.neighbours && neighbour.since > 0
               ? neighbour.since +
                     Delay(Hash(neighbour.playerId + "leaves", neighbour.since), SHORTEST_STAY, LONGEST_STAY)
               : std::numeric_limits<int64_t>::max();
}

bool GuildLife::Chapter::IsPresent(const GuildRegister::Member& neighbour, int64_t time) const {
    return neighbour.since <= time && time < GetDeparture(neighbour);
}

GuildLife::Members GuildLife::Chapter::GetPresent(int64_t time) const {
    Members present;
    std::ranges::copy_if(neighbours, std::back_inserter(present),
                         [&](const GuildRegister::Member& neighbour) { return IsPresent(neighbour, time); });
    return present;
}

// The id must be a neighbour's, as the result of Find is used unchecked. Callers with mixed lists
// have to filter out players first.
int64_t GuildLife::GetNextVisit(std::string_view playerId, int64_t time) const {
    return m_guilds.GetNeighbours().GetNextVisit(*Neighbours::Find(playerId), time);
}

// Looks for the earliest visit after the time among the neighbours present at that time. The same
// occasion may be passed in again in later chapters; only the chapter that covers the visit gets
// the saying.
void GuildLife::LetSomebodySay(Chapter& chapter, int64_t time, int64_t latest, const Texts& texts) const {
    // A saying can't be later than latest, so here it would belong to a chapter already told.
    if (latest <= chapter.from)
        return;
    // Starting one past the latest moment makes the comparison below refuse visits that are too
    // late. With latest 1500 and visits at 1700, 1200 and 1200, the second neighbour is chosen,
    // since a tie doesn't replace the first found.
    Saying saying{latest + 1, {}, &texts, {}};
    for (const GuildRegister::Member& neighbour : chapter.GetPresent(time))
        if (const int64_t visit = GetNextVisit(neighbour.playerId, time); visit < saying.time) {
            saying.time = visit;
            saying.playerId = neighbour.playerId;
        }
    // One visit can be the first after several occasions, for example when two players joined
    // shortly after each other. Then one saying answers them all.
    const bool hasSpoken = std::ranges::any_of(chapter.sayings, [&](const Saying& said) {
        return said.time == saying.time && said.playerId == saying.playerId;
    });
    if (!saying.playerId.empty() && !hasSpoken && chapter.Covers(saying.time))
        chapter.sayings.push_back(std::move(saying));
}

// By chance, but nobody repeats what the guild has heard of late.
std::string GuildLife::TakeTurn(const ServerCall& call, const std::string& guildId, const Saying& saying) {
    // The key is followed by a number from 1 to count, such as Chat_Neighbour_Talk7. The query
    // reads at most two digits back, so count must stay below 100.
    const std::string key = fmt::format("Chat_Neighbour_{}", saying.texts->name);
    std::vector<int> left(static_cast<size_t>(saying.texts->count));
    std::iota(left.begin(), left.end(), 1);
    // Finds the numbers used last in this guild, up to half of the texts. Of 5 greetings 2 are
    // barred and at least 3 are left, so the list can't run empty. Plain messages don't count,
    // even if a player types such a key.
    auto query = call.database.Select(
        "SELECT CAST(substr(text, instr(text, ?2) + length(?2), 2) AS INTEGER) AS number FROM guildMessages "
        "WHERE guild = ?1 AND NOT isPlain AND instr(text, ?2) > 0 GROUP BY number ORDER BY max(id) DESC LIMIT ?3",
        guildId, key, saying.texts->count / 2);
    while (query.Next())
        std::erase(left, static_cast<int>(query.Int(0)));
    // The visit's time is part of the hash, so the same neighbour draws anew on another occasion.
    const double chance = Chance(Hash(saying.playerId + key, saying.time));
    return fmt::format("{}{}", key, left[static_cast<size_t>(chance * static_cast<double>(left.size()))]);
}

// Stale inquiries go first, so that the steps below don't answer them. One dated too far ahead of
// now was sent under another clock and goes as well.
void GuildLife::CatchUp(const ServerCall& call) const {
    const std::string playerId = GuildRegister::GetCaller(call);
    call.database.Run("DELETE FROM guildInquiries WHERE expiresAt <= ?1 OR sentAt > ?1 + ?2", call.now,
                      GuildRegister::WRONG_CLOCK);
    if (m_guilds.GetPlace(call, playerId).guildId.empty()) {
        AnswerApplications(call, playerId);
        InvitePlayer(call, playerId);
    }
    // The place is asked for again because AnswerApplications may just have found the caller a
    // guild, which is then told in the same call.
    if (const auto guild = m_guilds.Find(call, m_guilds.GetPlace(call, playerId).guildId))
        TellGuild(call, *guild);
}

// Whoever looks in next accepts everybody who fits. A full guild's answer waits until there is room.
void GuildLife::AnswerApplications(const ServerCall& call, const std::string& playerId) const {
    // The oldest application comes first, so it wins if several guilds would accept by now.
    for (const GuildInquiry& inquiry : GuildInquiry::GetOfPlayer(call, playerId, GuildInquiry::Kind::Application)) {
        const auto guild = m_guilds.Find(call, inquiry.guildId);
        if (!guild || m_guilds.IsLedByPlayer(call, *guild) || !m_guilds.HasRoom(call, *guild) ||
            !guild->IsFor(m_profiles.GetStanding(call, playerId)))
            continue;
        // Stays at the maximum if no neighbour is in the guild, and then the application remains
        // open.
        int64_t answeredAt = std::numeric_limits<int64_t>::max();
        for (const GuildRegister::Member& member : m_guilds.GetMembers(call, *guild))
            if (member.isNeighbour)
                answeredAt = std::min(answeredAt, GetNextVisit(member.playerId, inquiry.sentAt + 3 * MINUTE));
        // The player joins at the time of the answer, which may lie well before now. Join removes
        // the player's other inquiries and a player can be in one guild only, so the loop has to
        // end here.
        if (answeredAt <= call.now)
            return m_guilds.Join(call, inquiry.guildId, playerId, GuildRegister::MEMBERS, answeredAt);
    }
}

// A player without a guild gets a letter from one every other day, if possible from one that speaks the player's
// language. Some calls don't name it.
void GuildLife::InvitePlayer(const ServerCall& call, const std::string& playerId) const {
    const int64_t today = call.now / DAY;
    const auto& guilds = m_guilds.GetNeighbourGuilds().GetGuilds();
    // Parsing without exceptions lets malformed parameters through as a discarded value.
    const std::string language = ReadText(nlohmann::json::parse(call.parameters, nullptr, false), "language");
    if (guilds.empty() || language.empty() || GetToldUntil(call, playerId, 0) == today ||
        PlayerProfiles::DeclinesInvites(call, playerId))
        return;
    // The day is marked before the draw, so it is used up whether or not a letter comes of it. A
    // call without a language returned above and leaves the day open for a later one.
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", playerId, today);
    if (Chance(Hash(playerId, today)) < 0.5)
        return;
    const int level = m_profiles.GetStanding(call, playerId).village;
    // Sorts by language first, as false comes before true, and then by a hash that gives each
    // player another order of guilds each day. The first guild with room writes.
    std::vector<std::tuple<bool, uint64_t, const NeighbourGuilds::Guild*>> senders;
    for (const NeighbourGuilds::Guild& guild : guilds)
        if (guild.minPlayerLevel <= level)
            senders.emplace_back(guild.language != language, Hash(playerId + guild.id, today), &guild);
    std::ranges::sort(senders);
    for (const auto& [isForeign, place, guild] : senders)
        if (m_guilds.HasRoom(call, GuildRegister::Describe(*guild))) {
            GuildInquiry::Send(call, GuildInquiry::Kind::Invitation, guild->id, playerId, GuildRegister::MEMBERS);
            return;
        }
}

// A guild told until a time well ahead of now means that the clock has been set back. Without the
// reset, nothing would be told until the clock caught up again. Messages from the future are
// dropped and the telling goes on from now.
bool GuildLife::CheckClock(const ServerCall& call, const GuildRegister::Guild& guild, int64_t toldUntil) const {
    if (toldUntil <= call.now + GuildRegister::WRONG_CLOCK)
        return true;
    call.database.Run("DELETE FROM guildMessages WHERE guild = ? AND sentAt > ?", guild.id, call.now);
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", guild.id, call.now);
    return false;
}

void GuildLife::TellGuild(const ServerCall& call, const GuildRegister::Guild& guild) const {
    // A guild of neighbours has no founding time, so its story starts two days before the first
    // member who joined it. That member finds a chat already going on.
    const int64_t begin = guild.neighbours ? GetFirstArrival(call, guild.id) - HISTORY : guild.foundedAt;
    const int64_t toldUntil = GetToldUntil(call, guild.id, begin);
    if (!CheckClock(call, guild, toldUntil) || toldUntil + SHORTEST_CHAPTER > call.now)
        return;
    // After a long pause only the last seven days are told; what lies before them is skipped.
    Chapter chapter{call, guild, std::max(toldUntil, call.now - LONGEST_CHAPTER), {}, {}};
    // These two steps may add members, so they must run before the members are read. The steps
    // after that need chapter.neighbours.
    AnswerInvitations(chapter);
    SendApplicants(chapter);
    const Members members = m_guilds.GetMembers(call, guild);
    std::ranges::copy_if(members, std::back_inserter(chapter.neighbours), &GuildRegister::Member::isNeighbour);
    WelcomePlayers(chapter, members);
    ReturnGreetings(chapter);
    Talk(chapter);
    AnnounceWishes(chapter);
    Thank(chapter);
    Write(chapter);
    // Comes after Write, since those who leave may still have spoken before their departure.
    LetLeave(chapter);
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", guild.id, call.now);
}

// Of those that players sent to neighbours. Players answer theirs themselves.
void GuildLife::AnswerInvitations(Chapter& chapter) const {
    for (const GuildInquiry& inquiry :
         GuildInquiry::GetOfGuild(chapter.call, chapter.guild.id, GuildInquiry::Kind::Invitation)) {
        // The cause includes the time of sending, so an invitation sent again later gets a new
        // draw.
        const uint64_t cause = Hash(inquiry.guildId + inquiry.playerId, inquiry.sentAt);
        if (!Neighbours::Find(inquiry.playerId))
            continue;
        const int64_t answeredAt = GetNextVisit(inquiry.playerId, inquiry.sentAt + MINUTE);
        if (answeredAt > chapter.call.now)
            continue;
        // The answer is given either way, so the invitation goes even if the neighbour declines,
        // has found another guild or the guild is full.
        GuildInquiry::Remove(chapter.call, inquiry.kind, inquiry.guildId, inquiry.playerId);
        if (Chance(cause) < 0.7 && m_guilds.GetPlace(chapter.call, inquiry.playerId).guildId.empty())
            LetJoin(chapter, inquiry.playerId, inquiry.role, answeredAt);
    }
}

// A new guild is talked about. Later fewer come, and to one of neighbours hardly two a week.
void GuildLife::SendApplicants(Chapter& chapter) const {
    // Time is cut into slots of 20 minutes, and each slot decides by its own draw whether a
    // neighbour without a guild hears of this one. The neighbour then comes at the next visit.
    const ServerCall& call = chapter.call;
    const GuildRegister::Guild& guild = chapter.guild;
    const std::vector<int>& loners = m_guilds.GetNeighbourGuilds().GetLoners();
    if (loners.empty())
        return;
    const bool mayJoin = guild.publicProfile.value("isPublic", false) || !m_guilds.IsLedByPlayer(call, guild);
    // The visit may follow up to a day after the slot, so slots before the chapter are looked at
    // again. Covers drops those whose visit has been told.
    const int64_t begin = std::max(chapter.from - LONGEST_ABSENCE, guild.foundedAt);
    for (int64_t slot = begin / APPLICANTS_EVERY; slot <= call.now / APPLICANTS_EVERY; ++slot) {
        const uint64_t cause = Hash(guild.id, slot);
        const int64_t heardAt = slot * APPLICANTS_EVERY;
        // A day has 72 slots. A guild of neighbours draws 72 * 7 * 0.004, about 2 a week; a
        // player's guild 12 * 0.4, about 5 in its first four hours, and then about 7 a day. The
        // checks below lower these numbers.
        const double likely = guild.neighbours ? 0.004 : heardAt < guild.foundedAt + 4 * HOUR ? 0.4 : 0.1;
        if (Chance(cause) >= likely)
            continue;
        // Draw 2 chooses who it is, because draw 0 is known to be small here and would pick only
        // from the front of the list.
        const int neighbour = loners[static_cast<size_t>(Chance(cause, 2) * static_cast<double>(loners.size()))];
        const std::string playerId = Neighbours::GetPlayerId(neighbour);
        const int64_t time = GetNextVisit(playerId, heardAt);
        if (!chapter.Covers(time) || !guild.IsFor(m_profiles.GetStanding(call, playerId)) ||
            !m_guilds.GetPlace(call, playerId).guildId.empty())
            continue;
        if (mayJoin)
            LetJoin(chapter, playerId, GuildRegister::MEMBERS, time);
        else
            call.database.Run(
                "INSERT OR IGNORE INTO guildInquiries SELECT ?1, ?2, 0, ?3, ?4, ?5 WHERE "
                "(SELECT count(*) FROM guildInquiries WHERE guild = ?1 AND kind = 0) < ?6",
                guild.id, playerId, GuildRegister::MEMBERS, time, time + GuildInquiry::LIFETIME, MOST_APPLICATIONS);
    }
}

// Room is checked for each one, since several may join within one chapter. The newcomer's first
// words carry the time of joining.
void GuildLife::LetJoin(Chapter& chapter, const std::string& playerId, std::string_view role, int64_t time) const {
    if (!m_guilds.HasRoom(chapter.call, chapter.guild))
        return;
    m_guilds.Join(chapter.call, chapter.guild.id, playerId, role, time);
    chapter.sayings.push_back({time, playerId, &NEW, {}});
}

// The fewer there are, the more each of them has to say.
void GuildLife::Talk(Chapter& chapter) const {
    constexpr size_t FEWEST = 5;
    // The likelihood is 1.5 divided by those present, counted as at least 5: with 5 or fewer it is
    // 0.3 a visit, with 30 it is 0.05. The chat so stays about as lively in a large guild as in a
    // small one.
    const auto isTalkative = [&](uint64_t cause, int64_t time) {
        return Chance(cause) < 1.5 / static_cast<double>(std::max(chapter.GetPresent(time).size(), FEWEST));
    };
    for (const GuildRegister::Member& member : chapter.neighbours)
        for (int64_t visit = GetNextVisit(member.playerId, chapter.from - VISIT); visit <= chapter.call.now;
             visit = GetNextVisit(member.playerId, visit)) {
            const uint64_t cause = Hash(member.playerId + "talk", visit);
            const int64_t time = visit + Delay(cause, 0, VISIT);
            if (chapter.Covers(time) && chapter.IsPresent(member, time) && isTalkative(cause, time))
                chapter.sayings.push_back({time, member.playerId, &TALK, {}});
        }
}

// A wish is announced at the moment it was made and not at a visit. Without texts, Write uses the
// command as the text too.
void GuildLife::AnnounceWishes(Chapter& chapter) const {
    for (const GuildRegister::Member& member : chapter.neighbours)
        for (const NeighbourGuilds::Wish& wish :
             m_guilds.GetNeighbourGuilds().GetWishes(*Neighbours::Find(member.playerId), chapter.call.now)) {
            const std::string command = fmt::format("TRADE_REQUEST,{},{}", member.playerId, wish.id);
            if (chapter.Covers(wish.createdAt) && chapter.IsPresent(member, wish.createdAt))
                chapter.sayings.push_back({wish.createdAt, member.playerId, nullptr, command});
        }
}

// Neighbours thank once for each wish, however much was given.
void GuildLife::Thank(Chapter& chapter) const {
    // The first gift sets the time, so later gifts for the same request don't move the thanks into
    // another chapter. Gifts from up to a day before the chapter count because the thanks wait for
    // the next visit.
    auto query = chapter.call.database.Select(
        "SELECT requester, request, min(givenAt) AS since FROM donations GROUP BY requester, request "
        "HAVING since > ?",
        chapter.from - LONGEST_ABSENCE);
    while (query.Next()) {
        const std::string playerId = query.Text(0);
        if (std::ranges::count(chapter.neighbours, playerId, &GuildRegister::Member::playerId) == 0)
            continue;
        const int64_t time = GetNextVisit(playerId, query.Int(2));
        if (chapter.Covers(time))
            chapter.sayings.push_back({time, playerId, &THANKS, {}});
    }
}

// The founder joined at the founding time itself and is left out. Members of earlier chapters are
// passed on too, and LetSomebodySay sorts them out.
void GuildLife::WelcomePlayers(Chapter& chapter, const Members& members) const {
    for (const GuildRegister::Member& member : members)
        if (!member.isNeighbour && member.since > chapter.guild.foundedAt)
            LetSomebodySay(chapter, member.since + MINUTE, member.since + LONGEST_ABSENCE, WELCOME);
}

// Whoever says hello after a long silence is greeted, if somebody is there.
void GuildLife::ReturnGreetings(Chapter& chapter) const {
    // Takes plain messages whose sender had written nothing plain in the six hours before. An
    // answer comes within 20 minutes, so looking back one hour before the chapter is enough.
    auto query = chapter.call.database.Select(
        "SELECT text, sentAt FROM guildMessages AS message WHERE guild = ?1 AND isPlain AND sentAt > ?2 "
        "AND NOT EXISTS (SELECT 1 FROM guildMessages WHERE guild = ?1 AND sender = message.sender AND isPlain "
        "AND id < message.id AND sentAt > message.sentAt - ?3)",
        chapter.guild.id, chapter.from - HOUR, QUIET);
    while (query.Next())
        if (m_guilds.IsGreeting(nlohmann::json::parse(query.Text(0)).value("msg", "")))
            LetSomebodySay(chapter, query.Int(1) + MINUTE / 2, query.Int(1) + 20 * MINUTE, GREETING);
}

void GuildLife::Write(Chapter& chapter) const {
    // The steps collect by occasion and not by time. The sort is stable, so sayings of the same
    // second keep the order in which they were collected.
    std::ranges::stable_sort(chapter.sayings, {}, &Saying::time);
    for (const Saying& saying : chapter.sayings) {
        const std::optional<int> neighbour = Neighbours::Find(saying.playerId);
        // The text is chosen just before each message is added, so that TakeTurn goes by what has
        // been stored up to then.
        const std::string text = saying.texts ? TakeTurn(chapter.call, chapter.guild.id, saying) : saying.command;
        GuildChat::Add(chapter.call, {.guildId = chapter.guild.id,
                                      .sender = saying.playerId,
                                      .senderName = m_guilds.GetNeighbours().GetName(*neighbour),
                                      .text = text,
                                      .command = saying.command,
                                      .time = saying.time});
    }
}

// A departure that falls due before now takes effect here, at the end of the telling. Founding
// members and those in a player's guild have the largest possible time and are passed over.
void GuildLife::LetLeave(const Chapter& chapter) const {
    for (const GuildRegister::Member& neighbour : chapter.neighbours)
        if (chapter.GetDeparture(neighbour) <= chapter.call.now)
            m_guilds.Leave(chapter.call, chapter.guild, neighbour.playerId);
}

}  // namespace wendlow
