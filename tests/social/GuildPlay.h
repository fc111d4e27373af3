#pragma once

#include <gtest/gtest.h>

#include "app/GameDriver.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/time/Clock.h"
#include "social/guilds/GuildManager.h"
#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

// The game as it ships, with a player in the fourth village who can join a guild of neighbours.
class GuildPlayTest : public testing::Test {
protected:
    GuildPlayTest() { Start(); }

    void Start() {
        driver = std::make_unique<GameDriver>(GameDriver::Options{folder.path, {540, 960}, utcSeconds});
        Do("ready");
        Do("skip-tutorials");
        UserManager::instance().GetDefaultGameModeUser()->prestigeModel.prestigeLevel = 4;
    }
    // Nothing is saved, and nobody is told.
    void Kill(double secondsAway = 0) {
        utcSeconds = Clock::Current().GetUtcTime() + secondsAway;
        driver.reset();
        Start();
    }
    std::string Do(const std::string& command) {
        const GameDriver::Answer answer = driver->Execute(command);
        EXPECT_TRUE(answer.ok) << command << ": " << answer.text;
        return answer.text;
    }
    template <class Condition>
    bool RunUntil(Condition condition, int seconds = 120) {
        for (int i = 0; i < seconds * 10 && !condition(); ++i)
            Do("run 0.1");
        return condition();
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
        Do("run 5");
        RefreshGuild();
        ASSERT_TRUE(Guilds().BelongsToGuild());
        Guilds().MarkGuildAsSeen();  // the hub has nothing to tell
    }
    void RefreshGuild() {
        bool isFresh = false;
        const Connection updated =
            GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([&](bool) { isFresh = true; });
        Guilds().QueueGetCurrentPlayerGuildRequest();
        ASSERT_TRUE(RunUntil([&] { return isFresh; }));
    }

    TemporaryFolder folder;
    double utcSeconds = 1'800'000'000;
    std::unique_ptr<GameDriver> driver;
};

}  // namespace wendlow
