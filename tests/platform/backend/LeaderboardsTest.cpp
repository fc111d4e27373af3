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

constexpr int64_t START = 1798174800, DAY = 86400, END = START + 2 * DAY;
constexpr double PER_DAY = 1000;

// A backend with one competition of two days, and the neighbours of the game.
class LeaderboardsTest : public testing::Test {
protected:
    LeaderboardsTest() {
        const std::filesystem::path content = WENDLOW_SOURCE_DIR "/content/backend";
        std::filesystem::create_directory(m_folder.path / "boards");
        std::filesystem::copy(content / "Neighbours.json", m_folder.path);
        std::ofstream(m_folder.path / "boards/Fair.json")
            << nlohmann::json{{{"name", "Fair"}, {"start", START}, {"end", END}, {"perDay", PER_DAY}}};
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
                                   "reachedAt INTEGER, PRIMARY KEY (account, name));"}};
    std::optional<Leaderboards> m_boards;
};

}  // namespace

TEST_F(LeaderboardsTest, NeighboursPlayOnAndNeverLosePoints) {
    EXPECT_TRUE(GetRows(START).empty());
    std::map<std::string, double> before;
    std::string leader;
    int newLeaders = 0;
    for (int64_t now = START; now <= END; now += 1800) {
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
    EXPECT_EQ(GetRows(END)[0].score, GetRows(END + 90 * DAY)[0].score) << "what is over stays as it was";
}

TEST_F(LeaderboardsTest, AnHourADayLeadsIntoTheBestTenthAndTwoShortLooksIntoTheMiddle) {
    Score(1, 2 * PER_DAY, END);
    EXPECT_LT(GetPlace(END), 0.1);
    Score(1, 0.5 * PER_DAY, END);
    EXPECT_GT(GetPlace(END), 0.35);
    EXPECT_LT(GetPlace(END), 0.65);
}

TEST_F(LeaderboardsTest, WhoReachesAScoreFirstStandsBeforeOthersWithIt) {
    Score(1, 1e6, START + 200);
    Score(2, 1e6, START + 100);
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

TEST(Neighbours, AreKnownByTheirIds) {
    for (int number = 0; number < Neighbours::COUNT; ++number)
        ASSERT_EQ(Neighbours::Find(Neighbours::GetPlayerId(number)), number);
    for (const char* stranger : {"", "0000000000000001", "ZZZZZZZZZZZZZZZZ", "E220A8397B1DFFFF"})
        EXPECT_EQ(Neighbours::Find(stranger), std::nullopt) << stranger;
}

}  // namespace wendlow
