#pragma once

#include <memory>
#include <string>

#include "engine/ui/Label.h"
#include "shop/IShopItemConfig.h"
#include "ui/lists/Cell.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class ICost;
class ResourceCostCell;

struct IAPBundleCostCellData : ICellData {
    std::string iapBundleName;

    explicit IAPBundleCostCellData(std::string name) : iapBundleName(std::move(name)) {}
    std::string GetId() const override { return iapBundleName; }
};

// What the store takes for a bundle; dots until the store has told it.
class IAPBundleCostCell : public BaseCell<IAPBundleCostCellData> {
public:
    using CellData = IAPBundleCostCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    double GetAmount() const { return m_amount; }

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(IAPBundleCostCell, (Cell), (costText))
    void RefreshPrice();

    Ref<Label> costText;
    double m_amount = 0;
};

// Puts the price of an item into a panel, in place of what was there: its cell, when it is one in a resource.
ResourceCostCell* ShowPrice(SceneObject* costPanel, ResourceCostCell* resourceTemplate,
                            IAPBundleCostCell* storeTemplate, IShopItemConfig& item);
// Puts it on the button that accepts. Null is free.
void ShowPrice(ConfirmDialog::Options& question, const ICost* cost);

}  // namespace wendlow
