#include "events/views/UserEventMilestonesDialog.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/TrophyTierCell.h"
#include "events/views/UserEventMilestones.h"
#include "progression/trophies/TrophyManager.h"
#include "shop/ShopManager.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventMilestonesDialog)
WENDLOW_REGISTER(UserEventMilestonesDialogNoEventPass)
WENDLOW_METHOD(UserEventMilestonesDialog, OnMainGameButtonClick)
WENDLOW_METHOD(UserEventMilestonesDialog, OnEventPassButtonClick)

void UserEventMilestonesDialog::OnCreated() {
    BaseDialog::OnCreated();
    connections += TrophyManager::trophiesUpdatedEvent.Subscribe([this](const std::string& type) {
        if (type == TrophyType::USER_EVENT_ACHIEVEMENT)
            RefreshCells();
    });
}

void UserEventMilestonesDialog::Populate() {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate())
        SetSprite(eventIconImage, event->GetIcon());
    SetText(bannerText,
            texts.GetText("InvestmentInfoDialog_InvestmentLevelText",
                          {{"level", StringUtil::FormatInt(PrestigeManager::instance().GetTotalPrestigeLevel())}}));
    SetText(descriptionText, texts.GetPrefixedText("InfoMessage_", ClassName(*this)));
    RefreshCells();
    StartRoutine(ScrollToNext());
}

Routine UserEventMilestonesDialog::ScrollToNext() {
    co_await EndOfFrame();  // by then the cells have their sizes
    const auto cells = trophyTierCellLayout->GetCells();
    const auto count = static_cast<float>(trophyTierCellLayout->GetCellCount());
    const float height = trophyTierCellLayout->GetRect().GetSize().y;
    const float inSight = scrollView->GetViewport().GetRect().GetSize().y;
    if (count == 0 || height <= inSight)
        co_return;
    const auto reached = std::ranges::count_if(cells, [](const auto* cell) { return cell->data->IsAchieved(); });
    const float middle = height * (static_cast<float>(reached) + 0.5f) / count;
    scrollView->SetVerticalPosition(1 - std::clamp((middle - inSight / 2) / (height - inSight), 0.0f, 1.0f));
}

void UserEventMilestonesDialog::RefreshCells() {
    SetActive(eventPassButton, ShopManager::instance().IsActiveShopCategory(ShopCategory::EVENT_PASS));
    const UserEventScheduleConfig* schedule = UserEventManager::instance().GetActivatedSchedule();
    if (schedule)
        trophyTierCellLayout->PopulateCells(UserEventMilestones(*schedule).GetTiers(), false);
}

void UserEventMilestonesDialog::OnEventPassButtonClick() {
    Close();
    DeepLinkHelper::LoadShopScreen(ShopCategory::EVENT_PASS);
}

void UserEventMilestonesDialog::OnMainGameButtonClick() {
    GameManager& game = GameManager::instance();
    if (game.gameMode != GameMode::UserEvent || game.isLockedToSwitchMode)
        return;
    ViewManager& views = ViewManager::instance();
    views.CloseAllDialogs();
    views.UnloadActiveScreen();
    views.DismissAllInteractiveDoobers();
    game.SwitchModeToDefault();
}

}  // namespace wendlow
