#pragma once

#include "content/assets/AssetPoolManager.h"
#include "ui/lists/Cell.h"

namespace wendlow {

class VisibilityWatcher;

// Hides what is in a cell while the cell is out of sight, and has it drawn anew only once it is seen.
class CellVisibility {
public:
    struct Owner {
        virtual ~Owner() = default;
        virtual void RefreshInternal() {}
        virtual void OnVisibilityChanged(bool visible) = 0;
    };

    // Follows the watcher on the cell's object. Without one the cell counts as always visible.
    void Watch(SceneObject& cell, Owner& owner);
    void Refresh();
    void ShowChildren();
    bool IsVisible() const { return m_visible; }

private:
    void Change(bool visible);
    void HideChildren();

    SceneObject* m_cell = nullptr;
    Owner* m_owner = nullptr;
    Ref<VisibilityWatcher> m_watcher;
    Connection m_connection;
    std::vector<Ref<SceneObject>> m_childrenHiddenUntilVisible;
    bool m_visible = true;
    bool m_refreshOnBecameVisible = false;
};

// For long lists with rich cells. Cells draw in RefreshInternal; their view has a VisibilityWatcher.
template <class T>
class BaseVisibleCell : public BaseCell<T>, public IAssetPoolable, protected CellVisibility::Owner {
public:
    Event<BaseVisibleCell<T>&> becameInvisible;
    Event<BaseVisibleCell<T>&> becameVisible;

    bool visible() const { return m_visibility.IsVisible(); }
    void Refresh() final { m_visibility.Refresh(); }

    void OnCreated() override { m_visibility.Watch(this->GetObject(), *this); }
    void AssetPoolAwake() override { m_visibility.ShowChildren(); }
    void AssetPoolRelease() override { m_visibility.ShowChildren(); }

private:
    void OnVisibilityChanged(bool isVisible) final { (isVisible ? becameVisible : becameInvisible).Raise(*this); }

    CellVisibility m_visibility;
};

}  // namespace wendlow
