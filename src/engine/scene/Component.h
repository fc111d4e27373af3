#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Object.h"
#include "engine/scene/Routine.h"

namespace wendlow {

class RectTransform;
class Scene;
class SceneObject;

// What a component is to the systems that look through all objects again and again; it spares them asking each one for
// its class.
enum class ComponentRole : uint8_t {
    Other,
    Graphic,
    Canvas,
    CanvasGroup,
    Mask,
    VisibilityWatcher,
    LayoutElement,
    LayoutGroup,
    SizeFitter
};

// What a scene object can do. The hooks come in this order: created (inside the call that creates or copies the object,
// before it returns, also when the object is inactive), enabled, started (the first frame in which it is really
// active), tick, late tick (after all ticks, before drawing), disabled, destroyed.
class Component : public Object {
public:
    explicit Component(ComponentRole role = ComponentRole::Other);
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    ~Component() override;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnTick(float deltaTime);
    virtual void OnLateTick(float deltaTime);
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    SceneObject& GetObject() const { return *m_object; }
    RectTransform& GetRect() const;
    Scene& GetScene() const;

    bool IsSwitchedOn() const { return m_enabled; }  // by itself, whatever its object is
    void SetEnabled(bool enabled);
    ComponentRole GetRole() const { return m_role; }
    // Enabled, on an object that is active with all above it.
    bool IsActive() const { return m_live; }

    // Runs to its first wait before this returns. Deactivating or destroying the object cancels it.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();

    // Calls bound to the component's life, not to its being active. In game seconds.
    void CallAfter(double seconds, std::function<void()> call);
    void CallEvery(double seconds, std::function<void()> call);
    void CancelCalls();

    // Searches on this component's object; see SceneObject.
    template <class T>
    T* GetComponent() const;

protected:
    // Subscriptions that end with this component.
    Connections connections;

private:
    friend class Scene;
    friend class SceneObject;

    static constexpr size_t NOT_TICKING = static_cast<size_t>(-1);

    void RefreshLive();

    SceneObject* m_object = nullptr;
    std::vector<std::weak_ptr<RoutineTask>> m_routines;
    size_t m_tickIndex = NOT_TICKING;
    ComponentRole m_role = ComponentRole::Other;
    bool m_enabled = true;
    bool m_created = false;
    bool m_live = false;
    bool m_started = false;
    bool m_wantsTick = true;
    bool m_wantsLateTick = true;
};

}  // namespace wendlow
