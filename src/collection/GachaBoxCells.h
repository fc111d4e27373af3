#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class BaseProgressBarBehaviour;
class GachaBoxItemConfig;
class IReward;
class RewardCell;

struct GachaBoxItemCellData : ICellData {
    std::string gachaBoxName;
    std::shared_ptr<GachaBoxItemConfig> boxItemConfig;

    GachaBoxItemCellData(std::string box, std::shared_ptr<GachaBoxItemConfig> item)
        : gachaBoxName(std::move(box)), boxItemConfig(std::move(item)) {}
    std::string GetId() const override;
};

// What the cards of box items have in common: a tap on a worker's tells about him.
class BaseGachaBoxItemCell : public BaseCell<GachaBoxItemCellData> {
public:
    using CellData = GachaBoxItemCellData;

    virtual void OnClick();
    std::shared_ptr<IReward> GetReward() const;

protected:
    WENDLOW_DESCRIBE(BaseGachaBoxItemCell, (Cell), (rewardCell, background))

    void PopulateReward();
    int GetPullsLeft() const;

    OptionalRef<RewardCell> rewardCell;
    OptionalRef<Image> background;
};

// A prize and how many of it have been drawn.
class GachaBoxItemCell : public BaseGachaBoxItemCell {
public:
    void Populate(std::shared_ptr<CellData> cellData) override;
    // Only what is in a full box.
    void SetSimpleView();

private:
    WENDLOW_DESCRIBE(GachaBoxItemCell, (BaseGachaBoxItemCell),
                     (icon, rewardCount, pulledCount, maxLabel, darkForeGround, simpleMaxLabelText))

    void SetParentActive(const Component* component, bool active) const;

    OptionalRef<Image> icon;
    OptionalRef<Label> rewardCount;
    OptionalRef<Label> pulledCount;
    OptionalRef<SceneObject> maxLabel;
    OptionalRef<Image> darkForeGround;
    OptionalRef<Label> simpleMaxLabelText;
};

// The same for worker cards, with a pile of them.
class GachaBoxCardsCell : public GachaBoxItemCell {
public:
    void Populate(std::shared_ptr<CellData> cellData) override;

private:
    WENDLOW_DESCRIBE(GachaBoxCardsCell, (GachaBoxItemCell), (cardsIcon))

    OptionalRef<Image> cardsIcon;
};

// With a bar that fills up as the prizes are drawn.
class GachaBoxItemCellOld : public BaseGachaBoxItemCell {
public:
    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;

private:
    WENDLOW_DESCRIBE(GachaBoxItemCellOld, (BaseGachaBoxItemCell), (progressBar, completedCheckmark))

    OptionalRef<BaseProgressBarBehaviour> progressBar;
    OptionalRef<Image> completedCheckmark;
};

class GachaBoxItemCellLayout : public BaseCellLayout<GachaBoxItemCellOld, GachaBoxItemCellData> {
    WENDLOW_DESCRIBE(GachaBoxItemCellLayout, (CellLayout), ())
};

}  // namespace wendlow
