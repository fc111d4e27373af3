#include "BuildPaths.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/resources/ResourceManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseDialog.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerDialogs.h"

namespace wendlow {
namespace {

// Draws the workers' views into the build folder.
class WorkerPictures : public ShellFixture {
protected:
    void Shoot(const std::string& name) {
        Run(90);
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/workers-" + name + ".png"));
    }
};

TEST_F(WorkerPictures, Shots) {
    game->GetApplication().Resize({1080, 1920});
    WorkerManager& workers = WorkerManager::instance();
    for (const char* name : {"Mira", "Tobin", "Greta", "Odile", "Henrik"})
        workers.ModifyWorkerCards(name, 1);
    workers.SetWorkerLevel("Tobin", workers.GetLevelCap());
    workers.ModifyWorkerCards("Mira", workers.GetCardCost(2));
    ResourceManager::instance().SetResourceAmount("Workers", 5000);
    Views().LoadScreen("WorkerScreen");
    Shoot("screen");
    for (const char* name : {"Mira", "Tobin", "Henrik", "Ada"}) {
        DialogHelper::DisplayWorkerInfoDialog(workers.GetWorkerConfig(name), false);
        Shoot(std::string("info-") + name);
        Views().CloseAllDialogs();
        Run(2);
        Views().CloseAllDialogs();
        Run(300);
        Views().CloseAllDialogs();
    }
    DialogHelper::DisplayGetMoreCardsDialog();
    Shoot("more-cards");
    Views().CloseAllDialogs();
    Run(10);
    DialogHelper::DisplayWorkerUnlockDialog(workers.GetWorkerConfig("Henrik"), false);
    Shoot("unlock");
    Views().CloseAllDialogs();
    Views().UnloadActiveScreen();
    Run(10);
    InvestmentManager::instance().SetInvestmentLevel(workers.GetAssignedInvestmentName("Mira"), 3);
    Run(200);
    DialogHelper::DisplayWorkerUpgradeDialog(workers.GetWorkerConfig("Mira"), false);
    Shoot("upgrade");
    Run(300);
    InvestmentManager& investments = InvestmentManager::instance();
    DialogHelper::DisplayInvestmentInfoDialog(
        investments.GetInvestmentConfig(workers.GetAssignedInvestmentName("Mira")), false);
    Shoot("investment");
}

}  // namespace
}  // namespace wendlow
