#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

class Canvas;
class DrawList;
class Graphic;
class Scene;

// What the player sees of the current scene. It keeps a list of all that is drawn, made anew only when the tree or its
// canvases change.
//
// One frame of a program: Clock::BeginFrame, Input::BeginFrame and its events, Scene::Update, Stage::Draw, the
// renderer, Scene::EndFrame.
class Stage {
public:
    Stage();
    ~Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;
    static Stage& Current();

    // Brings all layouts up to date and fills the list for the renderer.
    void Draw(DrawList& list);
    // Fills the window beside and behind the display.
    void SetBackground(Color color) { m_background = color; }

    // The topmost touchable object at a point of the display, or null.
    SceneObject* HitTest(Vec2 point);
    // Whether the first of two objects that are seen is drawn over the second one.
    bool IsAbove(const SceneObject& upper, const SceneObject& lower);

    // For components by which the list is made, when they change.
    static void Invalidate();

private:
    enum class Kind : uint8_t { Graphic, Group, EndGroup, Mask, EndMask, Cell };
    struct Item {
        Kind kind;
        uint32_t end;  // the item after those that belong to this one
        Component* component;
        SceneObject* object;
    };
    struct Batch {
        Canvas* canvas;
        int layer;
        int order;
        uint32_t sequence;
        std::vector<Item> items;
    };

    void Refresh();
    void Collect(SceneObject& object, Batch* batch, int maskDepth);
    Batch& BeginBatch(Canvas& canvas);
    void DrawBatch(DrawList& list, const Batch& batch);
    void NoteVisible(Component& watcher);
    void ReportVisibility();

    Stage* m_previous;
    Scene* m_scene = nullptr;
    std::vector<std::unique_ptr<Batch>> m_batches;  // the first m_batchCount are in use
    std::vector<Batch*> m_sorted;
    std::vector<Component*> m_groups;  // around the object that is being collected
    size_t m_batchCount = 0;
    uint64_t m_hierarchyVersion = 0;
    uint64_t m_version = 0;
    std::vector<Rect> m_clips;
    std::vector<Ref<Component>> m_visible;
    uint32_t m_frame = 0;
    Color m_background{59, 44, 53, 255};
};

// Knows whether its object's rectangle lies in the picture.
class VisibilityWatcher : public Component {
public:
    VisibilityWatcher() : Component(ComponentRole::VisibilityWatcher) {}
    bool IsVisible() const { return m_visible; }
    Event<bool> changedEvent;

    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(VisibilityWatcher, (Component), ())
    friend class Stage;
    void SetVisible(bool visible);

    bool m_visible = false;
    uint32_t m_seenFrame = 0;
};

}  // namespace wendlow
