#include "shop/ui/ShopScreen.h"

#include "content/localization/LocalizationManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "shop/ShopManager.h"
#include "shop/ads/OfferWallManager.h"
#include "shop/ui/ShopCategoryCell.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(ShopScreen)
WENDLOW_REGISTER(ShopScreenProxyDialog)
WENDLOW_METHOD(ShopScreen, MoveToDynamicSale)

namespace {

constexpr float SETTLE_TIME = 0.4f;  // until the stalls have their places

}  // namespace

void ShopScreen::OnCreated() {
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen& screen) { OnScreenLoaded(screen); });
    connections += ViewManager::activeScreenWillUnloadEvent.Subscribe([this] { OnActiveScreenWillUnload(); });
}

Routine ShopScreen::Populate() {
    m_populated = false;
    if (shopCategoryCellLayout)
        shopCategoryCellLayout->PopulateCells(ShopManager::instance().GetShopCategoryConfigs());
    if (offerWallLinkPanel) {
        offerWallLinkPanel->Populate("ShopScreen", OnOfferWallClick);
        offerWallLinkPanel->GetObject().SetAsLastSibling();  // below the stalls
    }
    co_await NextFrame();
    m_populated = true;
    m_updateInterval.Restart();
    if (GetObject().IsActiveInHierarchy())  // the start of the game prepares the market unseen
        co_await WaitSeconds(SETTLE_TIME);
}

Routine ShopScreen::Unpopulate() {
    co_await NextFrame();
}

void ShopScreen::OnOfferWallClick() {
    OfferWallManager& offerWall = OfferWallManager::instance();
    if (offerWall.IsOfferWallAvailable()) {
        offerWall.DisplayOfferWall("ShopDialog");
        return;
    }
    const LocalizationManager& texts = LocalizationManager::instance();
    DialogHelper::DisplayAlertDialog(texts.GetText("AlertMessage_OfferWallTitle"),
                                     texts.GetText("AlertMessage_OfferWallUnavailable"), {}, false, true);
}

void ShopScreen::OnTick(float deltaTime) {
    if (!m_populated || !shopCategoryCellLayout)
        return;
    if (m_updateInterval.Passes(deltaTime))
        shopCategoryCellLayout->RefreshCells();
}

// --- Coming and going ---

void ShopScreen::OnScreenLoaded(const BaseScreen& screen) {
    if (&screen == this)
        m_isActiveScreen = true;
    if (!shopCategoryCellLayout)
        return;
    shopCategoryCellLayout->RefreshCells();
    if (const ShopCategoryCell* sale = shopCategoryCellLayout->GetCell(ShopCategory::DYNAMIC_SALE))
        SetActive(dynamicSaleButtonContainer, sale->GetObject().IsActiveSelf());
}

void ShopScreen::OnActiveScreenWillUnload() {
    if (m_isActiveScreen && shopCategoryCellLayout && shopCategoryCellLayout->GetCell(ShopCategory::DYNAMIC_SALE))
        UserManager::instance().SetTimer(ShopManager::LAST_SEEN_DYNAMIC_SALE_TIMER, Now());
    m_isActiveScreen = false;
}

void ShopScreen::MoveToShopCategory(std::string_view categoryName) {
    if (GetObject().IsActiveInHierarchy())
        StartRoutine(MoveToShopCategoryRoutine(std::string(categoryName)));
}

void ShopScreen::MoveToDynamicSale() {
    MoveToShopCategory(ShopCategory::DYNAMIC_SALE);
}

Routine ShopScreen::MoveToShopCategoryRoutine(std::string categoryName) {
    co_await WaitSeconds(SETTLE_TIME);
    if (!shopCategoryCellLayout || !scrollRectContent)
        co_return;
    RectTransform& content = scrollRectContent->GetRect();
    const float x = content.GetAnchoredPosition().x;
    if (categoryName.empty()) {
        content.SetAnchoredPosition({x, 0});
        co_return;
    }
    Layout::Update();
    if (const ShopCategoryCell* cell = shopCategoryCellLayout->GetCell(categoryName))
        content.SetAnchoredPosition({x, scrollToVerticalOffset - cell->GetRect().GetLocalPosition().y});
}

// --- In place of a dialog ---

void ShopScreenProxyDialog::Populate(const Options& options) {
    DeepLinkHelper::LoadShopScreen(options.shopCategoryName);
}

void ShopScreenProxyDialog::OnTick(float) {
    const ViewManager& views = ViewManager::instance();
    if (!views.IsActiveDialog(this))
        return;
    if (!m_hasLoadedShop)
        m_hasLoadedShop = views.IsActiveScreen("ShopScreen");
    else if (!views.activeScreen() && !views.pendingActiveScreen())
        Close();
}

}  // namespace wendlow
