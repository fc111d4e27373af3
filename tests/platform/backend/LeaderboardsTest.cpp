/*
 * Checks how players and the game's neighbours are ranked, with a fixture that writes two small
 * boards into a temporary folder and keeps scores in a database of its own. Tests put scores or
 * leagues straight into the tables, then ask for rows or a JSON answer at a time they pass in, so
 * nothing waits for a clock. Two tests load the shipped content instead and count the rows beyond
 * what a given effort earns. The last one needs no board and checks the neighbours' ids.
 */
#include "platform/backend/Leaderboards.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

#include "BuildPaths.h"
#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

namespace {

constexpr int64_t BEGIN = 1798174800, ONE_DAY = 86400, END = BEGIN + 2 * ONE_DAY;
constexpr double PER_DAY = 1000;

// A backend with one competition of two days, and the neighbours of the game.
class LeaderboardsTest : public testing::Test {
protected:
    LeaderboardsTest() {
        const std::filesystem::path content = WENDLOW_SOURCE_DIR "/content/backend";
        std::filesystem::create_directory(m_folder.path / "boards");
        std::filesystem::copy(content / "Neighbours.json", m_folder.path);
        // The stream is a temporary, so the file is complete on disk when the statement ends.
        // "Fair" has one daily score for everybody, "Cup" a list of four, one for each league from
        // Cup_Tier0 to Cup_Tier3.
        std::ofstream(m_folder.path / "boards/Fair.json") << nlohmann::json{
            {{"name", "Fair"}, {"start", BEGIN}, {"end", END}, {"perDay", PER_DAY}},
            {{"name", "Cup"}, {"start", BEGIN}, {"end", END}, {"perDay", {PER_DAY, PER_DAY, PER_DAY, PER_DAY}}}};
        std::ofstream(m_folder.path / "TitleData.json")
            << R"({"tieredLeaderboardData": {"tiers": [{"percent": 1}, {"percent": 0.4}, {"percent": 0.1}, {"players": 20}]}})";
        // The ids are given in this order, so ME is account 1 and RIVAL account 2; the tests rely
        // on these numbers.
        for (const char* player : {"ME", "RIVAL"})
            m_database.Run("INSERT INTO accounts (playerId) VALUES (?)", player);
        m_boards.emplace(m_folder.path);
    }

    std::vector<Leaderboards::Row> GetRows(int64_t now, std::string_view board = "Fair") {
        return m_boards->GetRows({m_database, 1, now, ""}, board);
    }
    void Score(int64_t account, double score, int64_t now) {
        m_database.Run("INSERT OR REPLACE INTO statistics VALUES (?, 'Fair', ?, ?)", account, score, now);
    }
    // From 0 (first) to 1.
    double GetPlace(int64_t now) {
        const auto rows = GetRows(now);
        // A player without a row gives rows.end() and so the place 1, behind everybody: a missing
        // score can't pass for a good place. With 50 rows and ME at index 5 the place is 0.1.
        const auto own = std::find_if(rows.begin(), rows.end(), [](const auto& row) { return row.playerId == "ME"; });
        return static_cast<double>(own - rows.begin()) / static_cast<double>(rows.size());
    }

    TemporaryFolder m_folder;
    // Stands after m_folder because the file lies in it: the folder has to exist before the
    // database opens and to outlive it. The constructor body fills the tables afterwards.
    Database m_database{m_folder.path / "backend.db",
                        {.schema = "CREATE TABLE accounts (id INTEGER PRIMARY KEY, playerId TEXT, displayName TEXT "
                                   "DEFAULT ''); CREATE TABLE statistics (account INTEGER, name TEXT, value REAL, "
                                   "reachedAt INTEGER, PRIMARY KEY (account, name)); CREATE TABLE leagues (account "
                                   "INTEGER PRIMARY KEY, board TEXT, playedIn INTEGER, reached INTEGER); "
                                   "CREATE TABLE pastLeagues (account INTEGER, board TEXT, league INTEGER, "
                                   "PRIMARY KEY (account, board)); "
                                   "CREATE TABLE boards (name TEXT PRIMARY KEY, start INTEGER);"}};
    std::optional<Leaderboards> m_boards;
};

}  // namespace

TEST_F(LeaderboardsTest, NeighboursPlayOnAndNeverLosePoints) {
    EXPECT_TRUE(GetRows(BEGIN).empty());
    std::map<std::string, double> before;
    std::string leader;
    int newLeaders = 0;
    for (int64_t now = BEGIN; now <= END; now += 1800) {
        const auto rows = GetRows(now);
        // The map holds everybody seen so far, so a board that loses a row fails here.
        EXPECT_GE(rows.size(), before.size());
        for (const auto& row : rows) {
            ASSERT_GE(row.score, before[row.playerId]);
            before[row.playerId] = row.score;
        }
        // The exchange hands out the former leader and the comparison sees the new one. The first
        // leader counts too, as the name starts empty, so more than 3 means at least three changes
        // at the top.
        if (!rows.empty())
            newLeaders += std::exchange(leader, rows[0].playerId) != leader;
    }
    EXPECT_GT(newLeaders, 3) << "the first place is fought for";
    EXPECT_EQ(GetRows(END)[0].score, GetRows(END + 90 * ONE_DAY)[0].score) << "what is over stays as it was";
}

TEST_F(LeaderboardsTest, AnHourADayLeadsIntoTheBestTenthAndTwoShortLooksIntoTheMiddle) {
    // An hour a day makes 2 * 1000 = 2000 points in two days; the 500 below replace them, as
    // account and name are the key of the table.
    Score(1, 2 * PER_DAY, END);
    EXPECT_LT(GetPlace(END), 0.1);
    Score(1, 0.5 * PER_DAY, END);
    EXPECT_GT(GetPlace(END), 0.35);
    EXPECT_LT(GetPlace(END), 0.65);
}

// Quests up there earn a diligent player 160 laurels a day, and one who looks in once 26.
TEST_F(LeaderboardsTest, TheSummitIsFoughtForWheneverThePlayerComes) {
    m_boards.emplace(WENDLOW_SOURCE_DIR "/content/backend");
    constexpr double LAUREL = 1e7;
    // This reading must leave no trace in the later ones: the days below are counted from END, the
    // time of the second reading.
    GetRows(END + 900 * ONE_DAY, "Starpeak");  // the player arrives with his clock ahead
    GetRows(END, "Starpeak");
    for (const int days : {7, 30, 60}) {
        const auto rows = GetRows(END + days * ONE_DAY, "Starpeak");
        // Scores hold 1e7 for each laurel. After 7 days 160 a day come to 160 * 7 * 1e7 = 1.12e10,
        // and 26 a day to 1.82e9.
        const auto countAhead = [&](double perDay) {
            return std::ranges::count_if(rows, [&](const auto& row) { return row.score > perDay * days * LAUREL; });
        };
        EXPECT_GE(countAhead(160), 3) << days;
        EXPECT_LE(countAhead(160), 20) << days;
        EXPECT_GT(countAhead(26), 60) << days;
        EXPECT_LT(countAhead(26), 150) << days;
    }
}

// 85,000 tokens is what three visits a day bring, 24,000 what a single one does. Whoever hardly stops has 580,000, and
// plays in the highest league from the second event on.
TEST_F(LeaderboardsTest, ALiveEventIsFoughtForInEachLeague) {
    m_boards.emplace(WENDLOW_SOURCE_DIR "/content/backend");
    constexpr double TOKEN = 1e7;
    for (const char* league : {"_Tier0", "_Tier1", "_Tier2", "_Tier3"}) {
        const auto rows = GetRows(1798470000, std::string("frostmere_event_progression_1") + league);
        const auto countAhead = [&](double tokens) {
            return std::ranges::count_if(rows, [&](const auto& row) { return row.score > tokens * TOKEN; });
        };
        EXPECT_GE(countAhead(85'000), 2) << league;
        EXPECT_LE(countAhead(85'000), 100) << league;
        // Strictly more, so in each league somebody has to stand between the two efforts.
        EXPECT_GT(countAhead(24'000), countAhead(85'000)) << league;
        if (league == std::string_view("_Tier3")) {
            EXPECT_GE(countAhead(580'000), 2);
            EXPECT_LE(countAhead(580'000), 10);
        }
    }
}

TEST_F(LeaderboardsTest, WhoReachesAScoreFirstStandsBeforeOthersWithIt) {
    // ME is written first and has the lower account, yet reached the score 100 seconds later. Only
    // the time can put RIVAL in front.
    Score(1, 1e6, BEGIN + 200);
    Score(2, 1e6, BEGIN + 100);
    EXPECT_EQ(GetRows(END)[0].playerId, "RIVAL");
    EXPECT_EQ(GetRows(END)[1].playerId, "ME");
}

TEST_F(LeaderboardsTest, EverybodyCompetesWithThoseOfHisLeague) {
    const auto readOwnBoard = [this] {
        const std::string parameters = nlohmann::json{{"leaderboardName", "Cup"}}.dump();
        return nlohmann::json::parse(m_boards->GetPlayerLeaderboard({m_database, 1, END, parameters})).at("value");
    };
    m_database.Run("INSERT INTO statistics VALUES (1, 'Cup', 1e9, ?)", END);
    // Both are read while ME is still in the lowest league. So ME is lowest[0] and the next
    // neighbour lowest[1], whereas top[0] is a neighbour already.
    const auto lowest = GetRows(END, "Cup_Tier0"), top = GetRows(END, "_TopTierCup_Tier3_1");
    size_t sum = 0;
    for (const char* league : {"Cup_Tier0", "Cup_Tier1", "Cup_Tier2", "Cup_Tier3"})
        sum += GetRows(END, league).size();
    EXPECT_EQ(sum, GetRows(END, "Cup").size());
    EXPECT_EQ(lowest[0].playerId, "ME");
    EXPECT_EQ(readOwnBoard()[2], lowest[1].playerId + '|' + lowest[1].name);
    // League 3 reached in another competition moves ME to the top league of this one. The same
    // place in the answer then has to show the leader read before ME came.
    m_database.Run("INSERT INTO leagues VALUES (1, 'Former cup', 0, 3)");
    EXPECT_EQ(readOwnBoard()[2], top[0].playerId + '|' + top[0].name);
}

TEST_F(LeaderboardsTest, TheEndOfACompetitionDecidesAboutTheLeagueInTheNextOne) {
    const auto getLeague = [this](auto function, const char* board) {
        const std::string parameters = nlohmann::json{{"leaderboardName", board}}.dump();
        const std::string answer = (*m_boards.*function)({m_database, 1, END, parameters});
        return nlohmann::json::parse(answer).at("value").at("tier").get<int>();
    };
    // One auto for both names requires one type, so the two functions have to keep the same
    // signature.
    const auto get = &Leaderboards::GetPlayerTierAndRank, update = &Leaderboards::UpdatePlayerLeaderboardTier;
    Score(1, 1e6, END);
    EXPECT_EQ(getLeague(get, "Fair"), 0) << "it is the first one";
    EXPECT_EQ(getLeague(update, "Fair"), 3);
    // The score is now almost nothing, but the league was decided by the first update and must not
    // be worked out again.
    Score(1, 1, END);
    EXPECT_EQ(getLeague(update, "Fair"), 3) << "told once more, late";
    EXPECT_EQ(getLeague(get, "Fair"), 0);
    EXPECT_EQ(getLeague(get, "NextFair"), 3);
    // As if the next competition were over as well. The row in leagues no longer speaks of "Fair",
    // and its league 0 must still be told.
    m_database.Run("UPDATE leagues SET board = 'NextFair', playedIn = 3, reached = 1");
    EXPECT_EQ(getLeague(get, "Fair"), 0) << "what is past stays as it was";
}

TEST(Neighbours, AreKnownByTheirIds) {
    for (int number = 0; number < Neighbours::COUNT; ++number)
        ASSERT_EQ(Neighbours::Find(Neighbours::GetPlayerId(number)), number);
    // Unknown ids have to give no number at all, even when they have sixteen characters.
    for (const char* stranger : {"", "0000000000000001", "ZZZZZZZZZZZZZZZZ", "E220A8397B1DFFFF"})
        EXPECT_EQ(Neighbours::Find(stranger), std::nullopt) << stranger;
}

}  // namespace wendlow
