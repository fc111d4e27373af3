#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseScreen.h"

namespace wendlow {

class Line;
class WorldMapCell;
class WorldMapCellLayout;
class WorldMapMarker;
class WorldMapZone;
struct WorldMapCellData;

// A screen of map art without behaviour of its own.
class MapScreen : public BaseScreen {
    WENDLOW_DESCRIBE(MapScreen, (BaseScreen), ())
};

// The whole mountain, with the prestige levels along the path to its summit. When the player has come further since the
// last look, the marker walks there.
class WorldMapScreen : public BaseScreen {
public:
    static constexpr float DEFAULT_SCROLL_ANIMATION_TIME = 0.33f;
    static constexpr float SCROLL_OFFSET_Y_AMOUNT = 700;
    static constexpr float LINE_EVALUATION_DELTA = 0.001f;
    static constexpr float MAXIMUM_LINE_PROXIMITY_DISTANCE = 30;
    static constexpr float PLAYER_MARKER_PERCENTAGE_PER_SECOND = 0.05f;
    static constexpr float PLAYER_MARKER_PERCENTAGE_OFFSET_OF_NODE_DIFFERENCE = 0.27f;

    Event<WorldMapScreen&> onAnimationCompleteEvent;  // the marker has arrived

    // Opens the map over the board, or shows its present state when it is open.
    static void Open();

    void OnCreated() override;
    Routine Populate() override;
    // To be called whenever the map opens.
    void Refresh();
    // Back to the board.
    void OnMenuButtonClick();

    WorldMapCell* GetMapCellForPrestigeLevel(int prestigeLevel) const;
    WorldMapCell* GetActiveMapCell() const;
    void SetActiveMapCell(WorldMapCell* cell);
    // The level up to which the player has seen the marker walk.
    int GetFurthestPrestigeLevel(int defaultPrestigeLevel) const;
    void SetFurthestPrestigeLevel(int prestigeLevel);
    void SetMarkerPosition();

private:
    WENDLOW_DESCRIBE(WorldMapScreen, (BaseScreen),
                     (contentRect, line, lineWidth, lineColor, ignoreLastLineMarker, upperPadding, lineContainer,
                      markerContainerRect, cellLayoutRectTransform, cellLayout, fadeImage, playerMarker, mist))

    using CellDataList = std::vector<std::shared_ptr<WorldMapCellData>>;

    void HideBottomHUD() const;
    CellDataList MakeCellDatas();
    void LinkNeighbours();
    Routine RefreshRoutine();
    Routine BuildMap();
    void SetSizes();
    void DrawLines();
    Routine SetupAnimationPercentages();
    Routine ShowProgress();
    void TweenCompletedLevel();
    Routine AnimatePlayerMarkerToActiveCellFromCell(Ref<WorldMapCell> cell);
    Routine AnimatePlayerOverLine(float startingPercentage, float endingPercentage);
    void PlacePlayer(float place);
    void AccompanyMarker(float place);
    Routine AnimateScrollToMapCell(Ref<WorldMapCell> cell);
    float ClampScroll(float y) const;

    Ref<SceneObject> contentRect;
    Ref<Line> line;
    int lineWidth = 30;
    Color lineColor;
    bool ignoreLastLineMarker = false;  // the uppermost point of the path
    int upperPadding = 200;
    Ref<SceneObject> lineContainer;
    Ref<SceneObject> markerContainerRect;
    Ref<SceneObject> cellLayoutRectTransform;
    Ref<WorldMapCellLayout> cellLayout;
    OptionalRef<Image> fadeImage;  // covers the map while it is built
    OptionalRef<WorldMapMarker> playerMarker;
    OptionalRef<WorldMapZone> mist;  // over all that is ahead

    Ref<WorldMapCell> m_activeMapCell;
    std::unordered_map<int, std::string> m_cellNamesByPrestigeLevel;
    CellDataList m_cachedCellData;
    bool m_hasDrawnLines = false;
    RoutineHandle m_playerMarkerAnimationRoutine;
    RoutineHandle m_scrollRoutine;
};

}  // namespace wendlow
