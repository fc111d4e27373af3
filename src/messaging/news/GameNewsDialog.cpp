#include "messaging/news/GameNewsDialog.h"

#include <ranges>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "messaging/news/GameNewsManager.h"
#include "messaging/news/NewsDialogs.h"
#include "platform/Platform.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(GameNewsCell)
WENDLOW_REGISTER(GameNewsCellLayout)
WENDLOW_REGISTER(GameNewsDialog)
WENDLOW_REGISTER(GameNewsButtonNotificationDot)
WENDLOW_METHOD(GameNewsDialog, OnForumsClick)

void GameNewsCell::Populate(std::shared_ptr<GameNewsCellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    const LocalizationManager& texts = LocalizationManager::instance();
    SetSprite(pictureImage, SpriteManager::instance().LoadPrefixedSprite("GameNewsIcon_", data->article));
    SetText(titleText, texts.GetPrefixedText("GameNewsTitle_", data->article));
    SetText(descriptionText, texts.GetPrefixedText("GameNewsDesc_", data->article));
}

void GameNewsDialog::Populate() {
    GameNewsManager& news = GameNewsManager::instance();
    DataList cells;
    for (const std::string& article : news.GetConfig().articles | std::views::reverse) {
        auto cell = std::make_shared<GameNewsCellData>();
        cell->article = article;
        cells.push_back(std::move(cell));
    }
    PopulateCells(cells);
    SetActive(forumsPanel, !news.GetConfig().forumLink.empty());
    news.SetLastArticleSeen();
}

void GameNewsDialog::OnForumsClick() {
    Platform::Current().device.OpenAddress(GameNewsManager::instance().GetConfig().forumLink);
}

Routine GameNewsButtonNotificationDot::ShouldShowRedDot() {
    if (const GameNewsManager& news = GameNewsManager::instance(); news.initialized)
        shouldShowRedDotResult = news.HasUnseenArticles();
    return {};
}

namespace DialogHelper {

GameNewsDialog* DisplayGameNewsDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<GameNewsDialog>(hideCurrentDialog);
}

}  // namespace DialogHelper

}  // namespace wendlow
