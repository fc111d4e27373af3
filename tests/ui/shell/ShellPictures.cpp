#include "BuildPaths.h"
#include "content/localization/LocalizationManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {
namespace {

class ShellPictures : public ShellFixture {
protected:
    void Shoot(const std::string& name) {
        EXPECT_TRUE(game->GetApplication().SaveScreenshot(WENDLOW_BUILD_DIR "/" + name + ".png"));
    }
    static SceneObject* FindMenuButton(std::string_view name) {
        for (MoreButtonCell* cell : Views().activeScreen()->GetObject().GetComponentsInChildren<MoreButtonCell>())
            if (cell->data->name == name)
                return &cell->GetObject();
        return nullptr;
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
    DialogHelper::DisplayConfirmDialog(options);
    Settle();
    Shoot("shell-confirm");
    Views().CloseAllDialogs();
    auto input = std::make_shared<TextInputDialog::Options>();
    input->titleText = "Your name";
    input->messageText = "How shall the village call you?";
    input->inputPreloadText = "Mira";
    DialogHelper::DisplayTextInputDialog(input);
    Settle();
    Shoot("shell-input");
    Views().CloseAllDialogs();
    DialogHelper::DisplayLoadingDialog(false);
    Settle();
    Shoot("shell-loading");
    Views().CloseAllDialogs();
    Tap(*Find("settingsButton"));
    Settle();
    Shoot("shell-more");
    Tap(*FindMenuButton("SettingsButton"));
    Settle();
    Shoot("shell-settings");
    Views().CloseAllDialogs();
    Settle();
    Tap(*FindMenuButton("LanguageButton"));
    Settle();
    Shoot("shell-language");
    Views().CloseAllDialogs();
    Views().UnloadActiveScreen();
    Settle();
    Views().EnqueueToaster({"Well done", "Ten helpers live in the village.", SpriteAtlas::Get("ButtonIcon_Trophy")});
    Tap(*Find("eventTab"));
    Run(60);
    Shoot("shell-toast");
}

}  // namespace
}  // namespace wendlow
