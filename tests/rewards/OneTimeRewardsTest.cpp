#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/PlainText.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "tests/support/ContentCopy.h"
#include "tests/support/PlayFixture.h"
#include "workers/WorkerManager.h"
#include "workers/WorkerModel.h"

namespace wendlow {
namespace {

class OneTimeRewardsTest : public PlayFixture {
protected:
    void SetUp() override {
        CopyContent(m_content.path);
        file = m_content.path / "config/LootsConfig.json";
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        whole = text.str();
        contentFolder = m_content.path;
        Start();
    }
    void TearDown() override { driver.reset(); }  // before its content goes
    std::string Misspell(std::string_view type, std::string_view next) const {
        std::string text = whole;
        PlainText::ReplaceAll(text, fmt::format("\"{}\", {}", type, next), fmt::format("\"{}s\", {}", type, next));
        return text;
    }
    static int CountCards() { return WorkerManager::instance().GetWorker("Runa", true)->cards; }
    void MoveOn(int levels) {
        const int level = PrestigeManager::instance().GetTotalPrestigeLevel() + levels;
        PrestigeManager::instance().Prestige(levels, true);
        ASSERT_TRUE(CloseDialogsUntil([level] {
            return GameManager::IsReady() && !PrestigeManager::instance().resetting &&
                   PrestigeManager::instance().GetTotalPrestigeLevel() == level;
        }));
    }

    std::filesystem::path file;
    std::string whole;

private:
    TemporaryFolder m_content;
};

// Both the eighth and the ninth village end with four portraits of Runa.
TEST_F(OneTimeRewardsTest, WhatADamagedFileHidesComesOnceTheFileIsWhole) {
    WorkerCardReward("Runa", 20).Apply(1, false, nullptr, 0);  // the first ones hire her
    MoveOn(7);
    for (const std::string& damaged :
         {Misspell("WorkerCardReward", R"("workerName": "Runa")"), whole.substr(0, whole.size() / 2)}) {
        SCOPED_TRACE(damaged.size());
        std::ofstream(file) << damaged;
        Kill();
        const int before = CountCards();
        MoveOn(1);
        EXPECT_EQ(CountCards(), before);
        std::ofstream(file) << whole;
        for (int day = 0; day < 2; ++day) {
            Kill(86400);
            CloseDialogs();
            EXPECT_EQ(CountCards(), before + 4);
        }
    }
}

TEST_F(OneTimeRewardsTest, WhatIsMissingOfAQuestsBundleFollows) {
    const auto countTokens = [] { return ResourceManager::instance().GetResourceAmount("LeaderboardToken"); };
    MoveOn(PrestigeManager::instance().GetMaxLevels() - 1);
    std::ofstream(file) << Misspell("ResourceReward", R"("resourceName": "LeaderboardToken")");
    Kill();
    TrophyManager& trophies = TrophyManager::instance();
    const std::string quest = trophies.GetInProgressTrophies(TrophyType::QUEST).front();
    trophies.TryClaimTrophy(trophies.GetTrophyConfig(quest).get(), 1);
    EXPECT_EQ(countTokens(), 0);
    SessionManager::instance().SaveUserImmediately(nullptr, true);
    Do("run 2");
    std::ofstream(file) << whole;
    Kill(86400);
    CloseDialogs();
    EXPECT_EQ(countTokens(), 5);
}

}  // namespace
}  // namespace wendlow
