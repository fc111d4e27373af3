#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class IReward;
class IconAndAmountBehaviour;
class ResourceCost;

// An icon with a number that can count.
class IconAndAmountCell : public BaseCell<struct IconAndAmountCellData> {
public:
    void Populate(std::shared_ptr<IconAndAmountCellData> cellData) override;
    void RefreshAmount(double amount);
    void SetOriginalLabelColor(Color color);
    double GetDisplayedAmount() const { return m_displayedAmount; }

private:
    WENDLOW_DESCRIBE(IconAndAmountCell, (Cell), (iconAndAmount))
    Ref<IconAndAmountBehaviour> iconAndAmount;
    double m_displayedAmount = 0;
};
struct IconAndAmountCellData : ICellData {
    const Sprite* icon = nullptr;
    double amount = 0;
    Color amountIncrementColor;
    Color amountDecrementColor;
    bool tweenAmount = false;
    bool tweenIcon = false;

    std::string GetId() const override { return {}; }
};

class IconAndAmountCellLayout : public BaseCellLayout<IconAndAmountCell, IconAndAmountCellData> {
    WENDLOW_DESCRIBE(IconAndAmountCellLayout, (CellLayout), ())
};

// An icon with a name, and a description if there is one.
struct IconizedListCellData : ICellData {
    const Sprite* icon = nullptr;
    std::string name;
    std::string description;

    std::string GetId() const override { return {}; }
};

class IconizedListCell : public BaseCell<IconizedListCellData> {
public:
    void Populate(std::shared_ptr<IconizedListCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(IconizedListCell, (Cell), (iconImage, nameText, descriptionText))
    OptionalRef<Image> iconImage;
    Ref<Label> nameText;
    OptionalRef<Label> descriptionText;
};

class IconizedListCellLayout : public BaseCellLayout<IconizedListCell, IconizedListCellData> {
    WENDLOW_DESCRIBE(IconizedListCellLayout, (CellLayout), ())
};

// How much the player has of a resource; follows every change.
class ResourceCell : public BaseCell<struct ResourceCellData> {
public:
    void Populate(std::shared_ptr<ResourceCellData> cellData) override;
    void Refresh() override;
    const std::string& GetResourceName() const;
    const SceneObject* GetDooberTarget() const;
    // What it is good for, how it comes by itself, and what it does.
    static void ShowInfo(const std::string& resourceName, SceneObject& place);
    // Without a listener it tells about itself.
    void OnClick();

    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(ResourceCell, (Cell), (iconAndAmount))
    virtual void OnResourceAmountModified(const std::string& resourceName, double resourceValue);

private:
    Ref<IconAndAmountBehaviour> iconAndAmount;
};
struct ResourceCellData : ICellData {
    std::string resourceName;
    std::function<void(ResourceCell&)> clickListener;
    float refreshAmountDelay = 0;

    std::string GetId() const override { return resourceName; }
};

class ResourceCellLayout : public BaseCellLayout<ResourceCell, ResourceCellData> {
public:
    using BaseCellLayout::PopulateCells;
    void PopulateCells(const std::vector<std::string>& resourceNames,
                       const std::function<void(ResourceCell&)>& clickListener);

private:
    WENDLOW_DESCRIBE(ResourceCellLayout, (CellLayout), ())
};

// The price of something, or a text in its place.
struct ResourceCostCellData : ICellData {
    std::shared_ptr<const ResourceCost> cost;

    explicit ResourceCostCellData(std::shared_ptr<const ResourceCost> resourceCost) : cost(std::move(resourceCost)) {}
    std::string GetId() const override;
};

class ResourceCostCell : public BaseCell<ResourceCostCellData> {
public:
    void Populate(std::shared_ptr<ResourceCostCellData> cellData) override;
    void Refresh() override;
    void SetOverrideKey(std::string_view key);
    void ClearOverrideKey() { SetOverrideKey({}); }

private:
    WENDLOW_DESCRIBE(ResourceCostCell, (Cell), (iconAndAmount))
    Ref<IconAndAmountBehaviour> iconAndAmount;
    std::string m_overrideCostKey;
};

}  // namespace wendlow
