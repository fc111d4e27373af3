/*
 * Owns the object tree and drives it through a frame. Update starts new components, ticks them,
 * then runs delayed calls, routines and late ticks; EndFrame resumes the remaining routines,
 * destroys what was asked for and rebuilds the scene if a load was requested. Destroyed objects
 * move to a graveyard that is emptied last, so code still running in them keeps its memory. Hooks
 * may change the lists during a pass, which is why the loops go by index and entries are emptied
 * in place.
 */
#include "engine/scene/Scene.h"

#include "engine/time/Clock.h"

namespace wendlow {

namespace {
Scene* s_current = nullptr;
}

// Scenes nest like a stack: the destructor brings back the previous one, so they must go in
// reverse order of creation.
Scene::Scene() : m_previous(s_current) {
    s_current = this;
}

Scene::~Scene() {
    while (!m_roots.empty())
        m_roots.back()->DestroyNow();
    // Frees the objects while the scene's other members still exist.
    m_graveyard.clear();
    if (!m_holdsTemplates)
        s_current = m_previous;
}

std::unique_ptr<Scene> Scene::CreateForTemplates() {
    return std::unique_ptr<Scene>(new Scene(ForTemplates()));
}

SceneObject& Scene::CreateRoot(std::string_view name) {
    m_roots.push_back(std::unique_ptr<SceneObject>(new SceneObject(*this, name)));
    ++m_hierarchyVersion;
    return *m_roots.back();
}

// The swap hands over the list and keeps the caller's old buffer for the next one. Clearing the
// flag lets an object be noted again.
void Scene::TakeLayoutChanges(std::vector<Ref<SceneObject>>& changes) {
    changes.clear();
    changes.swap(m_layoutChanges);
    for (const auto& object : changes)
        if (object)
            object->m_layoutNoted = false;
}

// Needs an existing scene that is not for templates.
Scene& Scene::Current() {
    return *s_current;
}

Scene::Construction::Construction() : m_scene(Current()) {
    ++m_scene.m_constructionDepth;
}

Scene::Construction::~Construction() {
    if (--m_scene.m_constructionDepth > 0)
        return;
    // Only the outermost Construction gets here. An object is listed once for each component
    // added, which does no harm, as CreateComponents skips those already created.
    for (const auto& object : std::exchange(m_scene.m_constructing, {}))
        if (object)
            object->CreateComponents();
}

void Scene::AddTicking(Component& component) {
    component.m_tickIndex = m_ticking.size();
    m_ticking.push_back(&component);
    if (!component.m_started)
        m_toStart.emplace_back(&component);
}

void Scene::RemoveTicking(Component& component) {
    if (component.m_tickIndex == Component::NOT_TICKING)
        return;
    // Erasing would shift the entries under a running tick loop and make the other stored indexes
    // wrong.
    m_ticking[component.m_tickIndex] = nullptr;
    component.m_tickIndex = Component::NOT_TICKING;
    ++m_tickingGaps;
}

void Scene::CompactTicking() {
    // Waits until half of the entries are gaps: of 10, 4 gaps stay and 5 are removed. Called
    // before the loops of Update, while no index is in use.
    if (m_tickingGaps * 2 < m_ticking.size() || m_ticking.empty())
        return;
    std::erase(m_ticking, nullptr);
    for (size_t i = 0; i < m_ticking.size(); ++i)
        m_ticking[i]->m_tickIndex = i;
    m_tickingGaps = 0;
}

void Scene::StartComponents() {
    // OnStarted may add components; they are appended and still start in this pass.
    for (size_t i = 0; i < m_toStart.size(); ++i) {
        Component* component = m_toStart[i];
        if (!component || !component->m_live || component->m_started)
            continue;
        component->m_started = true;
        component->OnStarted();
    }
    m_toStart.clear();
}

void Scene::Update() {
    CompactTicking();
    StartComponents();
    const float delta = Clock::Current().GetDeltaTime();
    // The count is fixed first, so components added by a tick are not ticked in this loop.
    for (size_t i = 0, count = m_ticking.size(); i < count; ++i)
        if (Component* component = m_ticking[i]; component && component->m_wantsTick && component->m_started)
            component->OnTick(delta);
    RunDelayedCalls();
    m_routines.ResumeFrame();
    for (size_t i = 0, count = m_ticking.size(); i < count; ++i)
        if (Component* component = m_ticking[i]; component && component->m_wantsLateTick && component->m_started)
            component->OnLateTick(delta);
}

void Scene::RunDelayedCalls() {
    const double now = Clock::Current().GetGameTime();
    for (size_t i = 0, count = m_calls.size(); i < count; ++i) {
        if (!m_calls[i].owner || m_calls[i].time > now)
            continue;
        // A copy, since the call may add others and move the list's storage.
        const std::function<void()> call = m_calls[i].call;
        if (m_calls[i].period > 0)
            m_calls[i].time += m_calls[i].period;
        else
            m_calls[i].owner = nullptr;
        call();
    }
    std::erase_if(m_calls, [](const DelayedCall& call) { return !call.owner; });
}

void Scene::EndFrame() {
    m_routines.ResumeEndOfFrame();
    DestroyRequested();
    if (m_loadRequested)
        Rebuild();
    m_graveyard.clear();
}

void Scene::DestroyRequested() {
    // Hooks may request more destruction, which is handled in the same loop.
    for (size_t i = 0; i < m_toDestroy.size(); ++i)
        if (SceneObject* object = m_toDestroy[i])
            object->DestroyNow();
    m_toDestroy.clear();
}

void Scene::Load() {
    m_loadRequested = true;
}

void Scene::Rebuild() {
    // Reset first, so that a Load() from the builder counts for the next frame.
    m_loadRequested = false;
    for (size_t i = m_roots.size(); i-- > 0;)
        if (i < m_roots.size() && !m_roots[i]->m_keptAcrossLoads)
            m_roots[i]->DestroyNow();
    // Whoever went has asked for others on the way, and may have found some that went, too. The new scene must not.
    m_graveyard.clear();
    if (m_build)
        m_build();
}

void Scene::Bury(std::unique_ptr<SceneObject> object) {
    m_graveyard.push_back(std::move(object));
}

}  // namespace wendlow
