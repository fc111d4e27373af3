#pragma once

#include <memory>
#include <string>

#include "economy/resources/ICost.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "shop/IShopItemConfig.h"
#include "ui/lists/Cell.h"

namespace wendlow {

class ResourceCostCell;

struct IAPBundleCostCellData : ICellData {
    std::string iapBundleName;

    explicit IAPBundleCostCellData(std::string name) : iapBundleName(std::move(name)) {}
    std::string GetId() const override { return iapBundleName; }
};

// What the store takes for a bundle; empty until the store has told it.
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

// For cells with a price and a button that pays it. They describe the fields buyButton, costIcon and costText.
template <class T>
class BasePurchasableCell : public BaseCell<T> {
public:
    void PopulateCost(std::shared_ptr<ICost> newCost) {
        cost = std::move(newCost);
        if (!cost)
            return;
        this->SetSprite(costIcon, cost->GetIcon());
        this->SetActive(costIcon, true);
        RefreshCostText();
    }
    bool CheckCost() const { return cost && cost->Check(1); }
    std::string LocalizeCostAmount() const { return cost ? cost->LocalizeAmount(1) : std::string(); }
    virtual void RefreshBuyButton() { this->SetInteractable(buyButton, CheckCost()); }
    virtual void RefreshCostText() { this->SetText(costText, LocalizeCostAmount()); }
    virtual void OnBuyButtonClick() {}

protected:
    Ref<Button> buyButton;
    Ref<Image> costIcon;
    Ref<Label> costText;
    std::shared_ptr<ICost> cost;
};

}  // namespace wendlow
