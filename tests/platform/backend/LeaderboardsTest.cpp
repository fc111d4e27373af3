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
        std::ofstream(m_folder.path / "boards/Fair.json")
            << nlohmann::json{{{"name", "Fair"}, {"start", BEGIN}, {"end", END}, {"perDay", PER_DAY}}};
        std::ofstream(m_folder.path / "TitleData.json")
            << R"({"tieredLeaderboardData": {"tiers": [{"percent": 1}, {"percent": 0.1}, {"players": 20}]}})";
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
        const auto own = std::find_if(rows.begin(), rows.end(), [](const auto& row) { return row.playerId == "ME"; });
        return static_cast<double>(own - rows.begin()) / static_cast<double>(rows.size());
    }

    TemporaryFolder m_folder;
    Database m_database{m_folder.path / "backend.db",
                        {.schema = "CREATE TABLE accounts (id INTEGER PRIMARY KEY, playerId TEXT, displayName TEXT "
                                   "DEFAULT ''); CREATE TABLE statistics (account INTEGER, name TEXT, value REAL, "
                                   "reachedAt INTEGER, PRIMARY KEY (account, name)); CREATE TABLE leagues (account "
                                   "INTEGER PRIMARY KEY, board TEXT, playedIn INTEGER, reached INTEGER); "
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
        EXPECT_GE(rows.size(), before.size());
        for (const auto& row : rows) {
            ASSERT_GE(row.score, before[row.playerId]);
            before[row.playerId] = row.score;
        }
        if (!rows.empty())
            newLeaders += std::exchange(leader, rows[0].playerId) != leader;
    }
    EXPECT_GT(newLeaders, 3) << "the first place is fought for";
    EXPECT_EQ(GetRows(END)[0].score, GetRows(END + 90 * ONE_DAY)[0].score) << "what is over stays as it was";
}

TEST_F(LeaderboardsTest, AnHourADayLeadsIntoTheBestTenthAndTwoShortLooksIntoTheMiddle) {
    Score(1, 2 * PER_DAY, END);
    EXPECT_LT(GetPlace(END), 0.1);
    Score(1, 0.5 * PER_DAY, END);
    EXPECT_GT(GetPlace(END), 0.35);
    EXPECT_LT(GetPlace(END), 0.65);
}

// Quests up there earn a diligent player 130 laurels a day, and one who looks in twice 85.
TEST_F(LeaderboardsTest, TheSummitIsFairWheneverThePlayerComes) {
    m_boards.emplace(WENDLOW_SOURCE_DIR "/content/backend");
    constexpr double LAUREL = 1e7;
    GetRows(END, "Starpeak");  // the player arrives
    for (const int days : {7, 30}) {
        const auto rows = GetRows(END + days * ONE_DAY, "Starpeak");
        const auto getPlace = [&](double perDay) {
            const auto ahead =
                std::ranges::count_if(rows, [&](const auto& row) { return row.score > perDay * days * LAUREL; });
            return static_cast<double>(ahead) / static_cast<double>(rows.size());
        };
        EXPECT_LT(getPlace(130), 0.15) << days;
        EXPECT_GT(getPlace(85), 0.3) << days;
        EXPECT_LT(getPlace(85), 0.65) << days;
    }
}

TEST_F(LeaderboardsTest, WhoReachesAScoreFirstStandsBeforeOthersWithIt) {
    Score(1, 1e6, BEGIN + 200);
    Score(2, 1e6, BEGIN + 100);
    EXPECT_EQ(GetRows(END)[0].playerId, "RIVAL");
    EXPECT_EQ(GetRows(END)[1].playerId, "ME");
}

TEST_F(LeaderboardsTest, LeaguesShareTheBoardOutAmongThemselves) {
    const auto all = GetRows(END);
    const auto top = GetRows(END, "_TopTierFair_Tier2_1"), middle = GetRows(END, "Fair_Tier1"),
               lowest = GetRows(END, "Fair_Tier0");
    ASSERT_EQ(top.size(), 20u);
    EXPECT_EQ(top[0].playerId, all[0].playerId);
    EXPECT_EQ(middle[0].playerId, all[20].playerId);
    EXPECT_EQ(top.size() + middle.size() + lowest.size(), all.size());
}

TEST_F(LeaderboardsTest, TheEndOfACompetitionDecidesAboutTheLeagueInTheNextOne) {
    const auto getLeague = [this](auto function, const char* board) {
        const std::string parameters = nlohmann::json{{"leaderboardName", board}}.dump();
        const std::string answer = (*m_boards.*function)({m_database, 1, END, parameters});
        return nlohmann::json::parse(answer).at("value").at("tier").get<int>();
    };
    const auto get = &Leaderboards::GetPlayerTierAndRank, update = &Leaderboards::UpdatePlayerLeaderboardTier;
    Score(1, 1e6, END);
    EXPECT_EQ(getLeague(get, "Fair"), 0) << "it is the first one";
    EXPECT_EQ(getLeague(update, "Fair"), 0);
    Score(1, 1, END);
    EXPECT_EQ(getLeague(update, "Fair"), 0) << "told once more, late";
    EXPECT_EQ(getLeague(get, "NextFair"), 2);
}

TEST(Neighbours, AreKnownByTheirIds) {
    for (int number = 0; number < Neighbours::COUNT; ++number)
        ASSERT_EQ(Neighbours::Find(Neighbours::GetPlayerId(number)), number);
    for (const char* stranger : {"", "0000000000000001", "ZZZZZZZZZZZZZZZZ", "E220A8397B1DFFFF"})
        EXPECT_EQ(Neighbours::Find(stranger), std::nullopt) << stranger;
}

}  // namespace wendlow
