#pragma once

#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "social/guilds/GuildManager.h"
#include "tests/support/PlayFixture.h"

namespace wendlow {

// The game as it ships, with a player in the fourth village who can join a guild of neighbours.
class GuildPlayTest : public PlayFixture {
protected:
    GuildPlayTest() { Start(); }

    void Start() override {
        PlayFixture::Start();
        UserManager::instance().GetDefaultGameModeUser()->prestigeModel.prestigeLevel = 4;
    }
    void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) {
            driver->GetClock().Advance(1.0 / 60);
            driver->GetGame().GetApplication().RunFrame();
        }
    }
    static GuildManager& Guilds() { return GuildManager::instance(); }
    // The first that takes everybody.
    void JoinGuild() {
        std::shared_ptr<GuildServerModel> found;
        const Connection searched = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& guilds, const GuildModel&) {
                for (const auto& guild : guilds)
                    if (!found && GuildManager::CanJoinGuildWithoutApplication(guild.get()) &&
                        guild->currentCapacity < guild->maxCapacity && guild->currentCapacity > 12)
                        found = guild;
                if (!found)
                    Guilds().QueueQueryGuildsForApplicationRequest(guilds.back()->GetGuild());
            });
        Guilds().QueueQueryGuildsForApplicationRequest({});
        ASSERT_TRUE(RunUntil([&] { return found != nullptr; }));
        Guilds().QueueJoinPublicGuildWithoutApplicationRequest(*found);
        ASSERT_TRUE(RunUntil([] { return Guilds().BelongsToGuild(); }));
        Guilds().MarkGuildAsSeen();  // the hub has nothing to tell
    }
    void RefreshGuild() {
        bool isFresh = false;
        const Connection updated =
            GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([&](bool) { isFresh = true; });
        Guilds().QueueGetCurrentPlayerGuildRequest();
        ASSERT_TRUE(RunUntil([&] { return isFresh; }));
    }
};

}  // namespace wendlow
