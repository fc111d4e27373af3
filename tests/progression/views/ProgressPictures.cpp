#include "BuildPaths.h"
#include "board/GameboardPanel.h"
#include "board/locators/PromotionLocators.h"
#include "content/localization/TextTable.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "events/MicroeventManager.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/TrophiesDialog.h"
#include "shop/ads/AdHocOfferConfigs.h"
#include "shop/ads/AdHocRewardManager.h"
#include "tests/ui/shell/ShellFixture.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {
namespace {

// Draws quests, tasks, lessons and the map into the build folder.
class ProgressPictures : public ShellFixture, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        ShellFixture::SetUp();
        TextTable::SetLanguage(GetParam());
        Start({1080, 1920});
        TutorialManager::instance().SkipAllTutorials();
        Run(3);
    }
    void Shoot(const std::string& name) {
        Run(90);
        EXPECT_TRUE(
            game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/progress-" + name + "-" + GetParam() + ".png"));
    }
    void CloseAll() {
        for (int i = 0; i < 8; ++i) {
            Views().CloseAllDialogs();
            Run(30);
        }
    }
    void MoveTo(int level) {
        PrestigeManager& prestige = PrestigeManager::instance();
        prestige.Prestige(level - prestige.GetTotalPrestigeLevel(), false);
        for (int i = 0; i < 600 && (prestige.resetting || !game->IsReady()); ++i)
            Run();
        Run(30);
    }
    void Teach(std::initializer_list<const char*> names) {
        for (const char* name : names)
            TutorialManager::instance().SetTutorialFlag(name, false);
        Run(90);
    }
};

TEST_P(ProgressPictures, Shots) {
    DialogHelper::DisplayInvestmentInfoDialog(InvestmentManager::instance().GetInvestmentConfig("Porter"), false);
    Shoot("lodge");
    CloseAll();

    MoveTo(2);
    Shoot("present");
    CloseAll();
    Shoot("board");
    StatisticManager::instance().ModifyStatistic("InvestmentPurchase_All", 60);
    StatisticManager::instance().ModifyStatistic("WorkerUpgrade_All", 1);
    TrophyManager::instance().UpdateAchievedTiers(TrophyType::DAILY);
    Views().OpenDialog<TrophiesDialog>(true, std::string(TrophyType::DAILY));
    Shoot("tasks");
    CloseAll();
    Teach({"FTUETutorialMap", "FTUEViewMap"});
    Shoot("lesson");
    CloseAll();
    TutorialManager::instance().SkipAllTutorials();
    WorldMapScreen::Open();
    Run(60);
    Shoot("map");
    Run(300);
    Shoot("map-later");
    Views().UnloadActiveScreen();

    StatisticManager::instance().ModifyCareerStatistic("InvestmentAutomate_All", 3);
    for (int i = 0; i < 200 && !MicroeventManager::instance().IsMicroeventActive(); ++i)
        Run();
    CloseAll();
    const AdHocRewardManager& offers = AdHocRewardManager::instance();
    Find("AdHocAdLocator1")
        ->GetComponent<AdHocAdGameboardLocator>()
        ->Populate(dynamic_cast<const IVideoOfferConfig*>(offers.GetOffer("AdHocUpgradeCurrencyAd")));
    Find("AdHocTradeLocator1")
        ->GetComponent<AdHocTradeGameboardLocator>()
        ->Populate(dynamic_cast<const AdHocTradeOfferConfig*>(offers.GetOffer("TradeWorkerCardsForWorkers")));
    if (const MicroeventLocator* stall = MicroeventManager::instance().GetActiveMicroeventLocation())
        Views().GetGameboardPanel()->ScrollTo(stall->GetObject());
    Shoot("stall");

    MoveTo(12);
    Teach({"FTUETutorialEOC", "FTUEEndOfContentIntroduction", "FTUEEndOfContentInformation"});
    CloseAll();
    Shoot("summit");
}

INSTANTIATE_TEST_SUITE_P(Languages, ProgressPictures, testing::Values("English", "German"));

}  // namespace
}  // namespace wendlow
