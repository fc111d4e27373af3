#include "board/GameboardPanel.h"

#include <algorithm>

#include "core/startup/GameManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/BottomHUDPanel.h"
#include "ui/navigation/TopHUDPanel.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(Gameboard)
WENDLOW_REGISTER(GameboardPanel)

void GameboardPanel::OnCreated() {
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen& screen) { OnScreenLoaded(screen); });
    connections += ViewManager::activeScreenUnloadedEvent.Subscribe([this] { OnActiveScreenUnloaded(); });
}

Routine GameboardPanel::Populate() {
    Options options = MakeOptions(true);
    options.refreshQuestProgressBar = true;
    PopulateHUD(options);
    co_await NextFrame();
}

GameboardPanel::Options GameboardPanel::MakeOptions(bool onBoard) const {
    const bool isEvent = GameManager::instance().gameMode == GameMode::UserEvent;
    Options options;
    options.secondaryResourceName = "Workers";
    options.secondaryResourceShopCategory = isEvent ? "EventWorkers" : "Workers";
    if (!onBoard)
        return options;
    options.allowPrestigeButton = options.showBuyMoreButton = options.showQuestButtons = true;
    options.showUserEventButtons = options.highlightHighPriorityNavigationButton = options.showGameboardPopup = true;
    options.showMapButton = !isEvent && false /* TODO-economy */;
    return options;
}

void GameboardPanel::OnScreenLoaded(const BaseScreen& screen) {
    constexpr std::string_view OVER_THE_BOARD[] = {"WorldMapScreen", "MoreScreen"};
    constexpr std::string_view FULL_SCREENS[] = {"ShopScreen", "WorkerScreen", "CosmeticsScreen"};
    const std::string_view name = ClassName(screen);
    Options options = MakeOptions(false);
    options.showBuyMoreButton = std::ranges::count(OVER_THE_BOARD, name) > 0;
    if (options.showBuyMoreButton || std::ranges::count(FULL_SCREENS, name) > 0)
        ReloadHUD(options);
}

void GameboardPanel::OnActiveScreenUnloaded() {
    ReloadHUD(MakeOptions(true));
}

void GameboardPanel::PopulateHUD(const Options& options) {
    if (topHUDPanel)
        topHUDPanel->Populate(options);
    if (bottomHUDPanel)
        bottomHUDPanel->Populate(options);
}

void GameboardPanel::ReloadHUD(const Options& options) {
    if (topHUDPanel)
        topHUDPanel->Reload(options);
    if (bottomHUDPanel)
        bottomHUDPanel->Reload(options);
}

void GameboardPanel::HideHUD() {
    if (topHUDPanel)
        topHUDPanel->HideHUD();
    if (bottomHUDPanel)
        bottomHUDPanel->HideHUD();
}

void GameboardPanel::SetBottomHUDActive(bool active) {
    SetActive(bottomHUDPanel, active, true);
}

void GameboardPanel::SetTopHUDActive(bool active) {
    SetActive(topHUDPanel, active, true);
}

bool GameboardPanel::GetBottomHUDActive() const {
    return bottomHUDPanel && bottomHUDPanel->GetObject().IsActiveSelf();
}

}  // namespace wendlow
