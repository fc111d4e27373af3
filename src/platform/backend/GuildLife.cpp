#include "platform/backend/GuildLife.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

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
constexpr int64_t QUIET = 6 * HOUR;  // after which a greeting is one

struct Texts {
    const char* name;
    int count;
};
constexpr Texts TALK{"Talk", 40}, THANKS{"Thanks", 10}, WELCOME{"Welcome", 4}, NEW{"New", 12}, GREETING{"Greeting", 5};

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

std::string PickText(const Texts& texts, uint64_t cause) {
    return fmt::format("Chat_Neighbour_{}{}", texts.name, 1 + static_cast<int>(Chance(cause, 2) * texts.count));
}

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

bool GuildLife::Chapter::Covers(int64_t time) const {
    return from < time && time <= call.now;
}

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

void GuildLife::Chapter::Say(int64_t time, uint64_t cause, std::string text) {
    if (const Members present = GetPresent(time); Covers(time) && !present.empty())
        sayings.push_back(
            {time,
             present[static_cast<size_t>(Chance(cause, 3) * static_cast<double>(present.size()))].playerId,
             std::move(text),
             {}});
}

void GuildLife::CatchUp(const ServerCall& call) const {
    const std::string playerId = GuildRegister::GetCaller(call);
    call.database.Run("DELETE FROM guildInquiries WHERE expiresAt <= ?1 OR sentAt > ?1 + ?2", call.now,
                      GuildRegister::WRONG_CLOCK);
    if (m_guilds.GetPlace(call, playerId).guildId.empty()) {
        AnswerApplications(call, playerId);
        InvitePlayer(call, playerId);
    }
    if (const auto guild = m_guilds.Find(call, m_guilds.GetPlace(call, playerId).guildId))
        TellGuild(call, *guild);
}

void GuildLife::AnswerApplications(const ServerCall& call, const std::string& playerId) const {
    for (const GuildInquiry& inquiry : GuildInquiry::GetOfPlayer(call, playerId, GuildInquiry::Kind::Application)) {
        const auto guild = m_guilds.Find(call, inquiry.guildId);
        const uint64_t cause = Hash(inquiry.guildId + inquiry.playerId, inquiry.sentAt);
        const int64_t answeredAt = inquiry.sentAt + Delay(cause, 3 * MINUTE, 3 * HOUR);
        if (!guild || answeredAt > call.now || m_guilds.IsLedByPlayer(call, *guild))
            continue;
        GuildInquiry::Remove(call, inquiry.kind, inquiry.guildId, playerId);
        if (Chance(cause) < 0.85 && m_guilds.HasRoom(call, *guild) &&
            guild->IsFor(m_profiles.GetStanding(call, playerId)))
            return m_guilds.Join(call, inquiry.guildId, playerId, GuildRegister::MEMBERS, answeredAt);
    }
}

// A player without a guild gets a letter from one every other day.
void GuildLife::InvitePlayer(const ServerCall& call, const std::string& playerId) const {
    const int64_t today = call.now / DAY;
    const auto& guilds = m_guilds.GetNeighbourGuilds().GetGuilds();
    if (guilds.empty() || GetToldUntil(call, playerId, 0) == today || PlayerProfiles::DeclinesInvites(call, playerId))
        return;
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", playerId, today);
    const uint64_t cause = Hash(playerId, today);
    if (Chance(cause) < 0.5)
        return;
    const int level = m_profiles.GetStanding(call, playerId).village;
    auto index = static_cast<size_t>(Chance(cause, 1) * static_cast<double>(guilds.size()));
    for (size_t tries = guilds.size(); tries > 0; --tries, index = (index + 1) % guilds.size()) {
        if (guilds[index].minPlayerLevel > level || !m_guilds.HasRoom(call, GuildRegister::Describe(guilds[index])))
            continue;
        GuildInquiry::Send(call, GuildInquiry::Kind::Invitation, guilds[index].id, playerId, GuildRegister::MEMBERS);
        return;
    }
}

bool GuildLife::CheckClock(const ServerCall& call, const GuildRegister::Guild& guild, int64_t toldUntil) const {
    if (toldUntil <= call.now + GuildRegister::WRONG_CLOCK)
        return true;
    call.database.Run("DELETE FROM guildMessages WHERE guild = ? AND sentAt > ?", guild.id, call.now);
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", guild.id, call.now);
    return false;
}

void GuildLife::TellGuild(const ServerCall& call, const GuildRegister::Guild& guild) const {
    const int64_t begin = guild.neighbours ? GetFirstArrival(call, guild.id) - HISTORY : guild.foundedAt;
    const int64_t toldUntil = GetToldUntil(call, guild.id, begin);
    if (!CheckClock(call, guild, toldUntil) || toldUntil + SHORTEST_CHAPTER > call.now)
        return;
    Chapter chapter{call, guild, std::max(toldUntil, call.now - LONGEST_CHAPTER), {}, {}};
    AnswerInvitations(chapter);
    SendApplicants(chapter);
    const Members members = m_guilds.GetMembers(call, guild);
    std::ranges::copy_if(members, std::back_inserter(chapter.neighbours), &GuildRegister::Member::isNeighbour);
    Talk(chapter);
    AnnounceWishes(chapter);
    Thank(chapter);
    WelcomePlayers(chapter, members);
    ReturnGreetings(chapter);
    Write(chapter);
    LetLeave(chapter);
    call.database.Run("INSERT OR REPLACE INTO guildLives VALUES (?, ?)", guild.id, call.now);
}

// Of those that players sent to neighbours. Players answer theirs themselves.
void GuildLife::AnswerInvitations(Chapter& chapter) const {
    for (const GuildInquiry& inquiry :
         GuildInquiry::GetOfGuild(chapter.call, chapter.guild.id, GuildInquiry::Kind::Invitation)) {
        const uint64_t cause = Hash(inquiry.guildId + inquiry.playerId, inquiry.sentAt);
        const int64_t answeredAt = inquiry.sentAt + Delay(cause, 5 * MINUTE, 4 * HOUR);
        if (!Neighbours::Find(inquiry.playerId) || answeredAt > chapter.call.now)
            continue;
        GuildInquiry::Remove(chapter.call, inquiry.kind, inquiry.guildId, inquiry.playerId);
        if (Chance(cause) < 0.7 && m_guilds.GetPlace(chapter.call, inquiry.playerId).guildId.empty())
            LetJoin(chapter, inquiry.playerId, inquiry.role, answeredAt);
    }
}

// A new guild is talked about. Later fewer come, and to one of neighbours hardly two a week.
void GuildLife::SendApplicants(Chapter& chapter) const {
    const ServerCall& call = chapter.call;
    const GuildRegister::Guild& guild = chapter.guild;
    const std::vector<int>& loners = m_guilds.GetNeighbourGuilds().GetLoners();
    if (loners.empty())
        return;
    const bool mayJoin = guild.publicProfile.value("isPublic", false) || !m_guilds.IsLedByPlayer(call, guild);
    for (int64_t slot = chapter.from / APPLICANTS_EVERY; slot <= call.now / APPLICANTS_EVERY; ++slot) {
        const uint64_t cause = Hash(guild.id, slot);
        const int64_t time = slot * APPLICANTS_EVERY + Delay(cause, 0, APPLICANTS_EVERY);
        const double likely = guild.neighbours ? 0.004 : time < guild.foundedAt + 4 * HOUR ? 0.4 : 0.1;
        if (!chapter.Covers(time) || Chance(cause) >= likely)
            continue;
        const int neighbour = loners[static_cast<size_t>(Chance(cause, 2) * static_cast<double>(loners.size()))];
        const std::string playerId = Neighbours::GetPlayerId(neighbour);
        if (!guild.IsFor(m_profiles.GetStanding(call, playerId)) || !m_guilds.GetPlace(call, playerId).guildId.empty())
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

void GuildLife::LetJoin(Chapter& chapter, const std::string& playerId, std::string_view role, int64_t time) const {
    if (!m_guilds.HasRoom(chapter.call, chapter.guild))
        return;
    m_guilds.Join(chapter.call, chapter.guild.id, playerId, role, time);
    chapter.sayings.push_back({time, playerId, PickText(NEW, Hash(playerId, time)), {}});
}

void GuildLife::Talk(Chapter& chapter) const {
    for (int64_t hour = chapter.from / HOUR; hour <= chapter.call.now / HOUR; ++hour) {
        const uint64_t cause = Hash(chapter.guild.id + "talk", hour);
        const int64_t time = hour * HOUR + Delay(cause, 0, HOUR);
        if (Chance(cause) < 0.01 * static_cast<double>(chapter.GetPresent(time).size()))
            chapter.Say(time, cause, PickText(TALK, cause));
    }
}

void GuildLife::AnnounceWishes(Chapter& chapter) const {
    for (const GuildRegister::Member& member : chapter.neighbours)
        for (const NeighbourGuilds::Wish& wish :
             m_guilds.GetNeighbourGuilds().GetWishes(*Neighbours::Find(member.playerId), chapter.call.now)) {
            const std::string command = fmt::format("TRADE_REQUEST,{},{}", member.playerId, wish.id);
            if (chapter.Covers(wish.createdAt) && chapter.IsPresent(member, wish.createdAt))
                chapter.sayings.push_back({wish.createdAt, member.playerId, command, command});
        }
}

// Neighbours thank once for each wish, however much was given.
void GuildLife::Thank(Chapter& chapter) const {
    auto query = chapter.call.database.Select(
        "SELECT requester, request, min(givenAt) AS since FROM donations GROUP BY requester, request "
        "HAVING since > ?",
        chapter.from - HOUR);
    while (query.Next()) {
        const std::string playerId = query.Text(0);
        const uint64_t cause = Hash(playerId + query.Text(1));
        const int64_t time = query.Int(2) + Delay(cause, MINUTE, HOUR);
        if (chapter.Covers(time) &&
            std::ranges::count(chapter.neighbours, playerId, &GuildRegister::Member::playerId) > 0)
            chapter.sayings.push_back({time, playerId, PickText(THANKS, cause), {}});
    }
}

void GuildLife::WelcomePlayers(Chapter& chapter, const Members& members) const {
    for (const GuildRegister::Member& member : members) {
        const uint64_t cause = Hash(member.playerId, member.since);
        const int64_t time = member.since + Delay(cause, MINUTE, HOUR);
        if (!member.isNeighbour && member.since > chapter.guild.foundedAt)
            chapter.Say(time, cause, PickText(WELCOME, cause));
    }
}

// Whoever says something after a long silence is greeted, now and then.
void GuildLife::ReturnGreetings(Chapter& chapter) const {
    auto query = chapter.call.database.Select(
        "SELECT id, sender, sentAt FROM guildMessages AS message WHERE guild = ?1 AND isPlain AND sentAt > ?2 "
        "AND NOT EXISTS (SELECT 1 FROM guildMessages WHERE guild = ?1 AND sender = message.sender AND isPlain "
        "AND id < message.id AND sentAt > message.sentAt - ?3)",
        chapter.guild.id, chapter.from - HOUR, QUIET);
    while (query.Next()) {
        const uint64_t cause = Hash(query.Text(1), query.Int(2));
        const int64_t time = query.Int(2) + Delay(cause, MINUTE, 15 * MINUTE);
        if (Chance(cause) < 0.6)
            chapter.Say(time, cause, PickText(GREETING, cause));
    }
}

void GuildLife::Write(Chapter& chapter) const {
    std::ranges::stable_sort(chapter.sayings, {}, &Saying::time);
    for (const Saying& saying : chapter.sayings) {
        const std::optional<int> neighbour = Neighbours::Find(saying.playerId);
        GuildChat::Add(chapter.call, {.guildId = chapter.guild.id,
                                      .sender = saying.playerId,
                                      .senderName = m_guilds.GetNeighbours().GetName(*neighbour),
                                      .text = saying.text,
                                      .command = saying.command,
                                      .time = saying.time});
    }
}

void GuildLife::LetLeave(const Chapter& chapter) const {
    for (const GuildRegister::Member& neighbour : chapter.neighbours)
        if (chapter.GetDeparture(neighbour) <= chapter.call.now)
            m_guilds.Leave(chapter.call, chapter.guild, neighbour.playerId);
}

}  // namespace wendlow
