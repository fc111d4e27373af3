#include "content/localization/LocalizationManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "leaderboards/LeaderboardDialogs.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/EventWinnersDialogs.h"
#include "leaderboards/views/TieredLeaderboardDialog.h"
#include "platform/Platform.h"
#include "progression/statistics/StatisticManager.h"
#include "social/guilds/PlayerProfileModel.h"
#include "social/profiles/ProfileManager.h"
#include "tests/events/UserEventPlay.h"
#include "ui/lists/RollingCellLayout.h"

namespace wendlow {
namespace {

class EventLeaguesTest : public UserEventPlayTest {
protected:
    static bool IsSeen(const Component& dialog, std::string_view name) {
        const SceneObject* object = dialog.GetObject().FindDescendant(name);
        return object && object->IsActiveInHierarchy();
    }
    static std::string ReadText(const Component& dialog, std::string_view name) {
        return IsSeen(dialog, name) ? dialog.GetObject().FindDescendant(name)->GetComponent<Label>()->GetText() : "";
    }
    static std::string GetNoAnswerText() {
        return LocalizationManager::instance().GetText("LeaderboardDialog_NoAnswer");
    }
};

TEST_F(EventLeaguesTest, ThePagesLeadThereAndBack) {
    Travel(FIRST);
    const TieredLeaderboardDialog* dialog = DialogHelper::DisplayTieredLeaderboardDialog(true);
    ASSERT_NE(dialog, nullptr);
    const std::string pages[]{"eventLeaderboardPage", "tieredRewardsPage", "topTierLeaderboardPage"};
    const auto expectPage = [&](size_t page) {
        EXPECT_TRUE(RunUntil([&] { return IsSeen(*dialog, page == 2 ? "prevButton" : "nextButton"); }, 5)) << page;
        for (size_t i = 0; i < 3; ++i)
            EXPECT_EQ(IsSeen(*dialog, pages[i]), i == page) << page;
        EXPECT_EQ(IsSeen(*dialog, "prevButton"), page > 0);
        EXPECT_EQ(IsSeen(*dialog, "nextButton"), page < 2);
        EXPECT_EQ(IsSeen(*dialog, "refreshButton"), page != 1);
    };
    Do("run 1");
    expectPage(0);
    for (const size_t page : {1, 2, 1, 0}) {
        Do(page == 2 || (page == 1 && IsSeen(*dialog, pages[0])) ? "tap nextButton" : "tap prevButton");
        expectPage(page);
    }
}

TEST_F(EventLeaguesTest, WhoeverDidWellTravelsInAHigherLeagueNextTime) {
    Travel(FIRST);
    ResourceManager::instance().ModifyResourceAmount("LeaderboardToken", 100000);
    UserEventResult result;
    const Connection paid = UserEventManager::eventPaidEvent.Subscribe([&](const UserEventResult& it) { result = it; });
    Return();
    Kill(7 * 86400);
    ASSERT_TRUE(RunUntil([&] { return !result.scheduleConfigName.empty(); }));
    EXPECT_TRUE(result.hasLeagues);
    EXPECT_GT(result.currentTier, result.previousTier);
    EXPECT_EQ(ProfileManager::instance().GetPlayerProfile()->leaderboardTier, result.currentTier)
        << "guilds may ask for it";
    EXPECT_EQ(StatisticManager::instance().GetStatisticCareerValue("TimesAchievedLeaderboardTier_" +
                                                                   std::to_string(result.currentTier)),
              1);
}

// Of equal scores the earlier one ranks higher, however often its player comes back.
TEST_F(EventLeaguesTest, WhoeverLooksInAgainKeepsHisPlace) {
    const auto readScore = [this] {
        const LeaderboardModel* board = nullptr;
        RunUntil([&] {
            board = LeaderboardManager::instance().GetLeaderboardModel(
                ProgressionLeaderboardManager::instance().GetLeaderboardName(true, true), false);
            return board && board->currentUserEntry;
        });
        return board && board->currentUserEntry ? board->currentUserEntry->score : 0;
    };
    Travel(FIRST);
    ResourceManager::instance().ModifyResourceAmount("LeaderboardToken", 100);
    const double score = readScore();
    EXPECT_GT(score, 0);
    Return();
    Kill(3600);
    Travel(FIRST);
    Do("run 20");
    EXPECT_EQ(readScore(), score);

    // What the backend hasn't heard of is told then.
    Platform::Current().dispatcher.SetFault("backend/updatePlayerStatistics", {.times = -1});
    ResourceManager::instance().ModifyResourceAmount("LeaderboardToken", 100);
    Return();
    Kill(3600);
    Travel(FIRST);
    EXPECT_TRUE(RunUntil([&] { return readScore() > score; }));
}

TEST_F(EventLeaguesTest, ABoardThatCannotBeReadIsNotCalledEmpty) {
    Travel(FIRST);
    Platform::Current().dispatcher.SetFault("backend/getPlayerLeaderboard", {.times = -1});
    const TieredLeaderboardDialog* dialog = DialogHelper::DisplayTieredLeaderboardDialog(true);
    ASSERT_NE(dialog, nullptr);
    Do("run 60");
    ASSERT_EQ(ReadText(*dialog, "statusText"), GetNoAnswerText());

    // The player's own place is looked up after each score.
    Platform::Current().dispatcher.ClearFaults();
    ResourceManager::instance().ModifyResourceAmount("LeaderboardToken", 100);
    const std::string board = ProgressionLeaderboardManager::instance().GetLeaderboardName(true, true);
    ASSERT_TRUE(RunUntil([&] { return LeaderboardManager::instance().GetPosition(board) > 0; }));
    EXPECT_EQ(ReadText(*dialog, "statusText"), GetNoAnswerText());
}

TEST_F(EventLeaguesTest, TheHighestLeagueIsShownWithoutThePlayersPlace) {
    Travel(FIRST);
    Platform::Current().dispatcher.SetFault("backend/getPlayerLeaderboard", {.times = -1});
    const TieredLeaderboardDialog* dialog = DialogHelper::DisplayTieredLeaderboardDialog(true);
    ASSERT_NE(dialog, nullptr);
    const SceneObject* page = dialog->GetObject().FindDescendant("topTierLeaderboardPage");
    ASSERT_NE(page, nullptr);
    EXPECT_TRUE(RunUntil([&] { return page->GetComponentInChildren<RollingCellLayout>(true)->GetRowCount() > 0; }));
}

// However long the backend is silent, the player isn't left waiting.
TEST_F(EventLeaguesTest, TheHallOfFameOpensWithoutAnAnswer) {
    Kill(7 * 86400);
    Fault fault;
    fault.times = -1;
    Platform::Current().dispatcher.SetFault("backend/getLeaderboardByName", fault);
    const HallOfFameDialog* dialog = DialogHelper::DisplayHallOfFame(true);
    ASSERT_NE(dialog, nullptr);
    EXPECT_TRUE(IsSeen(*dialog, "loadingAnimation"));
    EXPECT_TRUE(RunUntil([&] { return IsSeen(*dialog, "emptyText"); }));
    EXPECT_FALSE(IsSeen(*dialog, "loadingAnimation"));
    EXPECT_EQ(ReadText(*dialog, "emptyText"), GetNoAnswerText());
}

}  // namespace
}  // namespace wendlow
