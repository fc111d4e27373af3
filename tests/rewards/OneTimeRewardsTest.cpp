#include <fstream>
#include <sstream>

#include "BuildPaths.h"
#include "core/startup/GameManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/PlainText.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "tests/support/PlayFixture.h"
#include "workers/WorkerManager.h"
#include "workers/WorkerModel.h"

namespace wendlow {
namespace {

class OneTimeRewardsTest : public PlayFixture {
protected:
    static int CountCards() { return WorkerManager::instance().GetWorker("Runa", true)->cards; }
    void MoveOn(int levels) {
        const int level = PrestigeManager::instance().GetTotalPrestigeLevel() + levels;
        PrestigeManager::instance().Prestige(levels, true);
        ASSERT_TRUE(CloseDialogsUntil([level] {
            return GameManager::IsReady() && !PrestigeManager::instance().resetting &&
                   PrestigeManager::instance().GetTotalPrestigeLevel() == level;
        }));
    }
};

// Both the eighth and the ninth village end with four portraits of Runa.
TEST_F(OneTimeRewardsTest, WhatADamagedFileHidesComesOnceTheFileIsWhole) {
    const TemporaryFolder content;
    for (const char* part : {"config", "data", "texts", "backend", "quality"})
        std::filesystem::copy(std::filesystem::path(WENDLOW_SOURCE_DIR "/content") / part, content.path / part,
                              std::filesystem::copy_options::recursive);
    const std::filesystem::path file = content.path / "config/LootsConfig.json";
    std::stringstream text;
    text << std::ifstream(file).rdbuf();
    const std::string whole = text.str();
    std::string misspelt = whole;
    PlainText::ReplaceAll(misspelt, R"("WorkerCardReward", "workerName": "Runa")",
                          R"("WorkerCardReword", "workerName": "Runa")");
    contentFolder = content.path;
    Start();
    WorkerCardReward("Runa", 20).Apply(1, false, nullptr, 0);  // the first ones hire her
    MoveOn(7);
    for (const std::string& damaged : {misspelt, whole.substr(0, whole.size() / 2)}) {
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
    driver.reset();  // before its content goes
}

}  // namespace
}  // namespace wendlow
