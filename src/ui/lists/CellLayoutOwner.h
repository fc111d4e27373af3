/*
 * Gives a cell or dialog the operations of its list without virtual calls of its own. Each method
 * asks Find for the layout, and Find asks the Owner's GetCellLayout anew every time. Without a
 * layout a warning is logged and the caller gets a neutral result: nothing done, an empty vector,
 * null, 0 or -1.
 */
#pragma once

#include "engine/base/Log.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

// Hands the operations of a list on to the one list of a cell or dialog, which says by GetCellLayout which one it is.
template <class Owner, class TCellLayout>
class CellLayoutOwner {
public:
    using TCell = typename TCellLayout::CellType;
    using DataList = typename TCellLayout::DataList;
    using DataPointer = typename DataList::value_type;

    // Always asks for sorting, which takes effect only if the cell template is comparable.
    void PopulateCells(const DataList& cellDatas) {
        if (TCellLayout* layout = Find("populate cells"))
            layout->PopulateCells(cellDatas, true);
    }
    void ClearCells() {
        if (TCellLayout* layout = Find("clear cells"))
            layout->ClearCells();
    }
    // Drops the cell that the layout returns, so a refused entry shows only in the log; GetCell
    // tells whether it is there.
    void AddCell(DataPointer cellData) {
        if (TCellLayout* layout = Find("add cell"))
            layout->AddCell(std::move(cellData));
    }
    void AddCells(const DataList& cellDatas) {
        if (TCellLayout* layout = Find("add cells"))
            layout->AddCells(cellDatas);
    }
    // Copies the pointers out, because the layout's own GetCells is a lazy view of its live cells.
    // The result can therefore be passed to RemoveCells, but its pointers don't outlast the cells.
    std::vector<TCell*> GetCells() const {
        std::vector<TCell*> cells;
        if (TCellLayout* layout = Find("get cells"))
            for (TCell* cell : layout->GetCells())
                cells.push_back(cell);
        return cells;
    }
    std::vector<std::string> GetCellIds() const {
        TCellLayout* layout = Find("get cell ids");
        return layout ? layout->GetCellIds() : std::vector<std::string>();
    }
    TCell* GetCell(std::string_view cellId) const {
        TCellLayout* layout = Find("get cell");
        return layout ? layout->GetCell(cellId) : nullptr;
    }
    TCell* GetCell(int index) const {
        TCellLayout* layout = Find("get cell");
        return layout ? layout->GetCell(index) : nullptr;
    }
    // 0 means an empty list as well as a missing one.
    int GetCellCount() const {
        TCellLayout* layout = Find("get cell count");
        return layout ? layout->GetCellCount() : 0;
    }
    int GetCellIndexOf(const TCell* cell) const {
        TCellLayout* layout = Find("get cell index of");
        return layout ? layout->GetCellIndexOf(cell) : -1;
    }
    void RefreshCells() {
        if (TCellLayout* layout = Find("refresh cells"))
            layout->RefreshCells();
    }
    void RemoveCell(TCell* cell, bool animate = false) {
        if (TCellLayout* layout = Find("remove cell"))
            layout->RemoveCell(cell, animate);
    }
    void RemoveCell(std::string_view cellId, bool animate = false) {
        if (TCellLayout* layout = Find("remove cell"))
            layout->RemoveCell(cellId, animate);
    }
    void RemoveCells(const std::vector<TCell*>& cells, bool animate = false) {
        if (TCellLayout* layout = Find("remove cells"))
            layout->RemoveCells(cells, animate);
    }
    void SortCells() {
        if (TCellLayout* layout = Find("sort cells"))
            layout->SortCells();
    }
    void SortCells(const std::function<bool(const TCell&, const TCell&)>& comesBefore) {
        if (TCellLayout* layout = Find("sort cells"))
            layout->SortCells(comesBefore);
    }

protected:
    // The cast holds only if Owner derives from CellLayoutOwner with itself as first argument.
    // GetCellLayout must be accessible from here, so it is public in the owner. The action
    // completes the warning, as in "Cannot add cell; cellLayout is null."
    TCellLayout* Find(const char* action) const {
        TCellLayout* layout = static_cast<const Owner*>(this)->GetCellLayout();
        if (!layout)
            Log::Warning(std::string("Cannot ") + action + "; cellLayout is null.");
        return layout;
    }
};

}  // namespace wendlow
