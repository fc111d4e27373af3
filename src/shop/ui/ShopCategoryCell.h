#pragma once

#include "engine/ui/OptionalRef.h"
#include "shop/ShopConfig.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class ShopItemCellLayout;

// One stall of the market: a category with its items.
class ShopCategoryCell : public BaseCell<ShopCategoryConfig> {
public:
    void Populate(std::shared_ptr<ShopCategoryConfig> category) override;
    void Refresh() override;

    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(ShopCategoryCell, (Cell),
                     (title, titleBackground, resetTimerContainer, resetTimer, shopItemCellLayout, itemsOverlay,
                      itemsOverlayText))
    // The category has new items.
    virtual void OnCategoryReset() { Populate(data); }

private:
    void SizeGrid() const;
    void RefreshResetTimer() const;

    OptionalRef<Label> title;
    OptionalRef<Image> titleBackground;
    OptionalRef<SceneObject> resetTimerContainer;
    OptionalRef<Label> resetTimer;
    OptionalRef<ShopItemCellLayout> shopItemCellLayout;
    OptionalRef<SceneObject> itemsOverlay;  // lies over items that the player can't use yet
    OptionalRef<Label> itemsOverlayText;
};

// Stalls differ by what they sell.
class ShopCategoryCellLayout : public BaseCellLayout<ShopCategoryCell, ShopCategoryConfig> {
protected:
    Cell* GetCellTemplate(const ShopCategoryConfig& category) const override;

private:
    WENDLOW_DESCRIBE(ShopCategoryCellLayout, (CellLayout),
                     (saleShopCategoryCellTemplate, lootShopCategoryCellTemplate,
                      blackMarketWorkersShopCategoryCellTemplate, subscriptionShopCategoryCellTemplate,
                      eventPassShopCategoryCellTemplate, gachaBoxShopCategoryCellTemplate))

    Ref<ShopCategoryCell> saleShopCategoryCellTemplate;
    Ref<ShopCategoryCell> lootShopCategoryCellTemplate;
    Ref<ShopCategoryCell> blackMarketWorkersShopCategoryCellTemplate;
    Ref<ShopCategoryCell> subscriptionShopCategoryCellTemplate;
    Ref<ShopCategoryCell> eventPassShopCategoryCellTemplate;
    Ref<ShopCategoryCell> gachaBoxShopCategoryCellTemplate;
};

}  // namespace wendlow
