/*
 * Makes, finds, sorts and disposes of the cells of a list, independent of their classes. Populate
 * fills at once and PopulateOverFrames in slices; both clear first, then pass each entry through
 * AddCellFor, which gets a cell from InstantiateCell, fills it and registers it. m_cells holds the
 * order, m_cellsById the lookup by id, and the two must be changed together. DestroyCell and
 * InstantiateCell are counterparts: the reuse mode decides in both where a cell goes and where it
 * comes from.
 */
#include "ui/lists/CellLayout.h"

#include "content/assets/AssetPoolManager.h"
#include "core/startup/GameManager.h"
#include "core/time/TargetFrameRateYielder.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(Cell)
WENDLOW_REGISTER(CellLayout)

std::string Cell::GetId() const {
    const ICellData* cellData = GetData();
    return cellData ? cellData->GetId() : std::string();
}

// Filling

void CellLayout::Populate(const CellDatas& cellDatas, bool sort) {
    ClearCells();
    for (const std::shared_ptr<ICellData>& cellData : cellDatas)
        AddCellFor(cellData);
    if (sort)
        SortByTemplate();
    // Concerns CellReuse::Own. If five old cells were freed and three entries needed one each, the
    // two left over are destroyed here.
    ReleaseFreeCells();
}

void CellLayout::StartPopulating(CellDatas cellDatas, bool sort) {
    // A waiting request counts too, since a hidden list has one without m_populating being set.
    if (m_populating || m_request) {
        Log::Warning("Cannot start populating cells; a populate routine is already running.");
        return;
    }
    m_request = std::make_unique<const Request>(std::move(cellDatas), sort);
    // A hidden list only keeps the request; OnEnabled starts it.
    if (IsActive())
        StartRoutine(PopulateRequested());
}

// A filling that was cut off by hiding the list begins anew.
void CellLayout::OnEnabled() {
    if (m_request && !m_populating)
        StartRoutine(PopulateRequested());
}

Routine CellLayout::PopulateRequested() {
    co_await PopulateOverFrames(m_request->cellDatas, m_request->sort);
    m_request.reset();
}

// Takes the data by value, because the coroutine goes on reading it in later frames, when the
// caller's list may be gone.
Routine CellLayout::PopulateOverFrames(CellDatas cellDatas, bool sort) {
    // Ends with the routine, however that ends.
    struct Mark {
        Ref<CellLayout> layout;
        ~Mark() {
            if (layout)
                layout->m_populating = false;
        }
    };
    const Mark mark{this};
    m_populating = true;
    ClearCells();
    TargetFrameRateYielder yielder(TARGET_FRAME_RATE);
    for (const std::shared_ptr<ICellData>& cellData : cellDatas) {
        AddCellFor(cellData);
        if (yielder.Check())
            co_await NextFrame();
    }
    if (sort)
        SortByTemplate();
}

// One cell

Cell* CellLayout::AddCellFor(const std::shared_ptr<ICellData>& cellData) {
    if (!cellData) {
        Log::Warning("Cannot add cell; cellData is null.");
        return nullptr;
    }
    const std::string id = cellData->GetId();
    // Entries without an id skip this check, so a list can hold many of them, but none can be
    // found by id. Of two entries with the same id the first stays.
    if (!id.empty() && FindCell(id)) {
        Log::Warning("Cannot add cell; cell panel already contains " + id + ".");
        return nullptr;
    }
    Cell* cell = InstantiateCell(*cellData);
    if (!cell)
        return nullptr;
    cell->PopulateWith(cellData);
    m_cells.emplace_back(cell);
    if (!id.empty())
        m_cellsById[id] = cell;
    return cell;
}

Cell* CellLayout::InstantiateCell(const ICellData& cellData) {
    LayoutGroup* group = GetGroupFor(cellData);
    const Cell* original = GetTemplateFor(cellData);
    if (!group || !original) {
        Log::Warning(group ? "Cannot instantiate cell; cellTemplate is null."
                           : "Cannot instantiate cell; layoutGroup is null.");
        return nullptr;
    }
    // Shared cells come from the common pool and never pass through m_freeCells.
    if (m_reuse == CellReuse::Shared)
        return AssetPoolManager::instance().LoadComponentAsset<Cell>(original, &group->GetObject());
    if (m_freeCells.empty())
        return ViewLibrary::Copy(*original, &group->GetObject());
    Cell* cell = m_freeCells.back();
    m_freeCells.pop_back();
    // DestroyCell switched the cell off; it takes over the active state of its template again.
    cell->GetObject().SetActive(original->GetObject().IsActiveSelf());
    return cell;
}

void CellLayout::DestroyCell(Cell* cell) {
    if (!cell)
        return;
    switch (m_reuse) {
        case CellReuse::None:
            cell->GetObject().DestroyNow();
            break;
        case CellReuse::Own:
            cell->GetObject().SetActive(false);
            m_freeCells.emplace_back(cell);
            break;
        case CellReuse::Shared:
            AssetPoolManager::instance().ReleaseAsset(&cell->GetObject());
            break;
    }
}

void CellLayout::ReleaseFreeCells() {
    for (const Ref<Cell>& cell : std::exchange(m_freeCells, {}))
        if (cell)
            cell->GetObject().DestroyNow();
}

void CellLayout::RemoveCell(Cell* cell, bool) {
    if (!cell)
        return;
    std::erase_if(m_cells, [&](const Ref<Cell>& other) { return other == cell; });
    // The entry goes only if it points to this very cell: one refilled since may report an id
    // under which another cell is registered. This comes before DestroyCell because GetId needs
    // the living cell.
    if (const auto known = m_cellsById.find(cell->GetId()); known != m_cellsById.end() && known->second == cell)
        m_cellsById.erase(known);
    DestroyCell(cell);
}

void CellLayout::RemoveCell(std::string_view cellId, bool animate) {
    RemoveCell(FindCell(cellId), animate);
}

// All cells

void CellLayout::ClearCells() {
    m_cellsById.clear();
    // m_cells is emptied before the first cell is destroyed, so whoever asks the list meanwhile
    // finds no half-destroyed cells in it.
    for (const Ref<Cell>& cell : std::exchange(m_cells, {}))
        DestroyCell(cell);
}

void CellLayout::OnDestroyed() {
    // Only shared cells have to be given back, and only while there is still a pool to take them.
    if (m_reuse == CellReuse::Shared && !GameManager::quitting && AssetPoolManager::exists())
        ClearCells();
}

void CellLayout::RefreshCells() {
    // Goes over a copy, since a cell's Refresh may add or remove cells and so invalidate iterators
    // into m_cells.
    for (const Ref<Cell>& cell : std::vector(m_cells))
        if (cell)
            cell->Refresh();
}

std::vector<std::string> CellLayout::GetCellIds() const {
    std::vector<std::string> ids;
    for (const Ref<Cell>& cell : m_cells)
        if (std::string id = cell ? cell->GetId() : std::string(); !id.empty())
            ids.push_back(std::move(id));
    return ids;
}

Cell* CellLayout::FindCell(std::string_view cellId) const {
    if (cellId.empty()) {
        Log::Warning("Cannot get cell; cellId is null or empty.");
        return nullptr;
    }
    const auto found = m_cellsById.find(std::string(cellId));
    return found == m_cellsById.end() ? nullptr : found->second.Get();
}

Cell* CellLayout::FindCell(int index) const {
    return index >= 0 && index < GetCellCount() ? m_cells[static_cast<size_t>(index)].Get() : nullptr;
}

int CellLayout::FindIndex(const Cell* cell) const {
    const auto found = std::find_if(m_cells.begin(), m_cells.end(), [&](const auto& other) { return other == cell; });
    return found == m_cells.end() ? -1 : static_cast<int>(found - m_cells.begin());
}

void CellLayout::SortByTemplate() {
    // The template alone decides whether the list sorts itself. If it is comparable, cells made
    // from other templates must be too, as the cast by reference throws std::bad_cast otherwise.
    if (dynamic_cast<const IComparableCell*>(cellTemplate.Get()))
        SortBy([](const Cell& a, const Cell& b) { return dynamic_cast<const IComparableCell&>(a).ComesBefore(b); });
}

void CellLayout::SortBy(const std::function<bool(const Cell&, const Cell&)>& comesBefore) {
    // The comparison dereferences its cells, so those that are gone must be dropped first. Being
    // stable, the sort leaves equal cells in the order they were added.
    std::erase_if(m_cells, [](const Ref<Cell>& cell) { return !cell; });
    std::stable_sort(m_cells.begin(), m_cells.end(),
                     [&](const Ref<Cell>& a, const Ref<Cell>& b) { return comesBefore(*a, *b); });
    // Brings the scene into the order of m_cells. Reused cells need this: if A, B and C were freed
    // in turn, the next filling takes C first, though it still stands last among its siblings.
    size_t place = 0;
    for (const Ref<Cell>& cell : m_cells)
        cell->GetObject().SetSiblingIndex(place++);
}

}  // namespace wendlow
