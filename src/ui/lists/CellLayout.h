#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/ui/Layout.h"
#include "ui/lists/Cell.h"

namespace wendlow {

using CellDatas = std::vector<std::shared_ptr<ICellData>>;

// What becomes of cells that a list needs no more.
enum class CellReuse : uint8_t {
    None,    // they are destroyed
    Own,     // the list keeps them for its next filling
    Shared,  // they go back to the pool of all lists
};

// Turns a list of data into one cell for each, in their order. Everything that doesn't depend on their classes is here;
// layouts derive from BaseCellLayout<T1, T2>, and name this class as their described base.
class CellLayout : public BaseBehaviour {
public:
    // Filling over several frames leaves at least so many of them in a second.
    static constexpr int TARGET_FRAME_RATE = 15;

    // While a filling over several frames is under way.
    bool populating() const { return m_populating; }
    LayoutGroup* GetLayoutGroup() const { return layoutGroup; }

    void ClearCells();
    int GetCellCount() const { return static_cast<int>(m_cells.size()); }
    std::vector<std::string> GetCellIds() const;
    virtual void RefreshCells();
    void RemoveCell(std::string_view cellId, bool animate = false);

    void OnEnabled() override;
    void OnDestroyed() override;

protected:
    explicit CellLayout(CellReuse reuse) : m_reuse(reuse) {}

    // Where the cell for this data goes, and what it is a copy of.
    virtual LayoutGroup* GetGroupFor(const ICellData&) const { return layoutGroup; }
    virtual Cell* GetTemplateFor(const ICellData&) const { return cellTemplate; }
    virtual Cell* AddCellFor(const std::shared_ptr<ICellData>& cellData);
    virtual void RemoveCell(Cell* cell, bool animate);

    void Populate(const CellDatas& cellDatas, bool sort);
    void StartPopulating(CellDatas cellDatas, bool sort);
    Routine PopulateOverFrames(CellDatas cellDatas, bool sort);
    Cell* FindCell(std::string_view cellId) const;
    Cell* FindCell(int index) const;
    int FindIndex(const Cell* cell) const;
    void SortBy(const std::function<bool(const Cell&, const Cell&)>& comesBefore);
    void SortByTemplate();

    std::vector<Ref<Cell>> m_cells;

private:
    WENDLOW_DESCRIBE(CellLayout, (BaseBehaviour), (layoutGroup, cellTemplate))

    Cell* InstantiateCell(const ICellData& cellData);
    void DestroyCell(Cell* cell);
    void ReleaseFreeCells();
    Routine PopulateRequested();

    Ref<LayoutGroup> layoutGroup;
    Ref<Cell> cellTemplate;

    struct Request {
        CellDatas cellDatas;
        bool sort;
    };
    CellReuse m_reuse;
    std::unordered_map<std::string, Ref<Cell>> m_cellsById;
    std::vector<Ref<Cell>> m_freeCells;  // the one freed last is used first
    bool m_populating = false;
    std::unique_ptr<const Request> m_request;  // until it is fulfilled
};

}  // namespace wendlow
