#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/lists/CellLayout.h"

namespace wendlow {

class ScrollView;

// For lists of hundreds of rows of one height: only as many cells exist as there is room for. Whoever scrolls out of
// sight at one end comes back at the other with the next row.
//     <RollingCellLayout cellTemplate="NameCell" scrollView="self" with="ScrollView" spacing="8">
//       <Object name="content" anchor="fillTop"/>
//     </RollingCellLayout>
// The template stands at the top edge of its parent, anchor="fillTop".
class RollingCellLayout : public BaseBehaviour {
public:
    // Keeps the place to which the player has scrolled.
    void PopulateCells(CellDatas cellDatas);
    void ClearCells() { PopulateCells({}); }
    // The next rows that come appear one after the other.
    void SetFadesIn(bool fadesIn) { m_fadesIn = fadesIn; }
    int GetRowCount() const { return static_cast<int>(m_cellDatas.size()); }
    // Brings it into the middle, or to the upper edge, as far as the ends allow.
    void ScrollTo(int row, bool isCentered = true);
    // Null for a row that is out of sight.
    Cell* GetCell(int row) const;
    // Whether the row, or a part of it, lies behind that edge of the view.
    bool IsBehindTop(int row) const;
    bool IsBehindBottom(int row) const;
    std::vector<SceneObject*> GetVisibleRows() const;  // from above

    void OnLateTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(RollingCellLayout, (BaseBehaviour), (scrollView, cellTemplate, spacing))

    struct Place {
        Ref<Cell> cell;
        int row = -1;  // -1: none
    };

    float GetRowHeight() const;
    float GetViewHeight() const;
    float GetHiddenHeight() const;
    float GetHeightAbove() const;  // that is scrolled out of sight
    float GetTop(int row) const;   // below the upper edge of the view
    void MoveToSoughtRow();
    void EmptyPlaces();
    void MakeCells();
    void ShowRow(int row);
    void FadeRowsIn();

    Ref<ScrollView> scrollView;
    Ref<Cell> cellTemplate;
    float spacing = 0;

    CellDatas m_cellDatas;
    std::vector<Place> m_places;  // a row is shown in the place with its number, counted round
    float m_viewHeight = 0;
    int m_soughtRow = -1;
    bool m_isSoughtRowCentered = true;
    bool m_fadesIn = false;
};

}  // namespace wendlow
