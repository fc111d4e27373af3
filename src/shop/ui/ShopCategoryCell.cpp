#include "shop/ui/ShopCategoryCell.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "shop/smart/SmartShopConfig.h"
#include "shop/ui/ShopItemCell.h"

namespace wendlow {

WENDLOW_REGISTER(ShopCategoryCell)
WENDLOW_REGISTER(ShopCategoryCellLayout)

void ShopCategoryCell::OnCreated() {
    connections += ShopManager::categoryResetEvent.Subscribe([this](const std::string& category) {
        if (data && !category.empty() && data->name == category)
            OnCategoryReset();
    });
}

void ShopCategoryCell::Populate(std::shared_ptr<ShopCategoryConfig> category) {
    BaseCell::Populate(std::move(category));
    if (data) {
        SetText(title, LocalizationManager::instance().GetPrefixedText("ShopCategoryTitle_", data->name));
        if (const Sprite* sprite = SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(
                "ShopCategoryBackground_", data->name, true))
            SetSprite(titleBackground, sprite);
        if (shopItemCellLayout) {
            SizeGrid();
            shopItemCellLayout->PopulateCells(ShopManager::instance().GetShopItemConfigsInCategory(data->name), false);
        }
        SetText(itemsOverlayText, ShopCategoryUIHelper::GetOverlayShopItemsText(data.get()));
    }
    Refresh();
}

void ShopCategoryCell::SizeGrid() const {
    auto* grid = dynamic_cast<Grid*>(shopItemCellLayout->GetLayoutGroup());
    if (!grid)
        return;
    if (data->maxColumn > 0)
        grid->SetColumns(data->maxColumn);
    const Vec2 size = grid->GetCellSize();
    grid->SetCellSize(
        {data->cellWidth > 0 ? data->cellWidth : size.x, data->cellHeight > 0 ? data->cellHeight : size.y});
}

void ShopCategoryCell::Refresh() {
    const bool isShown = ShopCategoryUIHelper::IsActiveShopCategory(data.get());
    SetActive(isShown);
    if (!isShown)
        return;
    RefreshResetTimer();
    if (shopItemCellLayout)
        shopItemCellLayout->RefreshCells();
    SetActive(itemsOverlay, ShopCategoryUIHelper::CanOverlayShopItems(data.get()));
}

void ShopCategoryCell::RefreshResetTimer() const {
    if (!resetTimer)
        return;
    const int64_t seconds = ShopCategoryUIHelper::GetTimeUntilReset(data.get());
    SetActive(resetTimerContainer, seconds > 0);
    SetActive(resetTimer, seconds > 0);
    if (seconds > 0)
        SetText(resetTimer, LocalizationManager::instance().FormatTimeLeft(seconds, 1));
}

Cell* ShopCategoryCellLayout::GetCellTemplate(const ShopCategoryConfig& category) const {
    if (typeid(category) == typeid(DynamicShopCategoryConfig))
        return saleShopCategoryCellTemplate;
    if (category.name == ShopCategory::LOOT_CRATE)
        return lootShopCategoryCellTemplate;
    if (category.name == ShopCategory::BLACK_MARKET_WORKERS)
        return blackMarketWorkersShopCategoryCellTemplate;
    if (category.name == ShopCategory::SUBSCRIPTION)
        return subscriptionShopCategoryCellTemplate;
    if (category.name == ShopCategory::EVENT_PASS)
        return eventPassShopCategoryCellTemplate;
    if (category.name == ShopCategory::GACHA_BOX)
        return gachaBoxShopCategoryCellTemplate;
    return BaseCellLayout::GetCellTemplate(category);
}

}  // namespace wendlow
