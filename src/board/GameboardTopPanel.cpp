#include "board/GameboardTopPanel.h"

#include "board/BuyAmountUI.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui/navigation/HUDResourcePanel.h"
#include "ui/navigation/HintsArrowsPanel.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(BuyAmountUI)
WENDLOW_REGISTER(GameboardTopPanel)
WENDLOW_METHOD(GameboardTopPanel, OnSettingsClicked)

void GameboardTopPanel::OnCreated() {
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](auto&&...) { RefreshPoints(); });
    connections += ViewManager::screenLoadedEvent.Subscribe(
        [this](BaseScreen& screen) { SetActive(settingsButton, ClassName(screen) != "MoreScreen", true); });
    connections += ViewManager::activeScreenUnloadedEvent.Subscribe([this] { SetActive(settingsButton, true, true); });
}

void GameboardTopPanel::Populate(const GameboardOptions& options) {
    trackedResourceContainer->Populate("Points", "TimeWarp"); /* TODO-economy */
    premiumResourceContainer->Populate("Premium", "Premium");
    SetActive(secondaryResourceContainer, !options.secondaryResourceShopCategory.empty());
    if (!options.secondaryResourceShopCategory.empty())
        secondaryResourceContainer->Populate(options.secondaryResourceName, options.secondaryResourceShopCategory);
    SetActive(mapButton, options.showMapButton, true);
    RefreshPoints();
}

void GameboardTopPanel::RefreshPoints() {
    trackedResourceContainer->RefreshAmount(0);
    premiumResourceContainer->RefreshAmount(2);
    secondaryResourceContainer->RefreshAmount(2);
}

const SceneObject* GameboardTopPanel::TryGetDooberTarget(std::string_view dooberName) const {
    for (const Ref<HUDResourcePanel>& counter :
         {trackedResourceContainer, premiumResourceContainer, secondaryResourceContainer})
        if (counter->resourceName() == dooberName)
            return counter->GetDooberTarget();
    return nullptr;
}

void GameboardTopPanel::OnSettingsClicked() {
    onSettingsClicked.Raise();
    ViewManager::instance().LoadScreen("MoreScreen");
}

}  // namespace wendlow
