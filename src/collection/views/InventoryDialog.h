#pragma once

#include "collection/ItemsConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "shop/ui/SubscriptionCells.h"
#include "ui/lists/BaseCellLayoutDialog.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

// An item: what it does, and how many there are. Showing a new one marks it as seen.
class ItemInventoryCell : public BaseInventoryCell {
public:
    void Populate(std::shared_ptr<ICellData> cellData) override;
    void OnInfoClick();
    const ItemConfig* itemConfig() const { return m_itemConfig.get(); }

private:
    WENDLOW_DESCRIBE(ItemInventoryCell, (BaseInventoryCell),
                     (iconImage, nameText, descriptionText, countText, infoButton))
    std::string LocalizeEffect() const;

    Ref<Image> iconImage;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
    Ref<Label> countText;
    Ref<Button> infoButton;

    std::shared_ptr<ItemConfig> m_itemConfig;
};

class InventoryCellLayout : public BaseCellLayout<BaseInventoryCell, ICellData> {
private:
    WENDLOW_DESCRIBE(InventoryCellLayout, (CellLayout), (itemInventoryCellTemplate, subscriptionInventoryCellTemplate))
    Cell* GetCellTemplate(const ICellData& cellData) const override;

    Ref<ItemInventoryCell> itemInventoryCellTemplate;
    Ref<SubscriptionInventoryCell> subscriptionInventoryCellTemplate;
};

// The player's chest: first the subscriptions, then the items.
class InventoryDialog : public BaseCellLayoutDialog<InventoryCellLayout> {
public:
    static const std::vector<ItemType> typesToDisplay;

    void Populate();

private:
    WENDLOW_DESCRIBE(InventoryDialog, (CellLayoutDialog), (emptyText))
    void AddSubscriptionCells();
    void AddItemCells();

    Ref<SceneObject> emptyText;
};

// On the button that opens the chest: there is something new in it.
class InventoryButtonNotificationDot : public BaseNotificationDot {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(InventoryButtonNotificationDot, (BaseNotificationDot), ())
    Routine ShouldShowRedDot() override;

    Connection m_dialogClosed;
};

}  // namespace wendlow
