#include "BuildPaths.h"
#include "collection/CollectionDialogs.h"
#include "collection/GachaBoxManager.h"
#include "core/startup/GameManager.h"
#include "economy/resources/ResourceManager.h"
#include "platform/Platform.h"
#include "platform/ads/EmbeddedAds.h"
#include "rewards/GrantHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/loot/LootManager.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/views/RewardsConfirmDialog.h"
#include "tests/ui/shell/ShellFixture.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "tutorial/NarratorDialog.h"
#include "tutorial/TutorialDialogs.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {
namespace {

// Draws the narrators' and the rewards' dialogs into the build folder.
class RewardPictures : public ShellFixture {
protected:
    void SetUp() override {
        ShellFixture::SetUp();
        game->GetApplication().Resize({1080, 1920});
        Run(2);
    }
    void Shoot(const std::string& name, int frames = 60) {
        Run(frames);
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/rewards-" + name + ".png"));
    }
    void Close() {
        while (Views().activeDialog()) {
            Views().activeDialog()->Close();
            Run(30);
        }
    }
    static std::shared_ptr<IReward> Cards(const char* worker, int count) {
        return std::make_shared<WorkerCardReward>(worker, count);
    }
    static std::shared_ptr<IReward> Resource(const char* name, double amount) {
        return std::make_shared<ResourceReward>(name, amount);
    }
};

TEST_F(RewardPictures, Narrators) {
    auto options = std::make_shared<NarratorConfirmDialog::Options>();
    options->messageText = "The bridge is finished, and the whole village is dancing on it. Won't you come along?";
    options->narratorOptions = CommonNarrator::BRASKO_HAPPY;
    DialogHelper::DisplayNarratorConfirmDialog(options, false);
    Shoot("narrator-confirm");
    Close();

    NarratorDialog::Options speech;
    speech.message = "Welcome aboard! From up here you can see every chimney of the village.";
    speech.narratorOptions = CommonNarrator::DORVAN_HAPPY;
    NarratorDialog* dialog = DialogHelper::DisplayNarratorDialog(speech, false);
    dialog->Queue("And I write down every coin that it earns.", CommonNarrator::QUILLET_NEUTRAL);
    Shoot("narrator-dialog");
    dialog->OnClick();
    Shoot("narrator-dialog-flipped");
    Close();
    DialogHelper::DisplayCollectPersonalRewardDialog();
    Shoot("personal");
    Close();
    GrantHelper::DisplayGrantAlert(GrantHelper::GetGrantConfigs()->front());
    Shoot("grant");
}

TEST_F(RewardPictures, Rewards) {
    const Rewards rewards{Cards("Mira", 4), Resource("Workers", 120), Cards("Odile", 1), Resource("Premium", 15),
                          Cards("Ada", 2)};
    for (const auto& reward : rewards)
        reward->Apply();
    RewardsConfirmDialog* dialog = DialogHelper::DisplayRewardConfirmDialog(rewards, false);
    Shoot("1-drop", 55);
    Shoot("2-open", 35);
    Shoot("3-card", 40);
    Shoot("4-shown", 80);
    for (int i = 0; i < 4; ++i) {
        dialog->OnNextButtonClick();
        Shoot("5-next-" + std::to_string(i), 120);
    }
    dialog->OnNextButtonClick();
    Shoot("6-summary", 120);
    dialog->OnNextButtonClick();
    Run(60);
    Close();
    DialogHelper::DisplayRewardsNarratorDialog(rewards, false);
    Shoot("narrator");
    Close();
    GameManager::instance().gameMode = GameMode::UserEvent;
    DialogHelper::DisplayRewardConfirmDialog({Cards("Ada", 2)}, false);
    Shoot("event", 200);
    GameManager::instance().gameMode = GameMode::Default;
}

TEST_F(RewardPictures, Boxes) {
    ResourceManager::instance().SetResourceAmount("LootBoxToken", 500);
    GachaBoxManager& boxes = GachaBoxManager::instance();
    EXPECT_EQ(boxes.PullGachaBox(boxes.GetGachaBoxConfig("MysteryBox"), 20, false, false), 20);
    Shoot("box-reveal", 200);
    Close();
    DialogHelper::DisplayMysteryBoxInsidesDialog(boxes.GetGachaBoxConfig("MysteryBox"));
    Shoot("box-insides");
    Close();
    dynamic_cast<EmbeddedAds&>(*Platform::Current().ads).SetUnavailable(true);
    DialogHelper::DisplayMysteryBoxDialog(boxes.GetGachaBoxConfig("MysteryBox"));
    Shoot("box", 80);
    Close();
    DialogHelper::DisplayPackRewardsPreviewDialog(LootManager::instance().GetPackRewardsWithName("Crate_Rare"), false);
    Shoot("crate");
}

}  // namespace
}  // namespace wendlow
