#pragma once

#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class MilestoneProgressionMarkCellData : public ICellData {
public:
    int index = 0;
    const Sprite* reachedIcon = nullptr;  // null: that of the view
    const Sprite* pendingIcon = nullptr;
    Vec2 anchoredPosition;  // the layout says where
    Vec2 sizeDelta;

    std::string GetId() const override { return std::to_string(index); }
};

// One step on the way to the next prestige level: reached as soon as so many quests are claimed.
class MilestoneProgressionMarkCell : public BaseCell<MilestoneProgressionMarkCellData> {
public:
    using CellData = MilestoneProgressionMarkCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(MilestoneProgressionMarkCell, (Cell), (reachedIcon, pendingIcon))

    int m_index = -1;
    OptionalRef<Image> reachedIcon;
    OptionalRef<Image> pendingIcon;
};

// Spreads marks evenly over a progress bar.
class MilestoneProgressionMarkCellLayout
    : public BaseCellLayout<MilestoneProgressionMarkCell, MilestoneProgressionMarkCellData> {
public:
    // One mark for each number from 0, with the pictures of the view.
    static DataList MakeMarks(int count);
    void PopulateCells(const DataList& cellDatas, bool sort = true);
    // From one mark to the next.
    float GetMarksOffset(int numberOfSegments) const;

private:
    WENDLOW_DESCRIBE(MilestoneProgressionMarkCellLayout, (CellLayout), ())
};

}  // namespace wendlow
