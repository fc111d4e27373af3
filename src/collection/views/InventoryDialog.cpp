#include "collection/views/InventoryDialog.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/CollectionDialogs.h"
#include "collection/ItemManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "shop/store/SubscriptionManager.h"
#include "ui/widgets/NotificationDotUtil.h"

namespace wendlow {

WENDLOW_REGISTER(ItemInventoryCell)
WENDLOW_REGISTER(InventoryCellLayout)
WENDLOW_REGISTER(InventoryDialog)
WENDLOW_REGISTER(InventoryButtonNotificationDot)
WENDLOW_METHOD(ItemInventoryCell, OnInfoClick)

// --- An item ---

void ItemInventoryCell::Populate(std::shared_ptr<ICellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    m_itemConfig = std::dynamic_pointer_cast<ItemConfig>(data);
    if (!m_itemConfig)
        return;
    const LocalizationManager& texts = LocalizationManager::instance();
    ItemManager& items = ItemManager::instance();
    const std::string& name = m_itemConfig->name;
    SetSprite(iconImage, SpriteManager::instance().LoadPrefixedSprite("ItemIcon_", name));
    SetText(nameText, texts.GetItemName(name));
    SetText(descriptionText, texts.GetPrefixedText("ItemDescription_", name, {{"effect", LocalizeEffect()}}));
    const int count = items.GetItemCount(m_itemConfig.get(), true);
    SetText(countText,
            m_itemConfig->limit > 0 ? fmt::format("{} / {}", count, m_itemConfig->limit) : std::to_string(count));
    SetActive(infoButton, texts.HasPrefixedText("ItemInfo_", name));
    if (items.IsItemMarkedNew(m_itemConfig.get())) {
        NotificationDotUtil::SetNotificationDotVisibility(&GetObject(), true, NotificationDotUtil::RED_DOT);
        items.MarkItemAsOld(m_itemConfig.get());
    }
}

// What all items of this kind do together; what a single one would do while the player has none.
std::string ItemInventoryCell::LocalizeEffect() const {
    const int count = std::max(ItemManager::instance().GetApplicationCount(m_itemConfig.get()), 1);
    const Effects& effects = m_itemConfig->effects;
    return effects.empty() || !effects.front() ? std::string() : effects.front()->GetFormattedValue(count);
}

void ItemInventoryCell::OnInfoClick() {
    if (m_itemConfig)
        DialogHelper::DisplayItemInfoDialog(m_itemConfig->name);
}

// --- All of them ---

Cell* InventoryCellLayout::GetCellTemplate(const ICellData& cellData) const {
    if (dynamic_cast<const ItemConfig*>(&cellData))
        return itemInventoryCellTemplate.Get();
    if (dynamic_cast<const SubscriptionConfig*>(&cellData))
        return subscriptionInventoryCellTemplate.Get();
    Log::Warning(fmt::format("Cannot get cell template; unhandled cellData type {}.", typeid(cellData).name()));
    return nullptr;
}

const std::vector<ItemType> InventoryDialog::typesToDisplay{ItemType::Simple, ItemType::EventBadge};

void InventoryDialog::Populate() {
    SetDefaultTitleText();
    ClearCells();
    AddSubscriptionCells();
    AddItemCells();
    SetActive(emptyText, GetCellCount() < 1);
}

void InventoryDialog::AddSubscriptionCells() {
    for (const auto& subscription : SubscriptionManager::instance().GetActiveSubscriptionConfigs())
        AddCell(subscription);
}

void InventoryDialog::AddItemCells() {
    const ItemManager& items = ItemManager::instance();
    for (const auto& item : items.GetAvailableItemConfigs(typesToDisplay))
        if (item->alwaysVisible || items.GetItemCount(item.get(), true) > 0)
            AddCell(item);
}

// --- The dot ---

void InventoryButtonNotificationDot::OnEnabled() {
    m_dialogClosed = BaseDialog::OnDialogClosed.Subscribe([this](BaseDialog& dialog) {
        if (dynamic_cast<InventoryDialog*>(&dialog))
            ForceRefreshOnNextUpdate();
    });
}

void InventoryButtonNotificationDot::OnDisabled() {
    m_dialogClosed.Disconnect();
    BaseNotificationDot::OnDisabled();
}

Routine InventoryButtonNotificationDot::ShouldShowRedDot() {
    const ItemManager& items = ItemManager::instance();
    const SubscriptionManager& subscriptions = SubscriptionManager::instance();
    shouldShowRedDotResult = (items.initialized && items.IsAnyItemMarkedNew(InventoryDialog::typesToDisplay)) ||
                             (subscriptions.initialized && subscriptions.IsAnySubscriptionMarkedNew());
    return {};
}

}  // namespace wendlow
