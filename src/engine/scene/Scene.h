#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/RoutineScheduler.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

// The tree of all objects and its frame. The program makes one; a test makes its own.
//
// One frame: Clock::BeginFrame, input, Update (starts, ticks, routines, late ticks), layout and drawing, EndFrame
// (routines that wait for it, then destruction).
class Scene {
public:
    Scene();
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;
    static Scene& Current();
    // A place outside of the game: it never becomes the current scene, and no code of the components in it ever runs.
    static std::unique_ptr<Scene> CreateForTemplates();
    SceneObject& CreateRoot(std::string_view name);

    void Update();
    void EndFrame();

    const std::vector<std::unique_ptr<SceneObject>>& GetRoots() const { return m_roots; }
    template <class T>
    T* FindComponent(bool includeInactive = true) const {
        for (const auto& root : m_roots)
            if (T* found = root->GetComponentInChildren<T>(includeInactive))
                return found;
        return nullptr;
    }

    // Fills the scene anew at the end of the frame: everything goes but what is kept across loads, then `build` runs.
    void SetBuilder(std::function<void()> build) { m_build = std::move(build); }
    void Load();

    RoutineScheduler& GetRoutines() { return m_routines; }
    // Counts up when objects come, go, move in the tree or change their being active: lists made from the tree are then
    // out of date.
    uint64_t GetHierarchyVersion() const { return m_hierarchyVersion; }

    // The objects noted for the layout since the last call.
    void TakeLayoutChanges(std::vector<Ref<SceneObject>>& changes);

    // While one exists, new objects wait with their creation hooks, so that a whole subtree can be built and its fields
    // filled before any of its code runs.
    class Construction {
    public:
        Construction();
        ~Construction();
        Construction(const Construction&) = delete;

    private:
        Scene& m_scene;
    };

private:
    friend class Component;
    friend class RectTransform;
    friend class SceneObject;

    struct ForTemplates {};
    explicit Scene(ForTemplates) : m_previous(nullptr), m_holdsTemplates(true) {}

    struct DelayedCall {
        Ref<Component> owner;
        std::function<void()> call;
        double time;
        double period;  // 0: once
    };

    void AddTicking(Component& component);
    void RemoveTicking(Component& component);
    void CompactTicking();
    void StartComponents();
    void RunDelayedCalls();
    void DestroyRequested();
    void Rebuild();
    void Bury(std::unique_ptr<SceneObject> object);

    Scene* m_previous;
    bool m_holdsTemplates = false;
    std::vector<std::unique_ptr<SceneObject>> m_roots;
    std::vector<Component*> m_ticking;  // null where one has left
    size_t m_tickingGaps = 0;
    std::vector<Ref<Component>> m_toStart;
    std::vector<DelayedCall> m_calls;
    std::vector<Ref<SceneObject>> m_toDestroy;
    std::vector<std::unique_ptr<SceneObject>> m_graveyard;
    std::vector<Ref<SceneObject>> m_constructing;
    std::vector<Ref<SceneObject>> m_layoutChanges;
    int m_constructionDepth = 0;
    RoutineScheduler m_routines;
    std::function<void()> m_build;
    bool m_loadRequested = false;
    uint64_t m_hierarchyVersion = 0;
};

}  // namespace wendlow
