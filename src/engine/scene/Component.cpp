/*
 * Works out whether a component is live and moves its ticking, routines and hooks along with that
 * state. RefreshLive compares the conditions with m_live and acts on a difference, so repeated
 * calls do no harm. Timed calls lie in the scene's list with the component as owner and outlast a
 * switch-off. Whatever reaches for the object or scene needs m_object to be set.
 */
#include "engine/scene/Component.h"

#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"

namespace wendlow {

Component::Component(ComponentRole role) : m_role(role) {}

Component::~Component() {
    if (m_tickIndex != NOT_TICKING)
        GetScene().RemoveTicking(*this);
    StopAllRoutines();
}

// Whoever does not override a tick is asked once and then left alone.
void Component::OnTick(float) {
    m_wantsTick = false;
}
void Component::OnLateTick(float) {
    m_wantsLateTick = false;
}

RectTransform& Component::GetRect() const {
    return m_object->GetRect();
}

Scene& Component::GetScene() const {
    return m_object->GetScene();
}

void Component::SetEnabled(bool enabled) {
    m_enabled = enabled;
    RefreshLive();
}

void Component::RefreshLive() {
    const bool live = m_created && m_enabled && m_object->IsActiveInHierarchy() && !m_object->IsDestroyed();
    if (live == m_live)
        return;
    // Stored before the hooks run, so that an OnEnabled that calls SetEnabled(false) is seen as a
    // change and disables the component at once.
    m_live = live;
    if (live) {
        GetScene().AddTicking(*this);
        OnEnabled();
    } else {
        GetScene().RemoveTicking(*this);
        StopAllRoutines();
        OnDisabled();
    }
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (m_object->IsDestroyed() || !m_object->IsActiveInHierarchy()) {
        Log::Warning("Cannot start a routine on \"" + m_object->GetName() + "\"; the object is not active.");
        return {};
    }
    return GetScene().GetRoutines().Start(std::move(routine), &m_routines);
}

void Component::StopAllRoutines() {
    // The list is emptied first, so cancelling cannot disturb the loop. Routines that no longer
    // exist fail to lock and are skipped.
    for (const auto& entry : std::exchange(m_routines, {}))
        if (const auto task = entry.lock())
            RoutineScheduler::Cancel(task);
}

void Component::CallAfter(double seconds, std::function<void()> call) {
    GetScene().m_calls.push_back({this, std::move(call), Clock::Current().GetGameTime() + seconds, 0});
}

void Component::CallEvery(double seconds, std::function<void()> call) {
    GetScene().m_calls.push_back({this, std::move(call), Clock::Current().GetGameTime() + seconds, seconds});
}

void Component::CancelCalls() {
    // Entries lose their owner but keep their place, so the list does not shift.
    for (auto& call : GetScene().m_calls)
        if (call.owner.Get() == this)
            call.owner = nullptr;
}

}  // namespace wendlow
