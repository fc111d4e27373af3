#include "ui/navigation/NavigationButtons.h"

#include "economy/prestige/PrestigeManager.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "ui/navigation/NavigationBar.h"
#include "ui/shell/TooltipWindow.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(ShopNavigationButton)
WENDLOW_REGISTER(EventNavigationButton)
WENDLOW_REGISTER(WorkerNavigationButton)
WENDLOW_REGISTER(MenuNavigationButton)
WENDLOW_REGISTER(MapNavigationButton)
WENDLOW_REGISTER(MapButton)
WENDLOW_METHOD(MapButton, OnClick)

// --- Shop

std::string_view ShopNavigationButton::GetDisplayName() const {
    constexpr std::string_view NAMES[] = {"", "LimitedBundle", "FreeCrate"};
    return NAMES[static_cast<size_t>(displayType)];
}

// Stand-in: opens the shop where it opens by itself; the category of what is promoted comes with the shop.
void ShopNavigationButton::Select() {
    BaseNavigationButton::Select();
    ViewManager::instance().LoadScreen("ShopScreen");
}

void ShopNavigationButton::ShowDefaultDisplay() {
    Show(DisplayType::Default);
}

void ShopNavigationButton::ShowLimitedTimeBundle(const Sprite* itemIcon) {
    Show(DisplayType::LimitedBundle);
    SetSprite(shopItemIcon, itemIcon, true);
}

void ShopNavigationButton::ShowFreeCrate(const Sprite* itemIcon) {
    Show(DisplayType::FreeCrate);
    SetSprite(freeCrateIcon, itemIcon, true);
}

void ShopNavigationButton::Show(DisplayType type) {
    displayType = type;
    SetActive(icon, type == DisplayType::Default, true);
    SetActive(limitedTimeBundleDisplay, type == DisplayType::LimitedBundle, true);
    SetActive(freeCrateDisplay, type == DisplayType::FreeCrate, true);
    SetActive(buttonBackground, true, true);
}

// Stand-in: the shop offers nothing yet.
bool ShopNavigationButton::TryPromote(bool& blocked) {
    blocked = false;
    return false;
}

// --- Live event

// Stand-in: there are no live events yet, so that the button only says so.
void EventNavigationButton::Populate(NavigationBar& bar) {
    BaseNavigationButton::Populate(bar);
    SetActive(banner, false, true);
    SetActive(timerText, false, true);
}

// Never stays selected: what it opens is a dialog.
void EventNavigationButton::Select() {
    BaseNavigationButton::Select();
    if (noEventTooltip)
        noEventTooltip->SwitchOnOff();
    Deselect(false);
    if (m_navigationBar)
        m_navigationBar->UpdateButtonHighlightState();
}

// --- Workers

std::string_view WorkerNavigationButton::GetDisplayName() const {
    return displayType == DisplayType::NewWorker ? "NewWorker" : "";
}

void WorkerNavigationButton::Select() {
    BaseNavigationButton::Select();
    ViewManager::instance().LoadScreen("WorkerScreen");
}

void WorkerNavigationButton::ShowNewWorker() {
    Show(DisplayType::NewWorker);
    const size_t unseen = WorkerManager::instance().GetUnseenWorkers().size();
    if (unseen > 0)
        SetText(newWorkerText, std::to_string(unseen), true);
}

void WorkerNavigationButton::Show(DisplayType type) {
    displayType = type;
    SetActive(newWorkerDisplay, type == DisplayType::NewWorker, true);
    SetActive(standartIcon, type == DisplayType::Default, true);
    SetActive(highlightedIcon, type == DisplayType::NewWorker, true);
}

// --- Menu

void MenuNavigationButton::OnCreated() {
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen&) { SetAsBackButton(true); });
    connections += ViewManager::activeScreenUnloadedEvent.Subscribe([this] {
        SetAsBackButton(false);
        if (m_navigationBar)
            m_navigationBar->OnNavigationButtonClick(this);
    });
}

void MenuNavigationButton::OnStarted() {
    BaseNavigationButton::OnStarted();
    m_backIcon = GetObject().FindDescendant(BACK_ICON);
    if (!m_backIcon)
        Log::Warning("MenuNavigationButton has no " + std::string(BACK_ICON) + ".");
    SetAsBackButton(ViewManager::instance().activeScreen() != nullptr);
}

void MenuNavigationButton::OnClick() {
    if (m_navigationBar)
        onHomeButtonClick.Raise();
}

void MenuNavigationButton::SetAsBackButton(bool isBack) {
    SetActive(m_backIcon.Get(), isBack, true);
}

// --- World map

bool MapNavigationButton::CanSelect() const {
    const PrestigeConfig* config = PrestigeManager::instance().config;
    return config && PrerequisiteHelper::CheckPrerequisites(config->mapPrereqs);
}

void MapNavigationButton::Select() {
    BaseNavigationButton::Select();
    WorldMapScreen::Open();
}

void MapButton::OnClick() {
    WorldMapScreen::Open();
}

}  // namespace wendlow
