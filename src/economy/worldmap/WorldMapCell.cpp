#include "economy/worldmap/WorldMapCell.h"

#include <algorithm>

#include "content/names/TemplateManager.h"
#include "core/state/UserManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/views/PrestigeDialogs.h"
#include "economy/prestige/views/RewardChest.h"
#include "economy/worldmap/WorldMapArea.h"
#include "economy/worldmap/WorldMapMarker.h"
#include "economy/worldmap/WorldMapNode.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "rewards/OneTimeRewards.h"
#include "rewards/loot/LootManager.h"

namespace wendlow {

WENDLOW_REGISTER(WorldMapCell)
WENDLOW_REGISTER(WorldMapCellLayout)

namespace {

std::string GetClaimedFlag(const std::string& cellName) {
    return cellName + "_Claimed";
}

bool IsClaimed(const std::string& cellName) {
    return UserManager::instance().GetFlag(GetClaimedFlag(cellName));
}

constexpr std::string_view GIFT = "Map";
[[maybe_unused]] const bool s_gifts = OneTimeRewards::AddKind(GIFT, [](std::string_view cellName, int) {
    const auto& maps = PrestigeManager::instance().config->mapConfigs;
    const auto map = std::ranges::find(maps, cellName, &MapConfig::name);
    return map == maps.end() ? Rewards() : map->rewards;
});

}  // namespace

void WorldMapCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    FindMarkers();
    if (!data)
        return;
    FindProgress();
    AddNode();
    if (area && !data->levelConfigs.empty())
        PopulateArea();
}

// One for each district: where the player is in it, else where he has left it or will come into it.
bool WorldMapCell::CarriesDistrictMarker() const {
    return districtMarker && (isActiveMapCell || (hasCompletedCell ? data->isDistrictTop : data->isDistrictFoot));
}

void WorldMapCell::PopulateArea() {
    const PrestigeLevelConfig& level = *data->levelConfigs.front();
    m_isAboutToOpen = IsReached() && data->mapScreen && level.prestige > data->mapScreen->GetFurthestPrestigeLevel(1);
    const bool hasMarker = CarriesDistrictMarker();
    area->Populate(hasMarker ? [this](WorldMapArea&) { districtMarker->OnClick(); } : WorldMapArea::MapAreaDelegate());
    area->SetAsActiveDistrict(isActiveMapCell && !m_isAboutToOpen);
    RefreshLock();
    if (!hasMarker)
        return;
    districtMarker->Populate(
        [&level](WorldMapMarker&) { DialogHelper::DisplayDistrictMultiplierDialog(level, false); });
    districtMarker->Populate(data->district);
    if (hasCompletedCell)
        districtMarker->SetAsPreviousMarker();
    else
        districtMarker->SetAsActiveMarker(isActiveMapCell && !m_isAboutToOpen);
}

void WorldMapCell::RefreshLock() {
    if (area)
        area->SetLocked(!IsReached() || m_isAboutToOpen);
}

void WorldMapCell::FindMarkers() {
    m_markers.clear();
    if (!markersContainerRect)
        return;
    for (const auto& child : markersContainerRect->GetChildren())
        if (auto* marker = child->GetComponent<WorldMapMarker>()) {
            SetEnabled(marker->image, false, true);
            m_markers.emplace_back(marker);
        }
}

// Levels of a stretch are numbered without gaps.
void WorldMapCell::FindProgress() {
    const PrestigeLevelConfig* active = PrestigeManager::instance().activeLevelConfig;
    if (!active || data->levelConfigs.empty())
        return;
    const int first = data->levelConfigs.front()->prestige, last = data->levelConfigs.back()->prestige;
    hasCompletedCell = last < active->prestige;
    isActiveMapCell = first <= active->prestige && active->prestige <= last;
    achievedLevel = std::clamp(active->prestige - first, 0, static_cast<int>(data->levelConfigs.size()));
    if (isActiveMapCell && data->mapScreen)
        data->mapScreen->SetActiveMapCell(this);
}

void WorldMapCell::AddNode() {
    const SceneObject* node = nodeContainerRect
                                  ? TemplateManager::instance().AddChildTemplate(nodeContainerRect, "WorldMapCellNode")
                                  : nullptr;
    mapNode = node ? node->GetComponent<WorldMapNode>() : nullptr;
    if (mapNode)
        mapNode->Populate(this);
}

float WorldMapCell::GetHeight() const {
    const auto* element = GetComponent<LayoutElement>();
    return element ? std::max(element->GetMinimum(Axis::Vertical), 0.f) : 0;
}

bool WorldMapCell::CanClaimReward() const {
    return hasCompletedCell && !HasClaimedReward() && data->mapConfig && !data->mapConfig->rewards.empty();
}

bool WorldMapCell::HasClaimedReward() const {
    return !data || IsClaimed(data->cellName);
}

bool WorldMapCell::HasReward() {
    const PrestigeManager& prestige = PrestigeManager::instance();
    int completed = prestige.GetTotalPrestigeLevel() - 1;
    if (prestige.config)
        for (const MapConfig& map : prestige.config->mapConfigs) {
            completed -= map.prestigeLevels;
            if (completed < 0)
                break;
            if (!map.rewards.empty() && !IsClaimed(map.name))
                return true;
        }
    return false;
}

// The reward and the mark that it is taken change together: however the dialog is closed, it can't be had twice.
void WorldMapCell::TryClaimReward() {
    if (!CanClaimReward())
        return;
    const Rewards rewards = OneTimeRewards::Grant(GIFT, data->cellName);
    UserManager::instance().SetFlag(GetClaimedFlag(data->cellName), true);
    if (mapNode)
        mapNode->OnRewardClaimed();
    DisplayRewardChest(rewards, LootManager::instance().GetPrestigeChestTemplate(), false);
}

void WorldMapCell::AnimateUnlock() {
    if (!std::exchange(m_isAboutToOpen, false))
        return;
    area->AnimateUnlock();
    area->SetAsActiveDistrict(isActiveMapCell);
    if (!isActiveMapCell || !districtMarker)
        return;
    districtMarker->SetAsActiveMarker(true);
    districtMarker->AnimateMarker();
}

void WorldMapCell::SetButtonsEnabled(bool enabled) {
    if (mapNode)
        mapNode->SetButtonsEnabled(enabled);
    if (area)
        area->SetControlsEnabled(enabled);
}

Cell* WorldMapCellLayout::GetCellTemplate(const WorldMapCellData& cellData) const {
    const TemplateManager& templates = TemplateManager::instance();
    const std::string_view name = templates.GetTemplateName(cellData.cellName, true, GameMode::Default);
    const SceneObject* own = name.empty() ? nullptr : templates.GetTemplate(name, {}, true);
    Cell* cell = own ? own->GetComponent<WorldMapCell>() : nullptr;
    return cell ? cell : BaseCellLayout::GetCellTemplate(cellData);
}

float WorldMapCellLayout::GetHeight() const {
    float height = 0;
    for (const WorldMapCell* cell : GetCells())
        height += cell ? cell->GetHeight() : 0;
    return height;
}

void WorldMapCellLayout::SetButtonsEnabled(bool enabled) {
    for (WorldMapCell* cell : GetCells())
        if (cell)
            cell->SetButtonsEnabled(enabled);
}

}  // namespace wendlow
