#include "BuildPaths.h"
#include "board/GameboardPanel.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/abilities/views/MicroboostDialog.h"
#include "economy/idle/views/IdleDialogs.h"
#include "economy/idle/views/ResourceConsumptionConfirmationDialog.h"
#include "economy/idle/views/TimeWarpCompleteNarratorDialog.h"
#include "economy/idle/views/WelcomeBackDialog.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "workers/WorkerManager.h"

namespace wendlow {

// Draws the board and its dialogs into board-*.png in the build folder, for the eye.
class BoardPictures : public ShellFixture {
protected:
    void Shoot(const std::string& name) {
        Run(60);
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/board-" + name + ".png"));
    }
    void ShootDialog(const std::string& name) {
        ASSERT_NE(Views().activeDialog(), nullptr) << name;
        Shoot(name);
        Views().CloseAllDialogs();
        Settle();
    }
};

TEST_F(BoardPictures, Draw) {
    ResourceManager& resources = ResourceManager::instance();
    InvestmentManager& investments = InvestmentManager::instance();
    for (const char* name : {"HoneyTerrace", "Porter", "SkyHarbour"}) {
        investments.PurchaseInvestment(name, 1);
        for (const std::string& worker : investments.GetWorkersForAutomation(name))
            WorkerManager::instance().SetWorkerLevel(worker, 5);
        resources.SetResourceAmount("Points", 1e6);
        investments.UnlockAutomation(name);
    }
    Run(10);
    Views().CloseAllDialogs();
    Run(150);

    WorkerManager::instance().SetWorkerLevel("Tobin", 1);
    DialogHelper::DisplayAutomationDialog("HerbGarden", true);
    ShootDialog("AutomationDialog");
    DialogHelper::DisplayBottleneckDialog("Pottery", "Pottery", "HoneyTerrace", "Honey Terrace", {}, true);
    ShootDialog("BottleneckDialog");

    auto welcome = std::make_shared<WelcomeBackDialogOptions>();
    welcome->offlineTime = 5025;
    welcome->resourcesEarned = {{"Points", 123456}, {"Workers", 12}};
    DialogHelper::DisplayWelcomeBackDialog(welcome, false);
    ShootDialog("WelcomeBackDialog");
    auto confirmation = std::make_shared<ResourceConsumptionConfirmationDialogOptions>();
    confirmation->multiplier = 3;
    confirmation->resourcesEarned = welcome->resourcesEarned;
    confirmation->resourceCost = std::make_shared<ResourceCost>("Premium", 25);
    DialogHelper::DisplayResourceConsumptionConfirmDialog(confirmation, true);
    ShootDialog("ResourceConsumptionConfirmationDialog");
    if (auto* complete = Views().StackDialog<TimeWarpCompleteNarratorDialog>(true))
        complete->Populate(3600, welcome->resourcesEarned, nullptr);
    ShootDialog("TimeWarpCompleteNarratorDialog");

    Views().GetGameboardPanel()->ScrollToInvestment("Scaffold");
    Run(60);
    Shoot("Summit");
    Tap(*Find("InvestmentScenery_Scaffold")->FindDescendant("BuildingImage"));
    ShootDialog("TimeWarpDialog");
}

}  // namespace wendlow
