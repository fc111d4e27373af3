#include "BuildPaths.h"
#include "content/localization/LocalizationManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {
namespace {

class ShellPictures : public ShellFixture {
protected:
    void Shoot(const std::string& name) {
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/" + name + ".png"));
    }
};

TEST_F(ShellPictures, Shots) {
    game->GetApplication().Resize({1080, 1920});
    Settle();
    Shoot("shell-board");
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = "Change the language?";
    options->messageText = "From English to German. The village starts anew in the other language.";
    options->cancelButtonVisible = true;
    options->closeButtonVisible = true;
    DialogHelper::DisplayConfirmDialog(options, false);
    Settle();
    Shoot("shell-confirm");
    Views().CloseAllDialogs();
    auto input = std::make_shared<TextInputDialog::Options>();
    input->titleText = "Your name";
    input->messageText = "How shall the village call you?";
    input->inputPreloadText = "Mira";
    DialogHelper::DisplayTextInputDialog(input, false);
    Settle();
    Shoot("shell-input");
    Views().CloseAllDialogs();
    DialogHelper::DisplayLoadingDialog(false);
    Settle();
    Shoot("shell-loading");
    Views().CloseAllDialogs();
    Views().EnqueueToaster({"Well done", "Ten helpers live in the village.", SpriteAtlas::Get("ButtonIcon_Trophy")});
    Tap(*Find("eventTab"));
    Run(60);
    Shoot("shell-toast");
}

}  // namespace
}  // namespace wendlow
