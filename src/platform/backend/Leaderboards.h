#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/backend/Neighbours.h"

namespace wendlow {

class EmbeddedBackend;
struct ServerCall;

// The backend's leaderboards: the players' statistics among the scores of their neighbours. Only those of the players
// are stored. All of it runs beside the main loop.
class Leaderboards {
public:
    struct Row {
        std::string playerId;
        std::string name;
        double score = 0;
        int64_t reachedAt = 0;
        int league = 0;  // in which the player competes
    };

    // `folder` holds what the backend knows: the title data, the neighbours, and in boards/ the competitions, a file
    // for each kind of them. There are no neighbours on other boards.
    explicit Leaderboards(const std::filesystem::path& folder);
    // Makes the server functions known to the game. The folder is read at the first call.
    static void Register(EmbeddedBackend& backend, const std::filesystem::path& folder);

    // From the first place on. Who reached a score earlier stands before others with it. Boards of a league are named
    // after that of the competition; the name alone stands for all leagues.
    std::vector<Row> GetRows(const ServerCall& call, std::string_view board) const;
    std::string GetPlayerLeaderboard(const ServerCall& call) const;
    std::string GetPlayerTierAndRank(const ServerCall& call) const;
    std::string UpdatePlayerLeaderboardTier(const ServerCall& call) const;

private:
    // Scores count in what a good player earns in a day.
    struct Competition {
        int64_t start = 0;      // 0: begins for each game of its own, when a player first sees the board
        int64_t headStart = 0;  // in that case: for how long the neighbours have played by then
        int64_t end = 0;
        std::vector<double> perDay;  // one for each league, or the only one
        double growth = 1;           // above 1: who has played longer earns more in a day
        double spread = 1;           // below 1: who plays much or well earns little more than others
        int grain = 1;               // scores are multiples of it
        int village = 1;             // from which on one takes part
        double factor = 1;           // what the game multiplies scores with
        int64_t countdown = 0;       // above 0: the game adds the seconds left of it when the score was reached
    };
    struct League {
        int players = 0;
        double percent = 0;
    };

    std::string GetLeaderboardByName(const ServerCall& call) const;
    std::string GetStatisticLeaderboard(const ServerCall& call) const;
    std::string UpdatePlayerStatistics(const ServerCall& call) const;

    // Those among whom the caller competes.
    std::vector<Row> GetOwnRows(const ServerCall& call, const std::string& board) const;
    static void AddPlayers(const ServerCall& call, std::string_view board, std::vector<Row>& rows);
    static int64_t GetStart(const ServerCall& call, std::string_view board, const Competition& competition);
    void AddNeighbours(const Competition& competition, uint64_t name, int64_t start, int64_t now,
                       std::vector<Row>& rows) const;
    // The one that the rank reaches.
    int GetLeague(size_t rank, size_t size) const;
    static int GetPlayedLeague(const ServerCall& call, int64_t account, std::string_view board);

    std::map<std::string, Competition, std::less<>> m_competitions;
    std::vector<League> m_leagues;  // from the lowest
    Neighbours m_neighbours;
};

}  // namespace wendlow
