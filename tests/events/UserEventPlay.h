#pragma once

#include <fstream>
#include <nlohmann/json.hpp>

#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "events/UserEventManager.h"
#include "messaging/inbox/InboxItemModel.h"
#include "messaging/inbox/InboxManager.h"
#include "rewards/loot/PackRewards.h"
#include "tests/support/ContentCopy.h"
#include "tests/support/PlayFixture.h"

namespace wendlow {

// The game as it ships, with a calendar of its own: one event runs at the start, the next begins a week later.
class UserEventPlayTest : public PlayFixture {
protected:
    static constexpr const char* FIRST = "001;frostmere_event";
    static constexpr const char* SECOND = "002;reedwater_event";

    UserEventPlayTest() {
        CopyContent(content.path);
        const std::filesystem::path file = content.path / "config/UserEventsConfig.json";
        nlohmann::json events = nlohmann::json::parse(std::ifstream(file));
        events["schedules"] = {Schedule(FIRST, "Frostmere", "2027-01-14 15:00", "2027-01-18 15:00", 1),
                               Schedule(SECOND, "Reedwater", "2027-01-21 15:00", "2027-01-25 15:00", 2)};
        std::ofstream(file) << events;
        std::ofstream(content.path / "config/EventUnlockConfig.json") << R"({"unlockLevel": 0})";
        contentFolder = content.path;
        Start();
    }
    ~UserEventPlayTest() override { driver.reset(); }  // before its content goes

    static nlohmann::json Schedule(const char* name, const char* event, const char* start, const char* end,
                                   int number) {
        return {{"name", name},
                {"templateName", event},
                {"progressionLeaderboardIndex", number},
                {"useLeaderboardTiers", true},
                {"resourceConversionRates", {{"Workers", 0.5}}},
                {"prereqs",
                 {{{"$type", "StartPrerequisite"}, {"date", start}}, {{"$type", "EndPrerequisite"}, {"date", end}}}}};
    }

    void Travel(const char* event) {
        GameManager::instance().SwitchModeToUserEvent(event);
        ASSERT_TRUE(RunUntil([] { return GameManager::IsReady(); }));
        ASSERT_EQ(Do("value event active"), "1");
    }
    void Return() {
        GameManager::instance().SwitchModeToDefault();
        ASSERT_TRUE(RunUntil([] { return GameManager::IsReady(); }));
        ASSERT_EQ(Do("value event active"), "0");
    }
    static UserModel& Village() { return *UserManager::instance().GetUser(GameMode::Default); }
    static UserModel& Event(const char* event) { return *UserEventManager::instance().GetEventUserModel(event); }
    // Crates of a leaderboard that wait in letters.
    static int CountPrizes() {
        int prizes = 0;
        for (const auto& letter : InboxManager::instance().GetUnclaimedInboxItems())
            prizes += dynamic_cast<const PackRewards*>(letter->reward.get()) != nullptr;
        return prizes;
    }

    TemporaryFolder content;
};

}  // namespace wendlow
