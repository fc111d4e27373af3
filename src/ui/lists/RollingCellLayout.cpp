#include "ui/lists/RollingCellLayout.h"

#include <cmath>

#include "engine/motion/Appearance.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/ScrollView.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(RollingCellLayout)

static constexpr float EDGE_TOLERANCE = 1;

void RollingCellLayout::PopulateCells(CellDatas cellDatas) {
    m_cellDatas = std::move(cellDatas);
    EmptyPlaces();
    scrollView->GetContent()->GetRect().SetOwnSize(
        1, std::max(static_cast<float>(m_cellDatas.size()) * GetRowHeight() - spacing, 0.0f));
}

void RollingCellLayout::EmptyPlaces() {
    for (Place& place : m_places) {
        place.row = -1;
        place.cell->GetObject().SetActive(false);
    }
}

void RollingCellLayout::ScrollTo(int row, bool isCentered) {
    m_soughtRow = row;
    m_isSoughtRowCentered = isCentered;
}

void RollingCellLayout::MoveToSoughtRow() {
    scrollView->StopMovement();
    auto rowsAbove = static_cast<float>(std::exchange(m_soughtRow, -1));
    if (m_isSoughtRowCentered)
        rowsAbove += 0.5f - (spacing + GetViewHeight()) / 2 / GetRowHeight();
    const float above = std::round(rowsAbove) * GetRowHeight();  // the first one in sight is whole
    if (const float hidden = GetHiddenHeight(); hidden > 0)
        scrollView->SetVerticalPosition(1 - std::clamp(above / hidden, 0.0f, 1.0f));
}

Cell* RollingCellLayout::GetCell(int row) const {
    const auto place = std::ranges::find(m_places, row, &Place::row);
    return row < 0 || place == m_places.end() ? nullptr : place->cell.Get();
}

bool RollingCellLayout::IsBehindTop(int row) const {
    return GetTop(row) < -EDGE_TOLERANCE;
}

bool RollingCellLayout::IsBehindBottom(int row) const {
    return GetTop(row) + GetRowHeight() - spacing > GetViewHeight() + EDGE_TOLERANCE;
}

std::vector<SceneObject*> RollingCellLayout::GetVisibleRows() const {
    std::vector<Place> shown = m_places;
    std::erase_if(shown, [](const Place& place) { return place.row < 0; });
    std::ranges::sort(shown, {}, &Place::row);
    std::vector<SceneObject*> rows;
    for (const Place& place : shown)
        rows.push_back(&place.cell->GetObject());
    return rows;
}

void RollingCellLayout::OnLateTick(float) {
    const float viewHeight = GetViewHeight();
    if (m_cellDatas.empty() || std::exchange(m_viewHeight, viewHeight) != viewHeight)
        return;  // views that have just opened take a frame to find their size
    if (m_soughtRow >= 0)
        MoveToSoughtRow();
    MakeCells();
    const int first = std::clamp(static_cast<int>(std::floor(GetHeightAbove() / GetRowHeight())), 0, GetRowCount() - 1);
    const int end = std::min(first + static_cast<int>(m_places.size()), GetRowCount());
    for (int row = first; row < end; ++row)
        ShowRow(row);
    if (std::exchange(m_fadesIn, false))
        FadeRowsIn();
}

void RollingCellLayout::MakeCells() {
    const auto count = static_cast<size_t>(std::ceil(GetViewHeight() / GetRowHeight())) + 1;
    if (m_places.size() >= std::min(count, m_cellDatas.size()))
        return;
    EmptyPlaces();
    while (m_places.size() < std::min(count, m_cellDatas.size()))
        m_places.push_back({ViewLibrary::Copy(*cellTemplate, scrollView->GetContent())});
}

void RollingCellLayout::ShowRow(int row) {
    Place& place = m_places[static_cast<size_t>(row) % m_places.size()];
    if (std::exchange(place.row, row) == row)
        return;
    SceneObject& object = place.cell->GetObject();
    object.SetActive(true);
    object.GetRect().SetAnchoredPosition({0, -static_cast<float>(row) * GetRowHeight()});
    place.cell->PopulateWith(m_cellDatas[static_cast<size_t>(row)]);
}

void RollingCellLayout::FadeRowsIn() {
    constexpr float TIME = 0.33f;
    constexpr float DELAY = 0.1f;  // between one row and the next
    float delay = 0;
    for (SceneObject* row : GetVisibleRows()) {
        Appearance(*row).SetAlpha(0);
        Tween::Fade(*row, 1, TIME).SetDelay(delay);
        delay += DELAY;
    }
}

float RollingCellLayout::GetRowHeight() const {
    return cellTemplate->GetObject().GetRect().GetSizeDelta().y + spacing;
}

float RollingCellLayout::GetViewHeight() const {
    return scrollView->GetViewport().GetRect().GetSize().y;
}

float RollingCellLayout::GetHiddenHeight() const {
    return scrollView->GetContent()->GetRect().GetSize().y - GetViewHeight();
}

float RollingCellLayout::GetTop(int row) const {
    return static_cast<float>(row) * GetRowHeight() - GetHeightAbove();
}

float RollingCellLayout::GetHeightAbove() const {
    return (1 - scrollView->GetVerticalPosition()) * std::max(GetHiddenHeight(), 0.0f);
}

}  // namespace wendlow
