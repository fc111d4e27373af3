#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "messaging/inbox/InboxItemModel.h"
#include "messaging/inbox/InboxManager.h"
#include "rewards/kinds/CosmeticReward.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {

class InboxTest : public SmallEconomy {
protected:
    InboxTest() { StartEconomy(); }

    std::shared_ptr<InboxItemModel> Send(double wood, std::vector<std::string> tags = {}, int age = 0) {
        auto item = std::make_shared<InboxItemModel>();
        item->reward = std::make_shared<ResourceReward>("Wood", wood);
        item->tags = std::move(tags);
        item->awardTimestamp = START - age;
        inbox.AddInboxItem(item, InboxType::Default, nullptr, false);
        return item;
    }
    double Wood() { return resources.GetResourceAmount("Wood"); }

    InboxManager& inbox = InboxManager::instance();
    LogWatch log;  // nothing is shown here
};

TEST_F(InboxTest, GivesEachItemOnce) {
    const auto item = Send(10);
    EXPECT_TRUE(inbox.HasUnclaimedInboxItems());
    int claimed = 0;
    inbox.ClaimInboxItem(item, [&] { ++claimed; });
    log.Take();
    inbox.ClaimInboxItem(item, [&] { ++claimed; });
    EXPECT_EQ(log.Take(), "Cannot claim inbox item; inbox is null.");
    EXPECT_EQ(claimed, 1);
    EXPECT_EQ(Wood(), 10);
    EXPECT_FALSE(inbox.HasUnclaimedInboxItems());
}

TEST_F(InboxTest, ClaimAllLeavesWhatWantsADecision) {
    Send(10);
    Send(20);
    Send(40, {"GachaBox"});
    Send(80, {"GrantToEvent"});  // its goods would be lost here
    auto warp = std::make_shared<InboxItemModel>();
    warp->reward = std::make_shared<TimeWarpReward>();
    inbox.AddInboxItem(warp, InboxType::Default, nullptr, true);
    EXPECT_EQ(inbox.GetUnclaimedInboxItems().front(), warp);
    inbox.ClaimAndDisplayAllInboxItems();
    EXPECT_EQ(Wood(), 30);
    EXPECT_EQ(inbox.GetUnclaimedInboxItems().size(), 3u);
}

TEST_F(InboxTest, OldItemsAreClaimedForThePlayer) {
    Send(10, {}, InboxManager::PRUNE_AGE + 60);
    Send(20, {}, InboxManager::PRUNE_AGE - 60);
    inbox.initialized = false;
    RunRoutine(inbox, inbox.Initialize());
    scene.GetRoutines().ResumeFrame();
    EXPECT_EQ(Wood(), 0);
    for (int i = 0; i < 60; ++i) {
        NextFrame(0.1);
        scene.GetRoutines().ResumeFrame();
    }
    EXPECT_EQ(Wood(), 10);
}

TEST_F(InboxTest, TheBackendsInboxComesThroughItsText) {
    InboxModel model;
    auto item = std::make_shared<InboxItemModel>();
    item->reward = std::make_shared<ResourceReward>("Wood", 5);
    item->tags = {"AdminGrant"};
    model.inboxItems.push_back(item);
    const auto copy = model.Clone();
    ASSERT_TRUE(copy);
    ASSERT_EQ(copy->inboxItems.size(), 1u);
    EXPECT_TRUE(copy->inboxItems.front()->HasTag("AdminGrant"));
    EXPECT_EQ(copy->inboxItems.front()->reward->GetAmount(), item->reward->GetAmount());
    EXPECT_FALSE(InboxModel::Deserialize("{\"inboxItems\": [7"));
    log.Take();
    inbox.AddInboxItem(item, InboxType::Admin, nullptr, false);
    EXPECT_EQ(log.Take(), "Cannot add inbox item; inbox is null.");
}

using InboxViewsTest = ShellFixture;

TEST_F(InboxViewsTest, ADressFromALetterCanBePutOnAtOnce) {
    auto dress = std::make_shared<CosmeticReward>();
    dress->cosmeticName = CosmeticManager::instance().cosmeticConfigs.front()->name;
    dress->maxOwnedTier = 1;
    auto item = std::make_shared<InboxItemModel>();
    item->reward = dress;
    item->tags = {"Cosmetic"};
    InboxManager::instance().AddInboxItem(item, InboxType::Default, nullptr, false);
    InboxManager::instance().ClaimInboxItem(item);
    EXPECT_EQ(AwaitDialog(), "CosmeticUnlockDialog");
    PressBack();
    EXPECT_EQ(AwaitDialog(), "none") << "told once";
}

}  // namespace wendlow
