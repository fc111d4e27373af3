/*
 * Flattens the active objects of the current scene into one list of items per canvas batch, sorted
 * from back to front, and walks these lists to draw, to find what is under a point and to compare
 * which object is in front. The lists are kept until the scene, its hierarchy version or the
 * shared version changes. Items that open a group, mask or cell know where their part of the list
 * ends, so a walk can leap over a subtree. Watchers seen while drawing are noted and told once the
 * frame is drawn.
 */
#include "engine/ui/Stage.h"

#include <algorithm>
#include <limits>

#include "engine/graphics/DrawList.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"

namespace wendlow {

WENDLOW_REGISTER(VisibilityWatcher)

namespace {

Stage* s_current = nullptr;
// Shared by the stages: raising it makes each of them collect anew at its next Refresh.
uint64_t s_version = 1;

// Parts of an object may stand out over its rectangle by so much and are still drawn when the rectangle isn't seen.
constexpr float OVERHANG = 120;

Rect Grow(const Rect& rect, float by) {
    return {rect.x - by, rect.y - by, rect.width + 2 * by, rect.height + 2 * by};
}

Matrix WindowView(const Matrix& displayView) {
    const Vec2 offset = Display::GetOffset();
    return Matrix{1, 0, 0, 1, offset.x, offset.y} * displayView;
}

// Carries over only two opposite corners, which gives the true bounds for moves, scales and
// quarter turns but not for other angles. The minimum and the absolute difference take care of
// flipped axes.
Rect Transform(const Matrix& matrix, const Rect& rect) {
    const Vec2 a = matrix.Apply(rect.Position()), b = matrix.Apply({rect.Right(), rect.Top()});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

Rect DisplayRect() {
    const Vec2 size = Display::GetSize();
    return {0, 0, size.x, size.y};
}

}  // namespace

Stage::Stage() : m_previous(s_current) {
    s_current = this;
}

// Restores the stage that was current at construction, so nested stages have to end in the reverse
// order of their creation.
Stage::~Stage() {
    s_current = m_previous;
}

// Needs a living stage, as the pointer is null before the first one.
Stage& Stage::Current() {
    return *s_current;
}

void Stage::Invalidate() {
    ++s_version;
}

void Stage::Refresh() {
    Scene& scene = Scene::Current();
    if (&scene == m_scene && scene.GetHierarchyVersion() == m_hierarchyVersion && s_version == m_version)
        return;
    m_scene = &scene;
    m_hierarchyVersion = scene.GetHierarchyVersion();
    m_version = s_version;
    // Only the count is reset. The batches stay allocated and are filled again by BeginBatch,
    // which spares their item vectors from growing anew.
    m_batchCount = 0;
    for (const auto& root : scene.GetRoots())
        Collect(*root, nullptr, 0);
    m_sorted.clear();
    for (size_t i = 0; i < m_batchCount; ++i)
        m_sorted.push_back(m_batches[i].get());
    // std::sort isn't stable, so the sequence settles ties: canvases of equal layer and order keep
    // the order in which the tree was visited.
    std::sort(m_sorted.begin(), m_sorted.end(), [](const Batch* a, const Batch* b) {
        return std::tuple(a->layer, a->order, a->sequence) < std::tuple(b->layer, b->order, b->sequence);
    });
}

Stage::Batch& Stage::BeginBatch(Canvas& canvas) {
    if (m_batchCount == m_batches.size())
        m_batches.push_back(std::make_unique<Batch>());
    // Batches are held by pointer, so this reference stays valid when a nested canvas makes
    // m_batches grow while the outer one is still being collected.
    Batch& batch = *m_batches[m_batchCount];
    batch.canvas = &canvas;
    batch.layer = SortingLayers::GetIndex(canvas.GetSortingLayer());
    batch.order = canvas.GetSortingOrder();
    batch.sequence = static_cast<uint32_t>(m_batchCount++);
    batch.items.clear();
    return batch;
}

// Visits the tree depth first and appends to the batch of the nearest canvas that opened one; null
// means none has been met so far. m_groups holds the active groups on the path from the root and
// is cut back to its former size on the way out.
void Stage::Collect(SceneObject& object, Batch* batch, int maskDepth) {
    if (!object.IsActiveInHierarchy())
        return;
    Canvas* canvas = nullptr;
    CanvasGroup* group = nullptr;
    Mask* mask = nullptr;
    VisibilityWatcher* watcher = nullptr;
    static thread_local std::vector<Graphic*> found;  // of this object; emptied before its children are visited
    found.clear();
    for (const auto& component : object.GetComponents()) {
        switch (component->GetRole()) {
            case ComponentRole::Graphic:
                found.push_back(static_cast<Graphic*>(component.get()));
                break;
            case ComponentRole::Canvas:
                canvas = static_cast<Canvas*>(component.get());
                break;
            case ComponentRole::CanvasGroup:
                group = static_cast<CanvasGroup*>(component.get());
                break;
            case ComponentRole::Mask:
                mask = static_cast<Mask*>(component.get());
                break;
            case ComponentRole::VisibilityWatcher:
                watcher = static_cast<VisibilityWatcher*>(component.get());
                break;
            default:
                break;
        }
    }
    if (canvas && !canvas->IsActive())
        return;
    const size_t groupCount = m_groups.size();
    if (canvas && (!batch || canvas->IsSeparate())) {
        batch = &BeginBatch(*canvas);
        maskDepth = 0;
        // A new batch is drawn apart from the one around it, so the groups above it are repeated
        // at its start. They get no closing item here; the largest end marks them, and DrawBatch
        // undoes them itself.
        for (Component* outer : m_groups)
            batch->items.push_back({Kind::Group, std::numeric_limits<uint32_t>::max(), outer, &outer->GetObject()});
    }
    // Comes after the outer groups were copied, since a group on the canvas's own object gets an
    // ordinary item below and would otherwise be applied twice.
    if (group && group->IsActive())
        m_groups.push_back(group);
    // Outside a canvas nothing is drawn, but a canvas may still follow further down, and the
    // groups met on the way apply to it.
    if (!batch) {
        for (const auto& child : object.GetChildren())
            Collect(*child, nullptr, 0);
        m_groups.resize(groupCount);
        return;
    }

    std::vector<Item>& items = batch->items;
    // Returns an index rather than a reference, because the vector may move while the children are
    // added.
    const auto begin = [&](Kind kind, Component* component) {
        items.push_back({kind, 0, component, &object});
        return items.size() - 1;
    };
    // The end is the index after the closing item. A mask at 4 with two graphics has its EndMask
    // at 7 and the end 8; a walk that skips it sets i to 7 and the loop goes on at 8. Cells change
    // nothing in the draw list and so need no closing item.
    const auto end = [&](size_t start, Kind kind) {
        if (kind != Kind::Cell)
            items.push_back({kind, 0, nullptr, &object});
        items[start].end = static_cast<uint32_t>(items.size());
    };
    // A cell allows a subtree out of sight to be passed over with one test. A watcher needs one
    // anywhere; other objects get one only below a mask, when they have several children and their
    // parent arranges them. A mask depth above 0 implies a parent.
    const bool isCell = watcher || (maskDepth > 0 && object.GetChildCount() > 1 && object.GetParent()->IsArranging());
    const size_t cellStart = isCell ? begin(Kind::Cell, watcher) : 0;
    const size_t groupStart = group && group->IsActive() ? begin(Kind::Group, group) : 0;
    for (Graphic* graphic : found)
        if (graphic->IsActive())
            begin(Kind::Graphic, graphic);
    // Opened after the object's own graphics, so the mask cuts off the children but not the object
    // itself. What is opened here is closed in reverse order.
    const size_t maskStart = mask && mask->IsActive() ? begin(Kind::Mask, mask) : 0;
    for (const auto& child : object.GetChildren())
        Collect(*child, batch, maskDepth + (mask ? 1 : 0));
    if (mask && mask->IsActive())
        end(maskStart, Kind::EndMask);
    if (group && group->IsActive())
        end(groupStart, Kind::EndGroup);
    if (isCell)
        end(cellStart, Kind::Cell);
    m_groups.resize(groupCount);
}

void Stage::Draw(DrawList& list) {
    Layout::Update();
    Refresh();
    ++m_frame;
    list.Begin(Display::GetWindow(), m_background);
    list.SetView(WindowView({}));
    const bool narrower = Display::GetSize() != Display::GetWindow();
    for (const Batch* batch : m_sorted) {
        const bool fillsWindow = batch->canvas->FillsWindow();
        // A canvas that fills the window is drawn only when display and window differ in size; the
        // others are then clipped to the display.
        if (fillsWindow && !narrower)
            continue;
        if (!fillsWindow && narrower) {
            list.SetView(WindowView({}));
            list.PushClip({}, DisplayRect());
        }
        DrawBatch(list, *batch);
        if (!fillsWindow && narrower)
            list.PopClip();
    }
    ReportVisibility();
}

void Stage::DrawBatch(DrawList& list, const Batch& batch) {
    const Matrix view = batch.canvas->GetView();
    const Camera* camera = batch.canvas->GetCamera();
    const bool fillsWindow = batch.canvas->FillsWindow();
    const Vec2 window = Display::GetWindow();
    const Rect area = camera ? camera->GetViewport() : fillsWindow ? Rect{0, 0, window.x, window.y} : DisplayRect();
    if (camera) {
        // The camera's viewport is in display coordinates, so its clip is pushed before the view
        // of the canvas is set.
        list.SetView(WindowView({}));
        list.PushClip({}, area);
    }
    list.SetView(fillsWindow ? view : WindowView(view));
    m_clips.clear();
    // The clips are kept in the world coordinates of the canvas, to be compared with the bounds of
    // objects without transforming each of them.
    m_clips.push_back(Transform(view.Inverse(), area));

    const auto& items = batch.items;
    size_t outerGroups = 0;
    for (size_t i = 0; i < items.size(); ++i) {
        const Item& item = items[i];
        const RectTransform& rect = item.object->GetRect();
        switch (item.kind) {
            case Kind::Graphic:
                static_cast<Graphic*>(item.component)->Draw(list, rect.GetWorldMatrix(), rect.GetLocalRect());
                break;
            case Kind::Group: {
                const float alpha = static_cast<CanvasGroup*>(item.component)->GetAlpha();
                if (alpha <= 0) {
                    // An invisible group is skipped together with its EndGroup, so nothing is
                    // popped that wasn't pushed. For a repeated outer group the end is cut to the
                    // size of the list, which ends the whole batch.
                    i = std::min<size_t>(item.end, items.size()) - 1;
                    break;
                }
                list.PushAlpha(std::min(alpha, 1.f));
                // Counts the repeated outer groups, whose alpha is popped after the loop.
                outerGroups += item.end == std::numeric_limits<uint32_t>::max();
                break;
            }
            case Kind::EndGroup:
                list.PopAlpha();
                break;
            case Kind::Mask: {
                // Each clip is cut with the one around it, so the last entry is what can be seen
                // through all open masks. If nothing is left, the mask's children and its EndMask
                // are skipped.
                const Rect clip = m_clips.back().Intersection(rect.GetWorldBounds());
                if (clip.IsEmpty()) {
                    i = item.end - 1;
                    break;
                }
                m_clips.push_back(clip);
                if (const Sprite* shape = static_cast<Mask*>(item.component)->GetShape())
                    list.PushMask(rect.GetWorldMatrix(), rect.GetLocalRect(), shape);
                else
                    list.PushClip(rect.GetWorldMatrix(), rect.GetLocalRect());
                break;
            }
            case Kind::EndMask:
                list.PopClip();
                m_clips.pop_back();
                break;
            case Kind::Cell: {
                const Rect bounds = rect.GetWorldBounds();
                // Visibility goes by the bare rectangle, drawing by the one grown by OVERHANG: a
                // cell 50 units outside the clip is still drawn but doesn't count as seen.
                if (item.component && bounds.Overlaps(m_clips.back()))
                    NoteVisible(*item.component);
                if (!Grow(bounds, OVERHANG).Overlaps(m_clips.back()))
                    i = item.end - 1;
                break;
            }
        }
    }
    for (; outerGroups > 0; --outerGroups)
        list.PopAlpha();
    if (camera)
        list.PopClip();
}

// Goes through the batches from the front and stops at the first with a hit. Within a batch the
// last match wins, because later items are drawn over earlier ones.
SceneObject* Stage::HitTest(Vec2 point) {
    Layout::Update();
    Refresh();
    if (!DisplayRect().Contains(point))
        return nullptr;
    for (auto batch = m_sorted.rbegin(); batch != m_sorted.rend(); ++batch) {
        const Canvas& canvas = *(*batch)->canvas;
        if (canvas.FillsWindow() || (canvas.GetCamera() && !canvas.GetCamera()->GetViewport().Contains(point)))
            continue;
        const Vec2 world = canvas.GetView().Inverse().Apply(point);
        const auto& items = (*batch)->items;
        SceneObject* hit = nullptr;
        for (size_t i = 0; i < items.size(); ++i) {
            const Item& item = items[i];
            bool enters = true;
            if (item.kind == Kind::Graphic) {
                if (static_cast<Graphic*>(item.component)->IsTouchable() &&
                    item.object->GetRect().ContainsWorldPoint(world))
                    hit = item.object;
            } else if (item.kind == Kind::Group) {
                // A group that doesn't block touches is passed over with its whole content, so the
                // touch can reach what lies behind.
                enters = static_cast<CanvasGroup*>(item.component)->BlocksTouches();
            } else if (item.kind == Kind::Mask) {
                // Only the mask's rectangle counts here, not the shape of its sprite.
                enters = item.object->GetRect().ContainsWorldPoint(world);
            } else if (item.kind == Kind::Cell) {
                enters = Grow(item.object->GetRect().GetWorldBounds(), OVERHANG).Contains(world);
            }
            if (!enters)
                i = std::min<size_t>(item.end, items.size()) - 1;
        }
        if (hit)
            return hit;
    }
    return nullptr;
}

// The object whose graphic comes last in drawing order is in front. Only graphics on the two
// objects themselves count, not those of their children, and an object is never above itself.
bool Stage::IsAbove(const SceneObject& upper, const SceneObject& lower) {
    Refresh();
    const SceneObject* last = nullptr;
    for (const Batch* batch : m_sorted)
        for (const Item& item : batch->items)
            if (item.kind == Kind::Graphic && (item.object == &upper || item.object == &lower))
                last = item.object;
    return last == &upper && &upper != &lower;
}

// Stamps the watcher with this frame. One already known as visible is still in the list from an
// earlier frame and isn't added again.
void Stage::NoteVisible(Component& component) {
    auto& watcher = static_cast<VisibilityWatcher&>(component);
    watcher.m_seenFrame = m_frame;
    if (!watcher.m_visible)
        m_visible.emplace_back(&watcher);
}

// Listeners change the tree, so they are told after the drawing.
void Stage::ReportVisibility() {
    // A watcher last seen in frame 8 still carries that number in frame 9 and is told that it is
    // hidden. The count is taken beforehand and entries are reached by index, so the loop doesn't
    // depend on the list keeping its size or place while listeners run.
    for (size_t i = 0, count = m_visible.size(); i < count; ++i)
        if (auto* watcher = static_cast<VisibilityWatcher*>(m_visible[i].Get()))
            watcher->SetVisible(watcher->m_seenFrame == m_frame);
    std::erase_if(m_visible, [](const Ref<Component>& watcher) {
        return !watcher || !static_cast<VisibilityWatcher*>(watcher.Get())->m_visible;
    });
}

void VisibilityWatcher::SetVisible(bool visible) {
    if (visible == m_visible)
        return;
    // Set before the event, so a listener that leads back here with the same state causes no
    // second event.
    m_visible = visible;
    changedEvent.Raise(visible);
}

void VisibilityWatcher::OnDisabled() {
    // A disabled watcher reports at once instead of waiting for the next frame; ReportVisibility
    // then drops it from the list.
    SetVisible(false);
}

}  // namespace wendlow
