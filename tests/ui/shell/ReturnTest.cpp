#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/resources/ResourceManager.h"
#include "events/MicroeventManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseDialog.h"
#include "workers/WorkerManager.h"

namespace wendlow {
namespace {

class ReturnTest : public ShellFixture {
protected:
    void StartVillage() {
        InvestmentManager& investments = InvestmentManager::instance();
        ResourceManager::instance().SetResourceAmount("Points", 1e7);
        for (const char* name : {"HoneyTerrace", "Porter", "SkyHarbour"}) {
            ASSERT_TRUE(investments.PurchaseInvestment(name, 1));
            for (const std::string& worker : investments.GetWorkersForAutomation(name))
                WorkerManager::instance().SetWorkerLevel(worker, 5);
            ASSERT_TRUE(investments.UnlockAutomation(name));
        }
    }
    // The dialogs that open, as a player reads and closes them, until none comes for a while.
    std::string ReadDialogs() {
        std::string names;
        for (int idle = 0; idle < 300; ++idle) {
            Run();
            const Ref<BaseDialog> dialog(Views().activeDialog());
            if (!dialog)
                continue;
            names += std::string(ClassName(*dialog)) + "\n";
            Settle();
            EXPECT_TRUE(Views().IsActiveDialog(dialog.Get())) << "something covers " << ClassName(*dialog);
            Views().CloseAllDialogs();
            idle = 0;
        }
        return names;
    }
};

TEST_F(ReturnTest, AllThatIsDueIsShownOnceAndInOneOrder) {
    StartVillage();
    ReadDialogs();
    ASSERT_TRUE(MicroeventManager::instance().IsMicroeventActive());

    IdleManager::instance().Pause();
    clock->Advance(4 * 86400);
    PrestigeManager::instance().GetPrestigeModel()->prestigeLevel = 2;
    WorkerManager::instance().ModifyWorkerCards("Greta", 1);
    IdleManager::instance().Unpause();
    Run();
    EXPECT_EQ(ReadDialogs(),
              "WelcomeBackDialog\nWorkerUnlockDialog\nMicroeventEndDialog\nDailyRewardDialog\nNarratorConfirmDialog\n"
              "NarratorDialog\n")
        << "the last one explains the next festival";
    Run(600);
    EXPECT_EQ(ReadDialogs(), "SmartCategoryInterstitialDialog\n") << "offers wait until he has played a little";
}

}  // namespace
}  // namespace wendlow
