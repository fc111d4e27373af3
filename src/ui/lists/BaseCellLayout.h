#pragma once

#include <ranges>

#include "ui/lists/CellLayout.h"

namespace wendlow {

// A list of cells T1 that show data T2. Every filling clears it first; cells are never matched to new data.
//     class LanguageCellLayout : public BaseCellLayout<LanguageCell, LanguageCellData> {
//         WENDLOW_DESCRIBE(LanguageCellLayout, (CellLayout), ())
//     };
// In the view file: <LanguageCellLayout cellTemplate="LanguageCell"><Column name="layoutGroup"/></LanguageCellLayout>
template <class T1, class T2>
class BaseCellLayout : public CellLayout {
public:
    using CellType = T1;
    using DataType = T2;
    using DataList = std::vector<std::shared_ptr<T2>>;

    BaseCellLayout() : CellLayout(CellReuse::None) {}
    using CellLayout::GetLayoutGroup;

    // At once. Sorting concerns cells that know their order.
    void PopulateCells(const DataList& cellDatas, bool sort = true) { Populate(ToCellDatas(cellDatas), sort); }
    // Over as many frames as it needs. Refused while another one runs; goes on after the list was hidden.
    void StartPopulateCellsRoutine(const DataList& cellDatas, bool sort = true) {
        StartPopulating(ToCellDatas(cellDatas), sort);
    }
    // For those who wait for its end.
    Routine PopulateCellsRoutine(const DataList& cellDatas, bool sort = true) {
        return PopulateOverFrames(ToCellDatas(cellDatas), sort);
    }

    // Null, with a warning, for no data and for an id that is already there.
    virtual T1* AddCell(std::shared_ptr<T2> cellData) { return static_cast<T1*>(CellLayout::AddCellFor(cellData)); }
    void AddCells(const DataList& cellDatas) {
        for (const std::shared_ptr<T2>& cellData : cellDatas)
            AddCell(cellData);
    }

    auto GetCells() const {
        return m_cells | std::views::transform([](const Ref<Cell>& cell) { return static_cast<T1*>(cell.Get()); });
    }
    T1* GetCell(std::string_view cellId) const { return static_cast<T1*>(FindCell(cellId)); }
    T1* GetCell(int index) const { return static_cast<T1*>(FindCell(index)); }
    int GetCellIndexOf(const T1* cell) const { return FindIndex(cell); }  // -1: not in the list

    using CellLayout::RemoveCell;
    void RemoveCells(const std::vector<T1*>& cells, bool animate = false) {
        for (T1* cell : cells)
            RemoveCell(cell, animate);
    }

    void SortCells() { SortByTemplate(); }
    void SortCells(const std::function<bool(const T1&, const T1&)>& comesBefore) {
        SortBy([&](const Cell& a, const Cell& b) {
            return comesBefore(static_cast<const T1&>(a), static_cast<const T1&>(b));
        });
    }

protected:
    explicit BaseCellLayout(CellReuse reuse) : CellLayout(reuse) {}

    // For lists whose cells differ.
    virtual LayoutGroup* GetLayoutGroup(const T2& cellData) const { return CellLayout::GetGroupFor(cellData); }
    virtual Cell* GetCellTemplate(const T2& cellData) const { return CellLayout::GetTemplateFor(cellData); }

private:
    static CellDatas ToCellDatas(const DataList& cellDatas) { return CellDatas(cellDatas.begin(), cellDatas.end()); }

    LayoutGroup* GetGroupFor(const ICellData& cellData) const final {
        return GetLayoutGroup(dynamic_cast<const T2&>(cellData));
    }
    Cell* GetTemplateFor(const ICellData& cellData) const final {
        return GetCellTemplate(dynamic_cast<const T2&>(cellData));
    }
    Cell* AddCellFor(const std::shared_ptr<ICellData>& cellData) final {
        return AddCell(std::dynamic_pointer_cast<T2>(cellData));
    }
};

// Keeps its cells for the next filling. They stay where they were made, so such lists are sorted after filling.
template <class T1, class T2>
class PooledCellLayout : public BaseCellLayout<T1, T2> {
public:
    PooledCellLayout() : BaseCellLayout<T1, T2>(CellReuse::Own) {}
};

// Shares its cells with all other lists.
template <class T1, class T2>
class BaseAssetPoolCellLayout : public BaseCellLayout<T1, T2> {
public:
    BaseAssetPoolCellLayout() : BaseCellLayout<T1, T2>(CellReuse::Shared) {}
};

}  // namespace wendlow
