/*
 * Saves drawing for cells out of sight. Refresh draws a visible cell at once; for a hidden one it
 * notes the need and switches the children off, and Change makes up for it when the watcher
 * reports the cell visible.
 */
#include "ui/lists/BaseVisibleCell.h"

#include "engine/ui/Stage.h"

namespace wendlow {

void CellVisibility::Watch(SceneObject& cell, Owner& owner) {
    m_cell = &cell;
    m_owner = &owner;
    m_watcher = cell.GetComponent<VisibilityWatcher>();
    if (m_watcher)
        m_connection = m_watcher->changedEvent.Subscribe([this](bool visible) { Change(visible); });
}

void CellVisibility::Refresh() {
    m_visible = !m_watcher || m_watcher->IsVisible();
    if (m_visible) {
        m_owner->RefreshInternal();
        return;
    }
    m_refreshOnBecameVisible = true;
    HideChildren();
}

void CellVisibility::Change(bool visible) {
    m_visible = visible;
    if (visible) {
        ShowChildren();
        if (std::exchange(m_refreshOnBecameVisible, false))
            m_owner->RefreshInternal();
    } else if (!m_refreshOnBecameVisible && m_cell->IsActiveInHierarchy()) {
        HideChildren();
    }
    m_owner->OnVisibilityChanged(visible);
}

void CellVisibility::HideChildren() {
    for (const auto& child : m_cell->GetChildren()) {
        // Children that are already off are not noted, so ShowChildren won't switch on something
        // the cell itself had turned off.
        if (!child->IsActiveSelf())
            continue;
        child->SetActive(false);
        m_childrenHiddenUntilVisible.emplace_back(child.get());
    }
}

void CellVisibility::ShowChildren() {
    for (const Ref<SceneObject>& child : std::exchange(m_childrenHiddenUntilVisible, {}))
        if (child)
            child->SetActive(true);
}

}  // namespace wendlow
