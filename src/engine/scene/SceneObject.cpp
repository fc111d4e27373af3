/*
 * Keeps the tree of objects and the state that runs down it: being active, created and destroyed.
 * The parent's child list, or the scene's root list, owns an object, and moving or destroying it
 * starts by taking it out of there with Detach. Changes to the tree raise the scene's hierarchy
 * version and note the parent for the layout. Component hooks run in the middle of these
 * operations and may change the tree again, so flags are set before the hooks are called and loops
 * check their bounds anew.
 */
#include "engine/scene/SceneObject.h"

#include <deque>

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"

namespace wendlow {

SceneObject::SceneObject(Scene& scene, std::string_view name) : m_scene(&scene), m_name(name), m_rect(*this) {}

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string_view name, SceneObject* parent) {
    Scene& scene = parent ? parent->GetScene() : Scene::Current();
    std::unique_ptr<SceneObject> owned(new SceneObject(scene, name));
    SceneObject& object = *owned;
    object.m_parent = parent;
    // Set directly, as a new object has no components or children to tell.
    object.m_active = !parent || parent->m_active;
    object.GetSiblings().push_back(std::move(owned));
    ++scene.m_hierarchyVersion;
    if (parent)
        parent->NoteLayout();
    return object;
}

std::string SceneObject::GetPath() const {
    return m_parent ? m_parent->GetPath() + "/" + m_name : m_name;
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::GetSiblings() const {
    return m_parent ? m_parent->m_children : m_scene->m_roots;
}

// The object must be in its list, which is not so between Detach and the next insertion.
size_t SceneObject::GetSiblingIndex() const {
    const auto& siblings = GetSiblings();
    const auto found =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& e) { return e.get() == this; });
    return static_cast<size_t>(found - siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
    auto& siblings = GetSiblings();
    const size_t from = GetSiblingIndex();
    // Too large an index means the last place; SetAsLastSibling relies on this.
    const size_t to = std::min(index, siblings.size() - 1);
    const auto first = siblings.begin();
    const auto offset = [](size_t i) { return static_cast<std::ptrdiff_t>(i); };
    if (from == to)
        return;
    // Rotating keeps the order of the others. In A B C D, moving A to 2 gives B C A D, and moving
    // D to 1 gives A D B C.
    if (from < to)
        std::rotate(first + offset(from), first + offset(from) + 1, first + offset(to) + 1);
    else
        std::rotate(first + offset(to), first + offset(from), first + offset(from) + 1);
    ++m_scene->m_hierarchyVersion;
    if (m_parent)
        m_parent->NoteLayout();
}

void SceneObject::NoteLayout() {
    // The flag keeps an object to one entry until TakeLayoutChanges collects it.
    if (m_arrangers == 0 || m_layoutNoted || m_destroyed)
        return;
    m_layoutNoted = true;
    m_scene->m_layoutChanges.emplace_back(this);
}

// The caller now owns the object and must store the pointer, or the object is deleted. m_parent
// still names the old parent.
std::unique_ptr<SceneObject> SceneObject::Detach() {
    auto& siblings = GetSiblings();
    const auto place = siblings.begin() + static_cast<std::ptrdiff_t>(GetSiblingIndex());
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    ++m_scene->m_hierarchyVersion;
    if (m_parent)
        m_parent->NoteLayout();
    return self;
}

bool SceneObject::IsDescendantOf(const SceneObject& ancestor) const {
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object == &ancestor)
            return true;
    return false;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlacement) {
    if (parent == m_parent || m_destroyed)
        return;
    // IsDescendantOf is true for the object itself, too. Either case would make a ring cut off
    // from the roots.
    if (parent && (parent->m_destroyed || parent->IsDescendantOf(*this))) {
        Log::Error("Cannot move \"" + m_name + "\" below \"" + parent->m_name +
                   "\"; that is below itself or destroyed.");
        return;
    }
    // Read before the move, as the place in the world depends on the old parent. Detach also needs
    // the old m_parent to find the right list.
    const Vec2 position = m_rect.GetWorldPosition();
    std::unique_ptr<SceneObject> self = Detach();
    m_parent = parent;
    GetSiblings().push_back(std::move(self));
    if (m_parent)
        m_parent->NoteLayout();
    m_rect.OnParentChanged();
    if (keepWorldPlacement)
        m_rect.SetWorldPosition(position);
    // Comes last, so that hooks see the object in its new place.
    RefreshActive();
}

void SceneObject::SetActive(bool active) {
    if (active == m_activeSelf)
        return;
    m_activeSelf = active;
    if (m_parent)
        m_parent->NoteLayout();
    RefreshActive();
}

// An object is active when its own switch is on and its parent is active. If the result stays the
// same, nothing below can change, and the walk ends here.
void SceneObject::RefreshActive() {
    const bool active = m_activeSelf && (!m_parent || m_parent->m_active) && !m_destroyed;
    if (active == m_active)
        return;
    m_active = active;
    ++m_scene->m_hierarchyVersion;
    // Hooks may add, move and destroy, so neither list is trusted to stay as it is.
    for (size_t i = 0; i < m_components.size() && m_active == active; ++i)
        m_components[i]->RefreshLive();
    for (size_t i = 0; i < m_children.size() && m_active == active; ++i)
        m_children[i]->RefreshActive();
}

// Outside of a Construction, OnCreated runs before this returns, so fields the hook needs cannot
// be filled afterwards. In a template scene it does not run at all.
Component& SceneObject::AddComponent(std::unique_ptr<Component> component) {
    Component& result = *component;
    result.m_object = this;
    m_components.push_back(std::move(component));
    if (m_scene->m_holdsTemplates)
        return result;
    if (m_scene->m_constructionDepth > 0)
        m_scene->m_constructing.emplace_back(this);
    else
        CreateComponents();
    return result;
}

void SceneObject::CreateComponents() {
    for (size_t i = 0; i < m_components.size() && !m_destroyed; ++i) {
        Component& component = *m_components[i];
        if (component.m_created)
            continue;
        // Set before the hook: OnCreated may add a component, which enters this method again and
        // must not create this one twice.
        component.m_created = true;
        component.OnCreated();
        component.RefreshLive();
    }
}

// Only the first child of a matching name is followed. For "a/b" with two children named "a", a
// "b" below the second is not found.
SceneObject* SceneObject::FindChild(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (const auto& child : m_children)
        if (child->m_name == first)
            return slash == std::string_view::npos ? child.get() : child->FindChild(path.substr(slash + 1));
    return nullptr;
}

// The queue takes one level after the other, so a near match wins over a deeper one. The object
// itself is not compared.
SceneObject* SceneObject::FindDescendant(std::string_view name) const {
    std::deque<const SceneObject*> open{this};
    while (!open.empty()) {
        const SceneObject* object = open.front();
        open.pop_front();
        for (const auto& child : object->m_children) {
            if (child->m_name == name)
                return child.get();
            open.push_back(child.get());
        }
    }
    return nullptr;
}

void SceneObject::Destroy() {
    if (m_destroyRequested || m_destroyed)
        return;
    m_destroyRequested = true;
    // The entry is a Ref, so the object may be destroyed by other means before the end of the
    // frame.
    m_scene->m_toDestroy.emplace_back(this);
}

void SceneObject::DestroyAfter(double gameSeconds) {
    // The delayed call is made through a component, so an object without one gets a plain
    // Component.
    if (m_components.empty())
        AddComponent<Component>();
    m_components.front()->CallAfter(gameSeconds, [self = Ref<SceneObject>(this)] {
        if (self)
            self->Destroy();
    });
}

void SceneObject::DestroyNow() {
    if (m_destroyed)
        return;
    // Hooks run while the object is still in the tree and can reach its parent. m_destroyed is set
    // first, so a hook that calls DestroyNow again does nothing.
    NotifyDestroyed();
    m_scene->Bury(Detach());
}

void SceneObject::DestroyChildrenNow() {
    // DestroyNow takes the child out of the list, so the loop goes on from the new last one.
    while (!m_children.empty())
        m_children.back()->DestroyNow();
}

// Tells the object's own components first, then the children. The children stay attached and are
// buried together with it.
void SceneObject::NotifyDestroyed() {
    m_destroyed = true;
    m_active = false;
    for (size_t i = 0; i < m_components.size(); ++i) {
        Component& component = *m_components[i];
        component.RefreshLive();
        // A component still waiting for its creation hook gets no OnDestroyed either.
        if (component.m_created)
            component.OnDestroyed();
        component.connections.Clear();
        component.StopAllRoutines();
        component.Forget();
    }
    for (size_t i = 0; i < m_children.size(); ++i)
        if (!m_children[i]->m_destroyed)
            m_children[i]->NotifyDestroyed();
    Forget();
}

}  // namespace wendlow
