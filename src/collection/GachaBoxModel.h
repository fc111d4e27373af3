#pragma once

#include <string>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// The saved state of one gacha box.
class GachaBoxModel : public BaseModel {
public:
    bool completed = false;
    int consecutiveCommonPulls = 0;
    int64_t lastFreePullAdViewedTimestamp = 0;
    OrderedMap<std::string, int> pulledItems;  // draws by the item's name

    void SetGachaBoxItemPullCount(const std::string& gachaBoxItemName, int count);
    void UpdateGachaBoxItemPullCount(const std::string& gachaBoxItemName, int delta);
    int GetGachaBoxItemPullCount(const std::string& gachaBoxItemName) const;
    int GetTotalPullAmount() const;
    void Reset();  // fills the box again

    WENDLOW_DESCRIBE(GachaBoxModel, (BaseModel),
                     (completed, consecutiveCommonPulls, lastFreePullAdViewedTimestamp, pulledItems))
};

}  // namespace wendlow
