#include "shop/ui/PriceCells.h"

#include "economy/resources/ResourceCost.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/store/IAPManager.h"
#include "ui/lists/IconAndAmountCell.h"

namespace wendlow {

WENDLOW_REGISTER(IAPBundleCostCell)

void IAPBundleCostCell::OnCreated() {
    connections += IAPManager::lateInitialization.Subscribe([this] { RefreshPrice(); });
}

void IAPBundleCostCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    RefreshPrice();
}

void IAPBundleCostCell::RefreshPrice() {
    if (!data)
        return;
    m_amount = IAPManager::instance().GetRealMoneyPrice(data->iapBundleName);
    const std::string price = IAPManager::instance().GetFormattedProductPrice(data->iapBundleName);
    SetText(costText, price.empty() ? "..." : price);
}

ResourceCostCell* ShowPrice(SceneObject* costPanel, ResourceCostCell* resourceTemplate,
                            IAPBundleCostCell* storeTemplate, IShopItemConfig& item) {
    if (!costPanel)
        return nullptr;
    costPanel->DestroyChildrenNow();
    RectTransform* panel = &costPanel->GetRect();
    if (auto cost = std::dynamic_pointer_cast<ResourceCost>(ShopItemUIHelper::GetCost(&item)))
        return ShopItemUIHelper::PopulateCostCell(panel, resourceTemplate,
                                                  std::make_shared<ResourceCostCellData>(std::move(cost)));
    if (const auto* storeItem = dynamic_cast<const IAPShopItemConfig*>(&item))
        ShopItemUIHelper::PopulateCostCell(panel, storeTemplate,
                                           std::make_shared<IAPBundleCostCellData>(storeItem->GetIAPBundleName()));
    return nullptr;
}

}  // namespace wendlow
