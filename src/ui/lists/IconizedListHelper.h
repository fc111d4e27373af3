#pragma once

#include "rewards/IReward.h"
#include "ui/lists/IconAndAmountCell.h"

namespace wendlow {

// Rewards and amounts as rows with an icon and a name. Empty when there is
// nothing to show.
class IconizedListHelper {
public:
    using CellDataList = IconizedListCellLayout::DataList;

    static CellDataList GetCellDatas(const std::shared_ptr<IReward>& reward);
    static CellDataList GetCellDatas(const Rewards& rewards);
    static CellDataList GetCellDatas(const OrderedMap<std::string, double>& resourceAmounts);
};

}  // namespace wendlow
