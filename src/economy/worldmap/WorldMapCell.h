#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class DistrictMapMarker;
class MapConfig;
class PrestigeLevelConfig;
class WorldMapDistrict;
class WorldMapMarker;
class WorldMapNode;
class WorldMapScreen;

struct WorldMapCellData : ICellData {
    int cellIndex = 0;  // from the foot of the mountain
    std::string cellName;
    Ref<WorldMapScreen> mapScreen;
    const MapConfig* mapConfig = nullptr;
    std::vector<const PrestigeLevelConfig*> levelConfigs;  // in order
    std::string previousCellName;                          // the one below; empty at the foot
    std::string nextCellName;
    int district = 1;  // those of one district earn more together
    bool isDistrictFoot = false;
    bool isDistrictTop = false;

    std::string GetId() const override { return cellName; }
};

// A stretch of the map with the levels that lie on it. When all of them are done, it pays a reward, once.
class WorldMapCell : public BaseCell<WorldMapCellData> {
public:
    using CellData = WorldMapCellData;

    Ref<WorldMapNode> mapNode;
    bool isActiveMapCell = false;  // the player's level lies here
    bool hasCompletedCell = false;
    int achievedLevel = 0;     // levels of the stretch that are done
    float linePercentage = 0;  // where it lies on the path, from the top

    void Populate(std::shared_ptr<CellData> cellData) override;
    float GetHeight() const;
    // The lowest first, until the map turns them round.
    std::vector<Ref<WorldMapMarker>>& GetLineMarkers() { return m_markers; }

    bool CanClaimReward() const;
    bool HasClaimedReward() const;
    // Whether one of the whole map still waits.
    static bool HasReward();
    void TryClaimReward();
    void SetButtonsEnabled(bool enabled);
    void RefreshLock();
    // When the player's marker has come here for the first time.
    void AnimateUnlock();

private:
    WENDLOW_DESCRIBE(WorldMapCell, (Cell), (nodeContainerRect, markersContainerRect, area, districtMarker))

    bool IsReached() const { return hasCompletedCell || isActiveMapCell; }
    void FindMarkers();
    void FindProgress();
    void AddNode();
    bool CarriesDistrictMarker() const;
    void PopulateArea();

    OptionalRef<SceneObject> nodeContainerRect;
    OptionalRef<SceneObject> markersContainerRect;
    OptionalRef<WorldMapDistrict> area;  // covers the stretch while it is locked
    OptionalRef<DistrictMapMarker> districtMarker;
    std::vector<Ref<WorldMapMarker>> m_markers;
    bool m_isAboutToOpen = false;
};

class WorldMapCellLayout : public BaseCellLayout<WorldMapCell, WorldMapCellData> {
public:
    float GetHeight() const;
    void SetButtonsEnabled(bool enabled);

protected:
    // Each stretch has a picture of its own.
    Cell* GetCellTemplate(const WorldMapCellData& cellData) const override;

private:
    WENDLOW_DESCRIBE(WorldMapCellLayout, (CellLayout), ())
};

}  // namespace wendlow
