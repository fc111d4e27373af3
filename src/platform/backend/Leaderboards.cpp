/*
 * Ranks the scores that players have sent among calculated ones of their neighbours, and answers
 * the game in JSON. The functions bound by Register share one instance, which holds only what was
 * read from the folder; all that changes lies in the database. UpdatePlayerStatistics stores
 * scores, and the other server functions get their places from GetRows, which works out the whole
 * board anew for the time of the call. UpdatePlayerLeaderboardTier turns a place into a league,
 * which GetPlayedLeague then finds for the next board and GetRows needs to tell the leagues apart.
 */
#include "platform/backend/Leaderboards.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

namespace {

using Json = nlohmann::json;

// A table that exists already is left as it is. The SELECTs give back no rows, but fail if such a
// table lacks one of the columns used here, so a new column has to be added in both places.
constexpr const char* BOARDS_SCHEMA = R"(
CREATE TABLE IF NOT EXISTS statistics (
    account INTEGER, name TEXT, value REAL NOT NULL, reachedAt INTEGER NOT NULL, PRIMARY KEY (account, name));
CREATE TABLE IF NOT EXISTS boards (name TEXT PRIMARY KEY, start INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS leagues (
    account INTEGER PRIMARY KEY, board TEXT NOT NULL, playedIn INTEGER NOT NULL, reached INTEGER NOT NULL);
CREATE TABLE IF NOT EXISTS pastLeagues (
    account INTEGER, board TEXT, league INTEGER NOT NULL, PRIMARY KEY (account, board));
SELECT account, name, value, reachedAt FROM statistics LIMIT 0;
SELECT name, start FROM boards LIMIT 0;
SELECT account, board, playedIn, reached FROM leagues LIMIT 0;
SELECT account, board, league FROM pastLeagues LIMIT 0;
)";

constexpr int STATISTIC_LIMIT = 200;  // for each player; the oldest go
constexpr size_t FEWEST_ROWS = 100;   // that the player is shown of a board
constexpr size_t ROWS_BEHIND = 10;    // the player

constexpr std::string_view TOP_LEAGUE = "_TopTier";
constexpr std::string_view LEAGUE = "_Tier";

std::string GetBoardName(const ServerCall& call) {
    return Json::parse(call.parameters).at("leaderboardName");
}

// Takes the league out of a board's name: -1 for all leagues.
int TakeLeague(std::string_view& board) {
    // "_TopTierRace_Tier2" becomes "Race" and gives 2. Without "_Tier" the name stays whole, even
    // if it begins with "_TopTier".
    const size_t end = board.rfind(LEAGUE);
    if (end == std::string_view::npos)
        return -1;
    // Stays -1 if no number follows, since from_chars then leaves it alone: "Race_Tier" stands for
    // all leagues of "Race".
    int league = -1;
    std::from_chars(board.data() + end + LEAGUE.size(), board.data() + board.size(), league);
    // Only after the number has been read, which lies behind the new end.
    board = board.substr(0, end);
    if (board.starts_with(TOP_LEAGUE))
        board.remove_prefix(TOP_LEAGUE.size());
    return league;
}

// Gives the place counted from 0, or the number of rows if the player isn't among them. Callers
// have to compare before they use it as an index.
size_t FindPlayer(const ServerCall& call, const std::vector<Leaderboards::Row>& rows) {
    auto query = call.database.Select("SELECT playerId FROM accounts WHERE id = ?", call.account);
    const std::string playerId = query.Next() ? query.Text(0) : "";
    const auto own = std::find_if(rows.begin(), rows.end(), [&](const auto& row) { return row.playerId == playerId; });
    return static_cast<size_t>(own - rows.begin());
}

// What the game looks for in an answer.
std::string Answer(const Json& value) {
    return Write({{"value", value}});
}

// As "id|name" and score, in turn.
std::string WriteRows(const std::vector<Leaderboards::Row>& rows, size_t first, size_t count) {
    Json answer = Json::array();
    // The difference is compared, as first + count could overflow when the count is npos for "no
    // limit". A start behind the last row gives an empty list.
    for (size_t i = first; i < rows.size() && i - first < count; ++i) {
        answer.push_back(rows[i].playerId + '|' + rows[i].name);
        answer.push_back(fmt::format("{:.0f}", rows[i].score));
    }
    return Answer(answer);
}

}  // namespace

Leaderboards::Leaderboards(const std::filesystem::path& folder) : m_neighbours(folder / "Neighbours.json") {
    std::error_code error;
    // With the error code, a missing folder means no competitions instead of an exception. An
    // entry whose name was read before replaces all values of the earlier one.
    for (const auto& file : std::filesystem::directory_iterator(folder / "boards", error))
        for (const Json& entry : ReadFile(file.path())) {
            Competition& competition = m_competitions[entry.at("name")];
            competition.start = entry.value("start", int64_t{0});
            competition.headStart = entry.value("headStart", int64_t{0});
            // Without an end the competition goes on forever; the 0 of the struct would have ended
            // it before it began.
            competition.end = entry.value("end", std::numeric_limits<int64_t>::max());
            // The one value besides the name that can't be left out. A single number becomes a
            // list of one, and more than one entry is what marks a competition with leagues
            // everywhere below.
            const Json& perDay = entry.at("perDay");
            competition.perDay =
                perDay.is_array() ? perDay.get<std::vector<double>>() : std::vector{perDay.get<double>()};
            competition.growth = entry.value("growth", 1.0);
            competition.spread = entry.value("spread", 1.0);
            competition.grain = entry.value("grain", 1);
            competition.village = entry.value("village", 1);
            competition.factor = entry.value("factor", 1.0);
            competition.countdown = entry.value("countdown", int64_t{0});
        }
    // Without this data there are no limits to reach, and GetLeague puts everyone into league 0.
    const Json titleData = ReadFile(folder / "TitleData.json");
    if (titleData.is_object() && titleData.contains("tieredLeaderboardData"))
        for (const Json& league : titleData["tieredLeaderboardData"].at("tiers"))
            m_leagues.push_back({league.value("players", 0), league.value("percent", 0.0)});
}

void Leaderboards::Register(EmbeddedBackend& backend, const std::filesystem::path& folder) {
    using Function = std::string (Leaderboards::*)(const ServerCall&) const;
    constexpr std::pair<const char*, Function> FUNCTIONS[] = {
        {"getPlayerLeaderboard", &Leaderboards::GetPlayerLeaderboard},
        {"getLeaderboardByName", &Leaderboards::GetLeaderboardByName},
        {"getStatisticLeaderboard", &Leaderboards::GetStatisticLeaderboard},
        {"getPlayerTierAndRank", &Leaderboards::GetPlayerTierAndRank},
        {"updatePlayerLeaderboardTier", &Leaderboards::UpdatePlayerLeaderboardTier},
        {"updatePlayerStatistics", &Leaderboards::UpdatePlayerStatistics},
    };
    // Shared by all the functions below, so that the folder is read once for all of them. If
    // reading throws, it stays empty and the next call tries again.
    const auto boards = std::make_shared<std::optional<Leaderboards>>();
    const auto bind = [&](Function function) {
        // Captures copies, the path among them, because the functions are called after Register
        // has returned.
        return [=](const ServerCall& call) {
            if (!*boards)
                boards->emplace(folder);
            return (**boards.*function)(call);
        };
    };
    // Goes along with whichever function is registered first; the exchange takes it away from the
    // others.
    const char* schema = BOARDS_SCHEMA;
    for (const auto& [name, function] : FUNCTIONS)
        backend.RegisterFunction(name, bind(function), std::exchange(schema, ""));
}

std::vector<Leaderboards::Row> Leaderboards::GetRows(const ServerCall& call, std::string_view board) const {
    // Also shortens the name, so that statistics, competition and hash all go by the name without
    // a league.
    const int league = TakeLeague(board);
    std::vector<Row> rows;
    AddPlayers(call, board, rows);
    // Looking at a board can write to the database: GetStart notes when it began.
    if (const auto competition = m_competitions.find(board); competition != m_competitions.end())
        AddNeighbours(competition->second, Neighbours::HashText(board), GetStart(call, board, competition->second),
                      call.now, rows);
    std::sort(rows.begin(), rows.end(), [](const Row& one, const Row& other) {
        return one.score != other.score ? one.score > other.score : one.reachedAt < other.reachedAt;
    });
    // Leagues are sorted out last, and the order is kept, so places in the result count within the
    // league.
    if (league >= 0)
        std::erase_if(rows, [league](const Row& row) { return row.league != league; });
    return rows;
}

std::vector<Leaderboards::Row> Leaderboards::GetOwnRows(const ServerCall& call, const std::string& board) const {
    const auto competition = m_competitions.find(board);
    // A name that already carries a league isn't found here and goes on unchanged, so GetRows
    // picks the league that it names.
    const bool hasLeagues = competition != m_competitions.end() && competition->second.perDay.size() > 1;
    const int league = hasLeagues ? GetPlayedLeague(call, call.account, board) : 0;
    return GetRows(call, hasLeagues ? fmt::format("{}{}{}", board, LEAGUE, league) : board);
}

void Leaderboards::AddPlayers(const ServerCall& call, std::string_view board, std::vector<Row>& rows) {
    // Leaves out scores of 0, as AddNeighbours does. A player without points is therefore not on
    // the board, and FindPlayer gives the number of rows.
    auto query = call.database.Select(
        "SELECT playerId, displayName, value, reachedAt, id FROM statistics JOIN accounts ON account = id "
        "WHERE name = ? AND value > 0",
        board);
    while (query.Next())
        rows.push_back(
            {query.Text(0), query.Text(1), query.Double(2), query.Int(3), GetPlayedLeague(call, query.Int(4), board)});
}

// A board that never ends begins with its first player, so that the neighbours on it aren't years ahead. It begins anew
// when that was by a clock that was ahead: else the player would be alone on it until then.
int64_t Leaderboards::GetStart(const ServerCall& call, std::string_view board, const Competition& competition) {
    if (competition.start > 0)
        return competition.start;
    // With a head start of 300, a first call at 1000 stores 700, and a call at 5000 leaves it so.
    // Had the clock first shown 9000, the stored 8700 would lie ahead of 5000 and be replaced by
    // 4700.
    call.database.Run("INSERT INTO boards VALUES (?1, ?2) ON CONFLICT DO UPDATE SET start = ?2 WHERE start > ?3", board,
                      call.now - competition.headStart, call.now);
    auto query = call.database.Select("SELECT start FROM boards WHERE name = ?", board);
    return query.Next() ? query.Int(0) : call.now;
}

void Leaderboards::AddNeighbours(const Competition& competition, uint64_t name, int64_t start, int64_t now,
                                 std::vector<Row>& rows) const {
    // Time stands still for the neighbours at the end, so later calls find the final scores.
    const int64_t until = std::min(now, competition.end);
    if (until <= start)
        return;
    rows.reserve(rows.size() + Neighbours::COUNT);
    for (int number = 0; number < Neighbours::COUNT; ++number) {
        if (Neighbours::GetVillage(number) < competition.village)
            continue;
        const double days = m_neighbours.GetDaysPlayed(number, name, start, until);
        // A spread below 1 draws strengths towards 1: with 0.5, a strength of 4 counts as 2 and
        // one of 0.25 as 0.5.
        const double strength = std::pow(Neighbours::GetStrength(number, name), competition.spread);
        const int league = competition.perDay.size() > 1 ? Neighbours::GetLeague(number) : 0;
        // With 50 a day, 4 days, a growth of 1.5 and a strength of 1.1 this is 50 * 8 * 1.1 = 440.
        // The list needs an entry for each league that a neighbour can be in, or at() throws.
        const double points =
            competition.perDay.at(static_cast<size_t>(league)) * std::pow(days, competition.growth) * strength;
        // Rounds down, 440 to 400 with a grain of 100. Who hasn't earned one full grain yet is
        // left out.
        double score = std::floor(points / competition.grain) * competition.grain;
        if (score <= 0)
            continue;
        const auto reachedAfter = static_cast<int64_t>(days * DAY);
        // The time bonus comes after the factor and the rounding, so it is neither multiplied nor
        // cut to the grain. 400 with a factor of 10, reached after 300 of a countdown of 1000,
        // gives 4000 + 700.
        score = score * competition.factor +
                static_cast<double>(std::max<int64_t>(competition.countdown - reachedAfter, 0));
        rows.push_back(
            {Neighbours::GetPlayerId(number), m_neighbours.GetName(number), score, start + reachedAfter, league});
    }
}

// The highest one whose conditions the rank meets.
int Leaderboards::GetLeague(size_t rank, size_t size) const {
    // Ranks count from 0, and despite its name the percentage is a fraction. With limits of 1.0,
    // 0.2 and 3 players on a board of 50, rank 2 reaches league 2, rank 9 league 1 (9 < 10), and
    // rank 10 league 0.
    for (size_t league = m_leagues.size(); league > 0; --league) {
        const League& limits = m_leagues[league - 1];
        if (limits.players >= 1 ? rank < static_cast<size_t>(limits.players)
                                : static_cast<double>(rank) < limits.percent * static_cast<double>(size))
            return static_cast<int>(league) - 1;
    }
    return 0;
}

// The game counts places from the first row on, so that all before the player have to be in it.
std::string Leaderboards::GetPlayerLeaderboard(const ServerCall& call) const {
    const std::vector<Row> rows = GetOwnRows(call, GetBoardName(call));
    const size_t own = FindPlayer(call, rows);
    // At place 95 the player gets 95 + 1 + 10 = 106 rows; at place 20, or when not on the board,
    // 100.
    return WriteRows(rows, 0, own < rows.size() ? std::max(own + 1 + ROWS_BEHIND, FEWEST_ROWS) : FEWEST_ROWS);
}

std::string Leaderboards::GetLeaderboardByName(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const int limit = parameters.value("limit", -1);
    // Takes the board as named and doesn't choose the caller's league, unlike
    // GetPlayerLeaderboard. A negative start counts as 0, a negative or missing limit as none.
    return WriteRows(GetRows(call, GetBoardName(call)), static_cast<size_t>(std::max(parameters.value("start", 0), 0)),
                     limit < 0 ? std::string::npos : static_cast<size_t>(limit));
}

// Of all leagues: from a place on, or else around the player.
std::string Leaderboards::GetStatisticLeaderboard(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const std::vector<Row> rows = GetRows(call, GetBoardName(call));
    const size_t own = FindPlayer(call, rows);
    const size_t count = ReadNumber(parameters, "count", rows.size());
    // Half of the rows go before the player: at place 30 with a count of 20 they begin at 20, at
    // place 3 they begin at 0. Who isn't on the board gets no rows, because the first one then
    // lies behind the end.
    const size_t first = parameters.contains("start") ? ReadNumber(parameters, "start", rows.size())
                                                      : own - std::min(own, own < rows.size() ? count / 2 : 0);
    Json answer = Json::array();
    // Each row is a list of id, name, place from 0 and score. The score is capped first, since
    // converting a larger double to int is undefined.
    for (size_t i = first; i < rows.size() && i - first < count; ++i)
        answer.push_back(
            {rows[i].playerId, rows[i].name, i, static_cast<int>(std::min(rows[i].score, double{INT_MAX}))});
    return Answer(answer);
}

// The league in which the account plays on this board: the one reached in the competition before.
int Leaderboards::GetPlayedLeague(const ServerCall& call, int64_t account, std::string_view board) {
    // What was recorded for this board comes first. Without that, the last board that was settled
    // gives the league played in there, and any other board the one reached since. Who has neither
    // plays in league 0.
    auto query = call.database.Select(
        "SELECT coalesce((SELECT league FROM pastLeagues WHERE account = ?1 AND board = ?2), "
        "(SELECT CASE board WHEN ?2 THEN playedIn ELSE reached END FROM leagues WHERE account = ?1), 0)",
        account, board);
    // Needs no check: a SELECT without FROM gives exactly one row, and coalesce fills it.
    query.Next();
    return static_cast<int>(query.Int(0));
}

// The place is that among all leagues: it decides who rises.
std::string Leaderboards::GetPlayerTierAndRank(const ServerCall& call) const {
    const std::string board = GetBoardName(call);
    const std::vector<Row> rows = GetRows(call, board);
    return Answer({{"tier", GetPlayedLeague(call, call.account, board)},
                   {"rank", FindPlayer(call, rows)},
                   {"size", rows.size()}});
}

// At the end of a competition its places decide about the league in the next one, which is the answer. Asking again
// changes nothing.
std::string Leaderboards::UpdatePlayerLeaderboardTier(const ServerCall& call) const {
    const std::string board = GetBoardName(call);
    // Has to hold all leagues, as GetLeague measures the rank against the size of the whole board.
    const std::vector<Row> rows = GetRows(call, board);
    const size_t rank = FindPlayer(call, rows);
    // Who isn't on the board neither rises nor falls, and gets the league reached before, with a
    // rank equal to the size.
    if (rank < rows.size()) {
        // Keeps the league played in here, which GetPlayedLeague couldn't tell once a later board
        // has replaced the row in leagues. A record that exists is not overwritten.
        call.database.Run("INSERT OR IGNORE INTO pastLeagues VALUES (?, ?, ?)", call.account, board, rows[rank].league);
        // The right sides see the old row, so playedIn takes the league reached before. A row of
        // A, 0, 1 becomes B, 1, 2 when board B leads to league 2; asking for B again fails the
        // condition and moves nobody twice.
        call.database.Run(
            "INSERT INTO leagues VALUES (?1, ?2, 0, ?3) ON CONFLICT DO UPDATE "
            "SET board = ?2, playedIn = reached, reached = ?3 WHERE board <> ?2",
            call.account, board, GetLeague(rank, rows.size()));
    }
    // Read back instead of calculated, so that a repeated call gives the stored league even if the
    // rank has changed since.
    auto query = call.database.Select("SELECT reached FROM leagues WHERE account = ?", call.account);
    return Answer({{"tier", query.Next() ? query.Int(0) : 0}, {"rank", rank}, {"size", rows.size()}});
}

std::string Leaderboards::UpdatePlayerStatistics(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    for (const Json& update : parameters.at("statistics")) {
        const std::string name = update.at("StatisticName");
        const double value = update.at("Value");
        // Any other method, or none, lets the new value replace the old one, even a lower one.
        const bool keepsBest = update.value("AggregationMethod", Json()) == "Maximum";
        if (name.empty() || !std::isfinite(value))
            throw std::invalid_argument("A statistic needs a name and a number.");
        // An equal value keeps its old time, or sending a score again would lose the player's lead
        // over others with the same. With 50 stored, 40 is dropped under "Maximum" and taken
        // otherwise; 60 is taken in both cases.
        call.database.Run(
            "INSERT INTO statistics VALUES (?1, ?2, ?3, ?4) ON CONFLICT DO UPDATE SET value = ?3, reachedAt = ?4 "
            "WHERE value <> ?3 AND (value < ?3 OR NOT ?5)",
            call.account, name, value, call.now, keepsBest);
    }
    // Age is the time of the last change, not of the last report.
    call.database.Run(
        "DELETE FROM statistics WHERE account = ?1 AND name NOT IN "
        "(SELECT name FROM statistics WHERE account = ?1 ORDER BY reachedAt DESC LIMIT ?2)",
        call.account, STATISTIC_LIMIT);
    // Has to follow the deletion above, so that leagues of boards just dropped go with them.
    call.database.Run(
        "DELETE FROM pastLeagues WHERE account = ?1 AND board NOT IN (SELECT name FROM statistics WHERE account = ?1)",
        call.account);
    return Answer(true);
}

}  // namespace wendlow
