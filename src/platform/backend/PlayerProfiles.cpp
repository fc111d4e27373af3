#include "platform/backend/PlayerProfiles.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "platform/Database.h"
#include "platform/Device.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

using Json = nlohmann::json;

const char* const PlayerProfiles::SCHEMA = R"(
CREATE TABLE IF NOT EXISTS profiles (playerId TEXT PRIMARY KEY, fields TEXT NOT NULL);
-- `visits` counts the neighbours who have looked at a request, whether there was still something to give or not.
CREATE TABLE IF NOT EXISTS tradeRequests (
    playerId TEXT, id TEXT, tradable TEXT NOT NULL, schedule TEXT NOT NULL, requested INTEGER NOT NULL,
    received INTEGER NOT NULL, redeemed INTEGER NOT NULL, createdAt INTEGER NOT NULL, expiresAt INTEGER NOT NULL,
    cancelledAt INTEGER NOT NULL, visits INTEGER NOT NULL, PRIMARY KEY (playerId, id));
CREATE TABLE IF NOT EXISTS donations (
    donor TEXT, id TEXT, requester TEXT NOT NULL, request TEXT NOT NULL, quantity INTEGER NOT NULL,
    givenAt INTEGER NOT NULL, PRIMARY KEY (donor, id));
CREATE INDEX IF NOT EXISTS donationsByRequest ON donations (requester, request);
SELECT playerId, fields FROM profiles LIMIT 0;
SELECT playerId, id, tradable, schedule, requested, received, redeemed, createdAt, expiresAt, cancelledAt, visits
FROM tradeRequests LIMIT 0;
SELECT donor, id, requester, request, quantity, givenAt FROM donations LIMIT 0;
)";

namespace {

constexpr int MOST_CARDS = 100;  // in one request or gift
constexpr size_t MOST_REQUESTS = 20;
constexpr size_t MOST_WORN = 10;
constexpr size_t LONGEST_TEXT = 500;  // bytes
constexpr int LONGEST_PLAYER_NAME = 40;
constexpr size_t MOST_PROFILES = 200;
constexpr int64_t LONGEST_REQUEST = 7 * DAY;
constexpr int64_t DONATIONS_KEPT = 30 * DAY;

constexpr std::string_view COUNTERS[] = {
    "monthlyDonationsCount",         "careerDonationsCount",     "careerRequestsCreatedCount",
    "commonWorkersUnlockedCount",    "rareWorkersUnlockedCount", "epicWorkersUnlockedCount",
    "legendaryWorkersUnlockedCount", "skinsUnlockedCount",       "nameplatesUnlockedCount",
    "plaquesUnlockedCount",          "lastLoginTimestamp",       "playerLevel"};

Json ReadFields(const ServerCall& call, std::string_view playerId) {
    auto query = call.database.Select("SELECT fields FROM profiles WHERE playerId = ?", playerId);
    return query.Next() ? Json::parse(query.Text(0)) : Json::object();
}

Json Wear(std::initializer_list<std::pair<std::string, int>> cosmetics) {
    Json worn = Json::object();
    for (const auto& [name, tier] : cosmetics)
        if (!name.empty())
            worn[name] = {{"activeTier", tier}, {"maxOwnedTier", tier}};
    return worn;
}

Json DescribeRequest(std::string_view requester, std::string_view id, std::string_view tradable, int64_t requested,
                     int64_t received, int64_t expiresAt) {
    return {{"requesterId", requester},       {"requestId", id},
            {"serializedTradable", tradable}, {"quantityRequested", requested},
            {"quantityReceived", received},   {"expireTime", expiresAt}};
}

GuildRegister::Standing GetNeighbourStanding(int neighbour, int64_t now) {
    return {Neighbours::GetVillage(neighbour, now), Neighbours::GetLeague(neighbour)};
}

struct Gifts {
    int ever = 0, thisMonth = 0;
};

// The further up and the keener, the more; and more every day.
Gifts CountNeighbourGifts(int neighbour, int64_t now) {
    constexpr std::chrono::sys_days BEGIN = std::chrono::year(2025) / 10 / 1;
    const std::chrono::sys_days today(std::chrono::days(now / DAY));
    const double daily = Neighbours::GetVillage(neighbour) * Neighbours::GetStrength(neighbour, 0) / 4;
    const auto days = std::max<int64_t>((today - BEGIN).count(), 0);
    const unsigned dayOfMonth(std::chrono::year_month_day(today).day());
    return {static_cast<int>(daily * static_cast<double>(days)), static_cast<int>(daily * dayOfMonth)};
}

int GetLeague(const ServerCall& call, std::string_view playerId) {
    auto query = call.database.Select(
        "SELECT reached FROM leagues JOIN accounts ON account = accounts.id WHERE playerId = ?", playerId);
    return query.Next() ? static_cast<int>(query.Int(0)) : 0;
}

int CountGifts(const ServerCall& call, std::string_view requester, std::string_view request) {
    auto query = call.database.Select("SELECT sum(quantity) FROM donations WHERE requester = ? AND request = ?",
                                      requester, request);
    query.Next();
    return static_cast<int>(query.Int(0));
}

}  // namespace

Json PlayerProfiles::Describe(const ServerCall& call, std::string_view playerId) const {
    Json profile;
    if (const std::optional<int> neighbour = Neighbours::Find(playerId)) {
        profile = DescribeNeighbour(call, *neighbour);
    } else {
        auto query = call.database.Select("SELECT displayName FROM accounts WHERE playerId = ?", playerId);
        if (!query.Next())
            return nullptr;
        profile = ReadFields(call, playerId);
        profile["name"] = GuildRegister::Clean(query.Text(0), LONGEST_PLAYER_NAME);
        profile["tradeRequestsById"] = DescribeRequests(call, playerId);
        profile["leaderboardTier"] = GetLeague(call, playerId);
    }
    profile["id"] = playerId;
    profile["entityKey"] = {{"Id", playerId}, {"Type", GuildRegister::PLAYER_TYPE}};
    const GuildRegister::Place place = m_guilds.GetPlace(call, playerId);
    if (!place.guildId.empty())
        if (const auto guild = m_guilds.Find(call, place.guildId))
            profile["guildData"] = {{"id", guild->id}, {"type", GuildRegister::GUILD_TYPE}, {"name", guild->name}};
    return profile;
}

Json PlayerProfiles::DescribeNeighbour(const ServerCall& call, int neighbour) const {
    const NeighbourGuilds& people = m_guilds.GetNeighbourGuilds();
    const auto [village, league] = GetNeighbourStanding(neighbour, call.now);
    const Gifts gifts = CountNeighbourGifts(neighbour, call.now);
    const NeighbourGuilds::Cosmetic* plate = people.GetCosmetic(neighbour, "NamePlate");
    const NeighbourGuilds::Cosmetic* plaque = people.GetCosmetic(neighbour, "Plaque");
    const auto getTier = [&](const auto* cosmetic) { return cosmetic ? people.GetTier(neighbour, *cosmetic) : 0; };
    return {{"name", m_guilds.GetNeighbours().GetName(neighbour)},
            {"playerLevel", village},
            {"lastLoginTimestamp", m_guilds.GetNeighbours().GetLastVisit(neighbour, call.now)},
            {"leaderboardTier", league},
            {"activeCosmetics",
             Wear({{plate ? plate->name : "", getTier(plate)}, {plaque ? plaque->name : "", getTier(plaque)}})},
            {"monthlyDonationsCount", gifts.thisMonth},
            {"careerDonationsCount", gifts.ever},
            {"careerRequestsCreatedCount", gifts.ever / 5 + village},
            {"commonWorkersUnlockedCount", people.CountWorkers(neighbour, "Common", call.now)},
            {"rareWorkersUnlockedCount", people.CountWorkers(neighbour, "Rare", call.now)},
            {"epicWorkersUnlockedCount", people.CountWorkers(neighbour, "Epic", call.now)},
            {"legendaryWorkersUnlockedCount", people.CountWorkers(neighbour, "Legendary", call.now)},
            {"skinsUnlockedCount", village / 4},
            {"nameplatesUnlockedCount", plate ? 1 : 0},
            {"plaquesUnlockedCount", plaque ? 1 : 0},
            {"tradeRequestsById", DescribeWishes(call, neighbour)}};
}

Json PlayerProfiles::DescribeWishes(const ServerCall& call, int neighbour) const {
    Json requests = Json::object();
    const std::string playerId = Neighbours::GetPlayerId(neighbour);
    for (const NeighbourGuilds::Wish& wish : m_guilds.GetNeighbourGuilds().GetWishes(neighbour, call.now)) {
        const Json tradable{{"$type", "WorkerCardReward"}, {"workerName", wish.worker}, {"count", 1}};
        const int received = std::min(wish.received + CountGifts(call, playerId, wish.id), wish.requested);
        requests[wish.id] =
            DescribeRequest(playerId, wish.id, tradable.dump(), wish.requested, received, wish.expiresAt);
    }
    return requests;
}

Json PlayerProfiles::DescribeRequests(const ServerCall& call, std::string_view playerId) const {
    ReceiveGifts(call, playerId);
    Json requests = Json::object();
    auto query = call.database.Select(
        "SELECT id, tradable, requested, received, expiresAt, redeemed, cancelledAt, schedule FROM tradeRequests "
        "WHERE playerId = ?",
        playerId);
    while (query.Next()) {
        Json request =
            DescribeRequest(playerId, query.Text(0), query.Text(1), query.Int(2), query.Int(3), query.Int(4));
        request["quantityRedeemed"] = query.Int(5);
        request["cancelTime"] = query.Int(6);
        if (!query.Text(7).empty())
            request["originEventScheduleName"] = query.Text(7);
        requests[query.Text(0)] = std::move(request);
    }
    return requests;
}

GuildRegister::Standing PlayerProfiles::GetStanding(const ServerCall& call, std::string_view playerId) const {
    if (const std::optional<int> neighbour = Neighbours::Find(playerId))
        return GetNeighbourStanding(*neighbour, call.now);
    return {static_cast<int>(ReadNumber(ReadFields(call, playerId), "playerLevel", 1000)), GetLeague(call, playerId)};
}

bool PlayerProfiles::DeclinesInvites(const ServerCall& call, std::string_view playerId) {
    return ReadFields(call, playerId).value("autoDeclineGuildInvites", false);
}

std::string PlayerProfiles::UpdatePlayerProfile(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const Json& changes = parameters.at("profile");
    const std::string playerId = GuildRegister::GetCaller(call);
    Json fields = ReadFields(call, playerId);
    for (const std::string_view counter : COUNTERS)
        if (changes.contains(counter))
            fields[std::string(counter)] = ReadNumber(changes, counter, std::numeric_limits<int32_t>::max());
    if (const auto declines = changes.find("autoDeclineGuildInvites"); declines != changes.end())
        fields["autoDeclineGuildInvites"] = *declines == true;
    if (const auto cosmetics = changes.find("activeCosmetics"); cosmetics != changes.end()) {
        Json worn = Json::object();
        for (const auto& [name, cosmetic] : cosmetics->items())
            if (cosmetic.is_object() && name.size() <= LONGEST_TEXT && worn.size() < MOST_WORN)
                worn[name] = {{"activeTier", ReadNumber(cosmetic, "activeTier", MOST_CARDS)},
                              {"maxOwnedTier", ReadNumber(cosmetic, "maxOwnedTier", MOST_CARDS)}};
        fields["activeCosmetics"] = std::move(worn);
    }
    call.database.Run("INSERT OR REPLACE INTO profiles VALUES (?, ?)", playerId, fields.dump());
    if (const auto requests = changes.find("tradeRequestsById"); requests != changes.end() && requests->is_object())
        UpdateRequests(call, playerId, *requests);
    return Write({{"value", {{"updated", true}, {"updatedProfile", Describe(call, playerId)}}}});
}

// A request stays what it was when it was made. Afterwards the player can only claim and cancel.
void PlayerProfiles::UpdateRequests(const ServerCall& call, std::string_view playerId, const Json& requests) const {
    ReceiveGifts(call, playerId);
    std::vector<std::string> over;
    {
        auto query = call.database.Select(
            "SELECT id FROM tradeRequests WHERE playerId = ?1 AND (expiresAt <= ?2 OR createdAt > ?2 + ?3)", playerId,
            call.now, GuildRegister::WRONG_CLOCK);
        while (query.Next())
            if (!requests.contains(query.Text(0)))
                over.push_back(query.Text(0));
    }
    for (const std::string& id : over)
        call.database.Run("DELETE FROM tradeRequests WHERE playerId = ? AND id = ?", playerId, id);
    for (const auto& [id, request] : requests.items()) {
        if (!request.is_object() || id.empty() || id.size() > LONGEST_TEXT)
            continue;
        const std::string tradable = ReadText(request, "serializedTradable", LONGEST_TEXT);
        const int64_t requested = ReadNumber(request, "quantityRequested", MOST_CARDS);
        const int64_t expiresAt = ReadNumber(request, "expireTime", call.now + LONGEST_REQUEST);
        if (!tradable.empty() && requested > 0 && expiresAt > call.now)
            call.database.Run(
                "INSERT OR IGNORE INTO tradeRequests SELECT ?1, ?2, ?3, ?4, ?5, 0, 0, ?6, ?7, 0, 0 "
                "WHERE (SELECT count(*) FROM tradeRequests WHERE playerId = ?1) < ?8",
                playerId, id, tradable, ReadText(request, "originEventScheduleName", LONGEST_TEXT), requested, call.now,
                expiresAt, MOST_REQUESTS);
        call.database.Run(
            "UPDATE tradeRequests SET redeemed = min(max(redeemed, ?3), received), "
            "cancelledAt = CASE WHEN cancelledAt = 0 AND ?4 > 0 THEN ?5 ELSE cancelledAt END "
            "WHERE playerId = ?1 AND id = ?2",
            playerId, id, ReadNumber(request, "quantityRedeemed", MOST_CARDS),
            ReadNumber(request, "cancelTime", call.now), call.now);
    }
}

// The neighbours in the player's guild look in one after the other, and each brings a portrait if one is still missing.
// Mostly the request is filled in time.
void PlayerProfiles::ReceiveGifts(const ServerCall& call, std::string_view playerId) const {
    struct Request {
        std::string id;
        int64_t requested, received, createdAt, expiresAt, visits;
    };
    std::vector<Request> requests;
    {
        auto query = call.database.Select(
            "SELECT id, requested, received, createdAt, expiresAt, visits FROM tradeRequests "
            "WHERE playerId = ? AND visits < requested AND cancelledAt = 0",
            playerId);
        while (query.Next())
            requests.push_back({query.Text(0), query.Int(1), query.Int(2), query.Int(3), query.Int(4), query.Int(5)});
    }
    if (requests.empty())
        return;
    const auto guild = m_guilds.Find(call, m_guilds.GetPlace(call, playerId).guildId);
    const std::vector<GuildRegister::Member> members =
        guild ? m_guilds.GetMembers(call, *guild) : std::vector<GuildRegister::Member>();
    const bool hasNeighbours = std::ranges::any_of(members, &GuildRegister::Member::isNeighbour);
    for (Request& request : requests) {
        const uint64_t hash = Neighbours::HashText(request.id);
        const double pace = 0.25 + 0.9 * Neighbours::Chance(0, hash);
        const auto lifetime = static_cast<double>(request.expiresAt - request.createdAt);
        const int64_t before = request.visits;
        for (; request.visits < request.requested; ++request.visits) {
            const double part = static_cast<double>(request.visits) + 0.2 +
                                0.8 * Neighbours::Chance(static_cast<int>(request.visits) + 1, hash);
            const double time = lifetime * pace * part / static_cast<double>(request.requested);
            if (request.createdAt + static_cast<int64_t>(time) > std::min(call.now, request.expiresAt))
                break;
            request.received += hasNeighbours && request.received < request.requested;
        }
        if (request.visits > before)
            call.database.Run("UPDATE tradeRequests SET received = ?, visits = ? WHERE playerId = ? AND id = ?",
                              request.received, request.visits, playerId, request.id);
    }
}

std::string PlayerProfiles::GetPlayersProfiles(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    Json profiles = Json::array();
    for (const Json& playerId : parameters.at("playerIds"))
        if (playerId.is_string() && profiles.size() < MOST_PROFILES)
            if (Json profile = Describe(call, playerId.get_ref<const std::string&>()); !profile.is_null())
                profiles.push_back(std::move(profile));
    return Write({{"playerProfiles", std::move(profiles)}});
}

// A gift has an id of the giver's. However often it is sent, it arrives once.
std::string PlayerProfiles::DonateToPlayer(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const std::string donor = GuildRegister::GetCaller(call);
    const std::string requester = ReadText(parameters, "requesterId", LONGEST_TEXT);
    const std::string request = ReadText(parameters, "tradeRequestId", LONGEST_TEXT);
    const auto quantity = static_cast<int>(ReadNumber(parameters, "quantity", MOST_CARDS + 1));
    std::string id = ReadText(parameters, "donationId", LONGEST_TEXT);
    if (id.empty())
        id = Device::NewGuid();
    const auto answer = [](bool accepted) { return Write({{"value", {{"donationAccepted", accepted}}}}); };
    if (call.database.Select("SELECT 1 FROM donations WHERE donor = ? AND id = ?", donor, id).Next())
        return answer(true);
    const GuildRegister::Place place = m_guilds.GetPlace(call, donor);
    if (quantity < 1 || quantity > MOST_CARDS || requester == donor || place.guildId.empty() ||
        m_guilds.GetPlace(call, requester).guildId != place.guildId)
        return answer(false);
    const std::optional<int> neighbour = Neighbours::Find(requester);
    if (!(neighbour ? GiveToNeighbour(call, *neighbour, request, quantity)
                    : GiveToPlayer(call, requester, request, quantity)))
        return answer(false);
    call.database.Run("DELETE FROM donations WHERE givenAt < ?", call.now - DONATIONS_KEPT);
    call.database.Run("INSERT INTO donations VALUES (?, ?, ?, ?, ?, ?)", donor, id, requester, request, quantity,
                      call.now);
    return answer(true);
}

bool PlayerProfiles::GiveToPlayer(const ServerCall& call, std::string_view requester, std::string_view request,
                                  int quantity) const {
    ReceiveGifts(call, requester);
    return call.database.Run(
               "UPDATE tradeRequests SET received = received + ?3 WHERE playerId = ?1 AND id = ?2 "
               "AND received + ?3 <= requested AND cancelledAt = 0 AND expiresAt > ?4",
               requester, request, quantity, call.now) > 0;
}

bool PlayerProfiles::GiveToNeighbour(const ServerCall& call, int neighbour, std::string_view request,
                                     int quantity) const {
    const auto wishes = m_guilds.GetNeighbourGuilds().GetWishes(neighbour, call.now);
    const auto wish = std::ranges::find(wishes, request, &NeighbourGuilds::Wish::id);
    return wish != wishes.end() &&
           wish->received + CountGifts(call, Neighbours::GetPlayerId(neighbour), request) + quantity <= wish->requested;
}

}  // namespace wendlow
