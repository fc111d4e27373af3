#include "social/guilds/GuildManager.h"

#include <fmt/format.h>

#include <random>

#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/app/StateValues.h"
#include "platform/Platform.h"
#include "shop/ShopItemKinds.h"
#include "social/profiles/ProfileManager.h"
#include "tests/social/GuildPlay.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {
namespace {

class GuildManagerTest : public ShellFixture {
protected:
    void SetUp() override {
        ShellFixture::SetUp();
        UserManager::instance().GetUser()->prestigeModel.prestigeLevel = Guilds().config->unlockOnPlayerLevel;
        connections += GuildManager::requestFailedEvent.Subscribe(
            [this](GuildOperation operation, const std::string& message) { failures[operation] = message; });
        ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    }
    static GuildManager& Guilds() { return GuildManager::instance(); }
    static bool IsIdle() {
        for (const Enumerator& operation : Type::Of<GuildOperation>().GetEnumerators())
            if (Guilds().IsQueued(static_cast<GuildOperation>(operation.value)) ||
                !Guilds().CanSend(static_cast<GuildOperation>(operation.value)))
                return false;
        return true;
    }
    void FetchGuild() {
        Guilds().QueueGetCurrentPlayerGuildRequest();
        ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    }
    std::shared_ptr<GuildServerModel> FindGuild(bool isPublic) {
        std::shared_ptr<GuildServerModel> found;
        const Connection search = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& guilds, const GuildModel&) {
                for (const auto& guild : guilds)
                    if (guild->isPublic == isPublic && guild->currentCapacity < guild->maxCapacity &&
                        guild->minPlayerLevel <= 1 && guild->minLeaderboardTier == 0)
                        found = guild;
            });
        Guilds().QueueQueryGuildsForApplicationRequest({});
        RunUntil([&] { return found != nullptr; });
        return found;
    }
    // As the page does it that sells it.
    void Found(std::string_view name) {
        ResourceManager::instance().ModifyResourceAmount(ResourceName::PREMIUM,
                                                         -Guilds().GetCreateGuildShopItem()->resourceCostAmount, false);
        Guilds().QueueCreateGuildRequest(name, nullptr);
    }
    static double GetGold() { return ResourceManager::instance().GetResourceAmount(ResourceName::PREMIUM); }
    static double CountMembers() { return StateValues::Get("guild", "members").value_or(-1); }

    OrderedMap<GuildOperation, std::string> failures;  // what the player was told
    Connections connections;
};

TEST_F(GuildManagerTest, APlayerJoinsAnOpenGuildAndLeavesIt) {
    const auto guild = FindGuild(true);
    ASSERT_TRUE(guild);
    Guilds().QueueJoinPublicGuildWithoutApplicationRequest(*guild);
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    FetchGuild();
    EXPECT_EQ(Guilds().GetGuildEntityId(), guild->entityId);
    EXPECT_GT(CountMembers(), 1);
    EXPECT_TRUE(Guilds().GetGuildServerModel()->GetGuildMemberModel(PlayFabManager::instance().playFabId));
    EXPECT_FALSE(Guilds().IsAdminOfGuild());
    ASSERT_TRUE(ProfileManager::instance().GetGuild());
    EXPECT_EQ(ProfileManager::instance().GetGuild()->guildId, guild->entityId);

    Guilds().QueueLeaveCurrentGuildRequest();
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    EXPECT_EQ(CountMembers(), 0);
    EXPECT_FALSE(ProfileManager::instance().GetGuild());
    EXPECT_TRUE(failures.empty());
}

TEST_F(GuildManagerTest, AnApplicationIsKnownUntilItIsTakenBack) {
    const auto guild = FindGuild(false);
    ASSERT_TRUE(guild);
    Guilds().QueueSendGuildApplicationRequest(*guild);
    ASSERT_TRUE(RunUntil([] { return !Guilds().playerApplications.empty(); }));
    Guilds().QueueGetPlayerMembershipOpportunitiesRequest();
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    ASSERT_EQ(Guilds().playerApplications.size(), 1U);
    const GuildApplicationModel application = *Guilds().playerApplications[0];
    EXPECT_EQ(application.guildName, guild->name);
    EXPECT_GT(application.expirationTimestamp, 0);
    Guilds().QueueCancelGuildApplicationRequest(application);
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    EXPECT_TRUE(Guilds().playerApplications.empty());
}

TEST_F(GuildManagerTest, AGuildIsPaidOnceAndOnlyWhenThereIsOne) {
    const double price = Guilds().GetCreateGuildShopItem()->resourceCostAmount;
    ResourceManager::instance().ModifyResourceAmount(ResourceName::PREMIUM, 5 * price, false);
    const double gold = GetGold();

    bool isNameTaken = false;
    connections += GuildManager::onGuildModelCreatedSuccessEvent.Subscribe(
        [&](bool, bool nameTaken, bool, bool) { isNameTaken |= nameTaken; });
    Found(FindGuild(true)->name);
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    EXPECT_TRUE(isNameTaken);
    EXPECT_EQ(GetGold(), gold);

    BreakDown("createGuild", Fault::Kind::Fail);
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([this] { return failures.contains(GuildOperation::CreateGuild) && IsIdle(); }));
    EXPECT_EQ(GetGold(), gold);

    BreakDown("createGuild", Fault::Kind::LoseReply);
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    Platform::Current().dispatcher.ClearFaults();
    FetchGuild();
    EXPECT_EQ(GetGold(), gold - price);
    EXPECT_TRUE(Guilds().IsAdminOfGuild());
    EXPECT_EQ(CountMembers(), 1);
}

// The neighbours may have let him in on an older application while he was paying.
TEST_F(GuildManagerTest, APriceIsReturnedWhenAnotherGuildWasFaster) {
    const double price = Guilds().GetCreateGuildShopItem()->resourceCostAmount;
    ResourceManager::instance().ModifyResourceAmount(ResourceName::PREMIUM, 5 * price, false);
    const double gold = GetGold();
    const auto guild = FindGuild(true);
    ASSERT_TRUE(guild);
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    Platform::Current().backend->ExecuteFunction("joinGuildWithoutApplication",
                                                 R"({"guildId": ")" + guild->entityId + "\"}", nullptr, nullptr);
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    EXPECT_EQ(Guilds().GetGuildEntityId(), guild->entityId);
    EXPECT_EQ(GetGold(), gold);
}

// While the first request is under way the page gives up waiting, and the player tries again.
TEST_F(GuildManagerTest, OneGuildIsPaidForOnce) {
    const double price = Guilds().GetCreateGuildShopItem()->resourceCostAmount;
    ResourceManager::instance().ModifyResourceAmount(ResourceName::PREMIUM, 5 * price, false);
    const double gold = GetGold();
    BreakDown("createGuild", Fault::Kind::Stall, 1);
    Found("Green Valley");
    Run(60 * 5);
    Found("Green Valley");
    Found("Red Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    FetchGuild();
    EXPECT_EQ(Guilds().GetGuildServerModel()->name, "Green Valley");
    EXPECT_EQ(GetGold(), gold - price);
}

TEST_F(GuildManagerTest, AnAnswerFromBeforeLeavingDoesNotBringTheGuildBack) {
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    Fault fault;
    fault.kind = Fault::Kind::Late;
    fault.frames = 60;
    Platform::Current().dispatcher.SetFault("backend/getCurrentPlayerGuild", fault);
    Guilds().QueueGetCurrentPlayerGuildRequest();
    Run();
    Guilds().QueueLeaveCurrentGuildRequest();
    Run();
    Guilds().QueueLeaveCurrentGuildRequest();  // tapped again
    ASSERT_TRUE(RunUntil([] { return !Guilds().BelongsToGuild(); }));
    EXPECT_FALSE(Guilds().IsQueued(GuildOperation::LeaveCurrentGuild)) << "it would leave the next guild";
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    EXPECT_FALSE(Guilds().BelongsToGuild());
}

TEST_F(GuildManagerTest, WhoLeavesAndHearsNothingOfItIsNotToldThatHeWasSentAway) {
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    Guilds().MarkGuildAsSeen();
    BreakDown("leaveGuild", Fault::Kind::LoseReply);
    Guilds().QueueLeaveCurrentGuildRequest();
    ASSERT_TRUE(RunUntil([] { return !Guilds().BelongsToGuild(); }));
    EXPECT_FALSE(Guilds().IsGuildUnseen());
}

TEST_F(GuildManagerTest, AnInvitationThatCannotBeSentIsNoSuccess) {
    const auto other = FindGuild(true);
    ASSERT_TRUE(other);
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    std::string busyNeighbour;
    const Connection seen = GuildManager::onGetGuildProfileModelSuccessEvent.Subscribe(
        [&](const std::shared_ptr<PublicGuildProfileModel>& guild) {
            busyNeighbour = guild->GetGuildMembers().front()->playFabId();
        });
    Guilds().QueueGetGuildProfileRequest(other->GetGuild());
    ASSERT_TRUE(RunUntil([&] { return !busyNeighbour.empty(); }));
    std::string answer;
    const Connection answered = GuildManager::onSendGuildInviteSuccessEvent.Subscribe(
        [&](bool success, bool isAdmin) { answer = fmt::format("{} {}", success, isAdmin); });
    Guilds().QueueSendGuildInviteRequest(busyNeighbour);
    ASSERT_TRUE(RunUntil([] { return IsIdle(); }));
    EXPECT_EQ(answer, "false true");
    EXPECT_FALSE(failures.contains(GuildOperation::SendGuildInvite)) << "told twice";
    EXPECT_TRUE(Guilds().GetGuildServerModel()->invites.empty());
}

// Whatever the player asked for: he hears that it failed, and may ask again.
TEST_F(GuildManagerTest, EveryFailureIsToldInWords) {
    Found("Green Valley");
    ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild() && IsIdle(); }));
    const GuildModel guild = Guilds().GetGuildServerModel()->GetGuild();
    PublicGuildProfileModel openGuild = *Guilds().GetGuildServerModel();
    openGuild.isPublic = true;
    auto member = std::make_shared<PublicPlayerProfileModel>();
    member->playerId = member->entityKey = member->entityType = "Somebody";
    GuildInvitationModel inquiry;
    inquiry.playerPlayfabId = "Somebody";
    inquiry.guildId = guild.guildId;
    inquiry.guildType = guild.guildType;

    for (const char* function : {"createGuild",
                                 "updateGuildProfile",
                                 "leaveGuild",
                                 "getCurrentPlayerGuild",
                                 "getPlayerPublicGuild",
                                 "sendGuildInvite",
                                 "acceptGuildApplication",
                                 "sendGuildApplication",
                                 "acceptGuildInvite",
                                 "getPlayerJoinGuildInquiries",
                                 "cancelGuildInvite",
                                 "cancelGuildApplication",
                                 "searchPlayersForGuild",
                                 "searchPlayersByName",
                                 "searchGuildsToJoin",
                                 "searchGuildByName",
                                 "removeFromGuild",
                                 "joinGuildWithoutApplication",
                                 "changeMemberRole",
                                 "swapGuildMemberRoles",
                                 "getGuildsProfiles",
                                 "getGuildPublicProfile"})
        BreakDown(function, Fault::Kind::Fail);
    Guilds().QueueCreateGuildRequest("Red Valley", nullptr);
    Guilds().QueueUpdateGuildProfileRequest();
    Guilds().QueueLeaveCurrentGuildRequest();
    Guilds().QueueGetCurrentPlayerGuildRequest();
    Guilds().QueueGetExternalPlayerGuildRequest("Somebody");
    Guilds().QueueSendGuildInviteRequest("Somebody");
    Guilds().QueueAcceptGuildApplicationRequest(inquiry);
    Guilds().QueueSendGuildApplicationRequest(openGuild);
    Guilds().QueueAcceptGuildInvitationRequest(guild);
    Guilds().QueueGetPlayerMembershipOpportunitiesRequest();
    Guilds().QueueCancelGuildInvitationRequest(inquiry);
    Guilds().QueueCancelGuildApplicationRequest(inquiry);
    Guilds().QueueQueryPlayersForGuildInviteRequest({}, {});
    Guilds().QueueQueryPlayersByNameRequest("Anna");
    Guilds().QueueQueryGuildsForApplicationRequest({});
    Guilds().QueueQueryGuildsByNameRequest("Bees");
    Guilds().QueueRemoveGuildMemberRequest("Somebody");
    Guilds().QueueJoinPublicGuildWithoutApplicationRequest(openGuild);
    Guilds().QueueSwitchMemberRoleRequest({std::make_shared<GuildMemberModel>(member, "members")}, "admins");
    Guilds().QueueSwapMemberRoleRequest("Somebody");
    Guilds().QueueGetGuildsProfilesRequest({guild});
    Guilds().QueueGetGuildProfileRequest(guild);
    RunUntil([this] { return failures.size() == 22; });
    for (const Enumerator& operation : Type::Of<GuildOperation>().GetEnumerators()) {
        const std::string message = failures.Get(static_cast<GuildOperation>(operation.value));
        EXPECT_TRUE(message.ends_with('.')) << operation.name << ": " << message;  // not the key of a text
    }
    EXPECT_TRUE(Guilds().BelongsToGuild());
}

// However the game ends or begins anew while a guild is founded: the price is gone when there is one, and only then.
TEST_F(GuildPlayTest, APriceIsPaidForAGuildWheneverTheGameIsKilled) {
    const double price = Guilds().GetCreateGuildShopItem()->resourceCostAmount;
    std::mt19937 random(3);
    int founded = 0;
    constexpr int KILLS = 12;
    for (int i = 0; i < KILLS; ++i) {
        ResourceManager::instance().SetResourceAmount(ResourceName::PREMIUM, 1000);
        bool saved = false;
        SessionManager::instance().SaveUserImmediately([&](bool) { saved = true; }, true);
        ASSERT_TRUE(RunUntil([&] { return saved; }));
        if (i % 2 == 0)
            SessionManager::instance().SaveUserImmediately(nullptr, true);  // the payment has to wait for it
        ResourceManager::instance().ModifyResourceAmount(ResourceName::PREMIUM, -price, false);
        Guilds().QueueCreateGuildRequest("Green Valley", nullptr);
        RunFrames(static_cast<int>(random() % 8));
        if (i % 3 == 0)
            Kill();
        else
            SessionManager::instance().RestartSession(i % 3 == 1, false);
        ASSERT_TRUE(RunUntil([] {
            return GameManager::IsReady() && !Guilds().IsQueued(GuildOperation::CreateGuild) &&
                   Guilds().CanSend(GuildOperation::CreateGuild);
        }));
        RefreshGuild();
        founded += Guilds().BelongsToGuild();
        EXPECT_EQ(ResourceManager::instance().GetResourceAmount(ResourceName::PREMIUM),
                  Guilds().BelongsToGuild() ? 1000 - price : 1000);
        Guilds().QueueLeaveCurrentGuildRequest();
        ASSERT_TRUE(RunUntil([] { return !Guilds().BelongsToGuild(); }));
    }
    EXPECT_GT(founded, 0);
    EXPECT_LT(founded, KILLS);
}

TEST_F(GuildManagerTest, TheProfileIsToldUntilTheBackendHasConfirmedIt) {
    ProfileManager& profiles = ProfileManager::instance();
    double level = 0;
    connections += ProfileManager::publicPlayerProfileUpdated.Subscribe(
        [&](const PublicPlayerProfileModel& profile) { level = profile.playerLevel; });
    BreakDown("updatePlayerProfile", Fault::Kind::Fail, 4);
    profiles.SetProfilePrestigeLevel(7);
    EXPECT_TRUE(RunUntil([&] { return level == 7; }, 60 * 120));
    EXPECT_TRUE(RunUntil([&] { return !profiles.IsUpdatePending(); }, 60 * 120));
}

}  // namespace
}  // namespace wendlow
