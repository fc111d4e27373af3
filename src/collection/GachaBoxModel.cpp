#include "collection/GachaBoxModel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GachaBoxModel)

void GachaBoxModel::SetGachaBoxItemPullCount(const std::string& gachaBoxItemName, int count) {
    if (!gachaBoxItemName.empty())
        pulledItems[gachaBoxItemName] = count;
}

void GachaBoxModel::UpdateGachaBoxItemPullCount(const std::string& gachaBoxItemName, int delta) {
    if (!gachaBoxItemName.empty())
        pulledItems[gachaBoxItemName] += delta;
}

int GachaBoxModel::GetGachaBoxItemPullCount(const std::string& gachaBoxItemName) const {
    return pulledItems.Get(gachaBoxItemName);
}

int GachaBoxModel::GetTotalPullAmount() const {
    int total = 0;
    for (const auto& [name, count] : pulledItems)
        total += count;
    return total;
}

void GachaBoxModel::Reset() {
    completed = false;
    consecutiveCommonPulls = 0;
    lastFreePullAdViewedTimestamp = 0;
    pulledItems.clear();
}

}  // namespace wendlow
