#include "engine/reflection/ValueType.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/statistics/StatisticName.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/profiles/ProfileManager.h"
#include "social/trade/TradeManager.h"
#include "tests/events/UserEventPlay.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {
namespace {

class EventTradeTest : public UserEventPlayTest {
protected:
    static TradeManager& Trade() { return TradeManager::instance(); }
    void JoinGuild() {
        Village().prestigeModel.prestigeLevel = 4;
        GuildManager& guilds = GuildManager::instance();
        std::shared_ptr<GuildServerModel> found;
        const Connection searched = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& all, const GuildModel&) {
                for (const auto& guild : all)
                    if (GuildManager::CanJoinGuildWithoutApplication(guild.get()) &&
                        guild->currentCapacity < guild->maxCapacity)
                        found = guild;
            });
        guilds.QueueQueryGuildsForApplicationRequest({});
        ASSERT_TRUE(RunUntil([&] { return found != nullptr; }));
        guilds.QueueJoinPublicGuildWithoutApplicationRequest(*found);
        Do("run 5");
        guilds.QueueGetCurrentPlayerGuildRequest();
        ASSERT_TRUE(RunUntil([&] { return guilds.BelongsToGuild(); }));
    }
    static int CountLetters() {
        return static_cast<int>(
            std::ranges::count_if(InboxManager::instance().GetUnclaimedInboxItems(),
                                  [](const auto& letter) { return letter->HasTag(InboxTag::TRADE_DONATION); }));
    }
};

TEST_F(EventTradeTest, GuildsAndProfilesSpeakOfTheVillage) {
    const auto read = [] {
        const PublicPlayerProfileModel profile;
        return ProfileManager::GetFormattedPlayerProfileValue(profile, "commonWorkersUnlockedCount") + " " +
               ProfileManager::GetFormattedPlayerProfileValue(profile, "skinsUnlockedCount") + " " +
               std::to_string(GuildManager::GetMaximumPlayerLevelRequired());
    };
    const std::string atHome = read();
    EXPECT_EQ(atHome, "0/4 0/10 12");
    Travel(FIRST);
    EXPECT_EQ(read(), atHome);
}

// Whatever was given for the event arrives there, also when it came while the player was in his village and the game
// ended.
TEST_F(EventTradeTest, PortraitsOfALiveEventArriveInIt) {
    JoinGuild();
    Travel(FIRST);
    ASSERT_TRUE(Trade().IsEnabledAndUnlocked());
    const WorkerConfig& helper = *WorkerManager::instance().GetWorkerConfigsByRarity(WorkerRarity::Common).front();
    const auto wish = Trade().TryCreateTradeRequest(std::make_shared<WorkerCardReward>(helper.name, 1), 12);
    ASSERT_NE(wish, nullptr);
    EXPECT_EQ(wish->originEventScheduleName, FIRST);
    Do("run 5");
    Return();
    Do("away 28000");
    Do("run 70");
    EXPECT_EQ(CountLetters(), 0);
    Kill();
    Travel(FIRST);
    EXPECT_TRUE(RunUntil([] { return CountLetters() > 0; }));
    const std::string id = Trade().GetTradeRequests()->begin()->first;
    EXPECT_EQ(CountLetters(), Trade().GetTradeRequestById(id)->quantityReceived);
}

// What is given there counts in the village, too.
TEST_F(EventTradeTest, ANewDayInALiveEventAllowsNewPresents) {
    StatisticManager::instance().ModifyStatistic(StatisticName::TRADE_REQUEST_DONATIONS, 20, GameMode::Default);
    Travel(FIRST);
    Do("run 3");
    EXPECT_EQ(Trade().GetNumDonationsMadeToday(), 20);
    Do("away 86400");
    Do("run 3");
    ASSERT_EQ(Do("value event active"), "1");
    EXPECT_EQ(Trade().GetNumDonationsMadeToday(), 0);
}

// A present that nobody wants comes back to where it was taken from.
TEST_F(EventTradeTest, ARefusedPortraitOfALiveEventComesBackInIt) {
    JoinGuild();
    Travel(FIRST);
    const std::string helper = WorkerManager::instance().GetWorkerConfigsByRarity(WorkerRarity::Common).front()->name;
    WorkerManager::instance().SetWorkerCards(helper, 10);
    auto wish = std::make_shared<TradeRequestModel>();
    wish->requesterId = "SOMEBODY";
    wish->requestId = "1";
    wish->originEventScheduleName = FIRST;
    wish->quantityRequested = 5;
    wish->expireTime = static_cast<int64_t>(Clock::Current().GetUtcTime()) + 3600;
    wish->tradable = std::make_shared<WorkerCardReward>(helper, 1);
    Trade().OfferDonation(wish, 1);
    auto* question = dynamic_cast<GuildConfirmDialog*>(ViewManager::instance().activeDialog());
    ASSERT_NE(question, nullptr);
    question->OnAcceptButtonClick();
    ASSERT_TRUE(Trade().IsDonating());
    Return();
    Kill();
    Travel(FIRST);
    EXPECT_TRUE(RunUntil([] { return !Trade().IsDonating(); }));
    EXPECT_EQ(WorkerManager::instance().GetWorkerCardsInSchedule(helper, FIRST), 10);
}

}  // namespace
}  // namespace wendlow
