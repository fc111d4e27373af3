#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/RectTransform.h"

namespace wendlow {

// A node of the scene: a name, a place, components and children. The last child is drawn on top.
class SceneObject final : public Object {
public:
    // At the end of the parent's children, or of the scene's roots.
    static SceneObject& Create(std::string_view name, SceneObject* parent = nullptr);
    ~SceneObject() override;

    const std::string& GetName() const { return m_name; }
    void SetName(std::string_view name) { m_name = name; }
    std::string GetPath() const;  // the names from the root on; the rows of a list have the same one
    Scene& GetScene() const { return *m_scene; }
    RectTransform& GetRect() { return m_rect; }
    const RectTransform& GetRect() const { return m_rect; }

    SceneObject* GetParent() const { return m_parent; }
    // Null makes it a root. Either its place in the world stays, or its place in the parent.
    void SetParent(SceneObject* parent, bool keepWorldPlacement = true);
    size_t GetChildCount() const { return m_children.size(); }
    SceneObject& GetChild(size_t index) const { return *m_children[index]; }
    const std::vector<std::unique_ptr<SceneObject>>& GetChildren() const { return m_children; }
    size_t GetSiblingIndex() const;
    void SetSiblingIndex(size_t index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(static_cast<size_t>(-1)); }
    bool IsDescendantOf(const SceneObject& ancestor) const;  // true for itself

    bool IsActiveSelf() const { return m_activeSelf; }
    bool IsActiveInHierarchy() const { return m_active; }
    void SetActive(bool active);

    template <class T>
    T& AddComponent() {
        auto component = std::make_unique<T>();
        T& result = *component;
        AddComponent(std::unique_ptr<Component>(std::move(component)));
        return result;
    }
    Component& AddComponent(std::unique_ptr<Component> component);
    const std::vector<std::unique_ptr<Component>>& GetComponents() const { return m_components; }

    // T may be any class or interface. Null or an empty list when there is none.
    template <class T>
    T* GetComponent() const {
        for (const auto& component : m_components)
            if (T* found = dynamic_cast<T*>(component.get()))
                return found;
        return nullptr;
    }
    template <class T>
    T* GetComponentInParent() const {  // itself first
        for (const SceneObject* object = this; object; object = object->m_parent)
            if (T* found = object->GetComponent<T>())
                return found;
        return nullptr;
    }
    template <class T>
    T* GetComponentInChildren(bool includeInactive = false) const {  // itself first, depth first
        if (!includeInactive && !m_active)
            return nullptr;
        if (T* found = GetComponent<T>())
            return found;
        for (const auto& child : m_children)
            if (T* found = child->GetComponentInChildren<T>(includeInactive))
                return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool includeInactive = false) const {
        std::vector<T*> found;
        CollectComponents(found, includeInactive);
        return found;
    }

    SceneObject* FindChild(std::string_view path) const;       // direct children, "a/b" goes down
    SceneObject* FindDescendant(std::string_view name) const;  // the nearest below, breadth first

    // An object that arranges its children, or fits its size to them, is noted for the layout whenever children come,
    // go or change their size, or its own size changes. Each component that does so counts.
    void AddArranger() { ++m_arrangers; }
    void RemoveArranger() { --m_arrangers; }
    bool IsArranging() const { return m_arrangers > 0; }
    void NoteLayout();

    // The template of which this is a copy, or null. Templates stay for as long as the program runs.
    const SceneObject* GetSource() const { return m_source; }
    void SetSource(const SceneObject* source) { m_source = source; }

    // Takes effect at the end of the frame; until then everything works on as before.
    void Destroy();
    void DestroyAfter(double gameSeconds);
    // Takes effect before it returns. The memory itself stays until the end of the frame, so a method that destroys its
    // own object may still return.
    void DestroyNow();
    void DestroyChildrenNow();
    bool IsDestroyed() const { return m_destroyed; }
    // Stays when the scene is loaded anew. Only for roots.
    void KeepAcrossLoads() { m_keptAcrossLoads = true; }

private:
    friend class Component;
    friend class Scene;

    explicit SceneObject(Scene& scene, std::string_view name);
    std::vector<std::unique_ptr<SceneObject>>& GetSiblings() const;
    std::unique_ptr<SceneObject> Detach();
    void RefreshActive();
    void CreateComponents();
    void NotifyDestroyed();

    template <class T>
    void CollectComponents(std::vector<T*>& found, bool includeInactive) const {
        if (!includeInactive && !m_active)
            return;
        for (const auto& component : m_components)
            if (T* match = dynamic_cast<T*>(component.get()))
                found.push_back(match);
        for (const auto& child : m_children)
            child->CollectComponents(found, includeInactive);
    }

    Scene* m_scene;
    std::string m_name;
    SceneObject* m_parent = nullptr;
    std::vector<std::unique_ptr<Component>> m_components;
    std::vector<std::unique_ptr<SceneObject>> m_children;
    RectTransform m_rect;
    const SceneObject* m_source = nullptr;
    uint8_t m_arrangers = 0;
    bool m_layoutNoted = false;
    bool m_activeSelf = true;
    bool m_active = true;
    bool m_destroyed = false;
    bool m_destroyRequested = false;
    bool m_keptAcrossLoads = false;
};

template <class T>
T* Component::GetComponent() const {
    return m_object->GetComponent<T>();
}

}  // namespace wendlow
