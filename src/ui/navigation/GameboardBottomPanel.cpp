#include "ui/navigation/GameboardBottomPanel.h"

#include <algorithm>

#include "board/hud/BuyAmountUI.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "shop/ads/AdPlatformManager.h"
#include "shop/store/SubscriptionManager.h"
#include "ui/navigation/NavigationButtons.h"

namespace wendlow {

WENDLOW_REGISTER(BottomPanelButtonVisuals)
WENDLOW_REGISTER(GameboardBottomPanel)
WENDLOW_METHOD(GameboardBottomPanel, OnLeftNavigationArrowClicked)
WENDLOW_METHOD(GameboardBottomPanel, OnRightNavigationArrowClicked)

namespace {

// Of the tabs' middles, below the upper edge of the bar.
constexpr float TAB_Y = -224;
constexpr float ACTIVE_TAB_Y = -194;

}  // namespace

void BottomPanelButtonVisuals::SetPicture(const Sprite* sprite, bool isRaised) {
    SetSprite(baseImage, sprite);
    SetActive(leftEdge, !isRaised);
    SetActive(rightEdge, !isRaised);
    SetActive(buttonText, isRaised);
}

void GameboardBottomPanel::Populate(const GameboardOptions& options) {
    NavigationBar::Populate(options);
    if (buyMoreButton) {
        buyMoreButton->Populate();
        SetInteractable(&buyMoreButton->GetObject(), options.showBuyMoreButton);
    }
    UpdateBottomButtons();
}

void GameboardBottomPanel::OnTick(float deltaTime) {
    NavigationBar::OnTick(deltaTime);
    if (watchAdButtonObject && m_adTimer.Passes(deltaTime))
        SetInteractable(watchAdButtonObject,
                        SubscriptionManager::IsVip() || AdPlatformManager::IsRewardVideoAvailable());
}

void GameboardBottomPanel::OnNavigationButtonClick(BaseNavigationButton* button) {
    RaiseTabOf(button);
    NavigationBar::OnNavigationButtonClick(button);
    UpdateBottomButtons();
}

void GameboardBottomPanel::RaiseTabOf(const BaseNavigationButton* button) {
    const auto found = std::ranges::find_if(navigationButtons, [&](const auto& other) { return other == button; });
    const auto position = found == navigationButtons.end() ? 0 : static_cast<int>(found - navigationButtons.begin());
    activeButtonIndex = std::min(position + 1, MAX_NAVIGATION_BUTTON_INDEX);
}

// The menu covers the board; the board shows the bar again when it refills the HUD.
void GameboardBottomPanel::OnSettingsClicked() {
    UpdateBottomButtons();
    SetActive(false);
}

// The tabs fill the bar exactly: the active one has its own width, the others share the rest.
void GameboardBottomPanel::UpdateBottomButtons() {
    const auto count = static_cast<int>(bottomPanelButtonsVisuals.size());
    if (activeButtonIndex >= count)
        return;
    const float width = (GetRect().GetSize().x - activeTabSize.x) / static_cast<float>(count - 1);
    float left = 0;
    for (int i = 0; i < count; ++i) {
        BottomPanelButtonVisuals& tab = *bottomPanelButtonsVisuals[i];
        const bool isActive = i == activeButtonIndex;
        const Vec2 size = isActive ? activeTabSize : Vec2{width, tabHeight};
        tab.GetRect().SetSize(size);
        tab.GetRect().SetAnchoredPosition({left + size.x / 2, isActive ? ACTIVE_TAB_Y : TAB_Y});
        tab.SetPicture(SpriteAtlas::Get(isActive ? highlightedButtonSprite : defaultButtonSprite), isActive);
        left += size.x;
        if (!isActive)
            tab.GetObject().SetAsLastSibling();  // over the ends of the arrows
    }
    UpdateNavigationArrows();
}

void GameboardBottomPanel::UpdateNavigationArrows() {
    SetActive(leftNavigationArrow, activeButtonIndex != MIN_NAVIGATION_BUTTON_INDEX);
    SetActive(rightNavigationArrow, activeButtonIndex != MAX_NAVIGATION_BUTTON_INDEX);
    if (!navigationArrowsParent)
        return;
    navigationArrowsParent->SetParent(&bottomPanelButtonsVisuals[activeButtonIndex]->GetObject(), false);
    navigationArrowsParent->GetRect().SetLocalPosition({});
    navigationArrowsParent->GetRect().SetScale(1);
}

BaseNavigationButton* GameboardBottomPanel::GetTabButton(int index) const {
    const bool isNavigable = index >= MIN_NAVIGATION_BUTTON_INDEX && index <= MAX_NAVIGATION_BUTTON_INDEX &&
                             index < static_cast<int>(bottomPanelButtonsVisuals.size());
    return isNavigable ? bottomPanelButtonsVisuals[index]->GetComponent<BaseNavigationButton>() : nullptr;
}

// To the neighbour, or past one that can't be selected.
void GameboardBottomPanel::Step(int direction) {
    BaseNavigationButton* button = GetTabButton(activeButtonIndex + direction);
    if (!button || !button->CanSelect())
        button = GetTabButton(activeButtonIndex + 2 * direction);
    if (button)
        button->OnClick();
}

}  // namespace wendlow
