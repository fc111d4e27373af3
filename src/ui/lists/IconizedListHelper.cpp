#include "ui/lists/IconizedListHelper.h"

#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"

namespace wendlow {

namespace {

std::shared_ptr<IconizedListCellData> MakeRow(const IReward& reward, std::string name) {
    auto row = std::make_shared<IconizedListCellData>();
    row->icon = reward.GetIcon();
    row->name = std::move(name);
    return row;
}

}  // namespace

IconizedListHelper::CellDataList IconizedListHelper::GetCellDatas(const std::shared_ptr<IReward>& reward) {
    if (!reward) {
        Log::Warning("Cannot get cell data; reward is null.");
        return {};
    }
    if (const auto* warp = dynamic_cast<const TimeWarpReward*>(reward.get()))
        return GetCellDatas(warp->GetPotentialResources());
    const auto* resource = dynamic_cast<const ResourceReward*>(reward.get());
    const bool iconSaysAll =
        resource && resource->localizationKey.empty() &&
        ResourceManager::instance().HasResourceTag(resource->resourceName, ResourceTag::ICONIZED_NAME);
    return {MakeRow(*reward, iconSaysAll ? reward->LocalizeAmount(1) : reward->Localize(1))};
}

IconizedListHelper::CellDataList IconizedListHelper::GetCellDatas(const Rewards& rewards) {
    CellDataList rows;
    for (const std::shared_ptr<IReward>& reward : rewards)
        for (auto& row : GetCellDatas(reward))
            rows.push_back(std::move(row));
    return rows;
}

IconizedListHelper::CellDataList IconizedListHelper::GetCellDatas(
    const OrderedMap<std::string, double>& resourceAmounts) {
    Rewards rewards;
    for (const auto& [name, amount] : resourceAmounts)
        rewards.push_back(std::make_shared<ResourceReward>(name, amount));
    return GetCellDatas(rewards);
}

}  // namespace wendlow
