/*
 * Guides the player with pointers placed on scene objects, along with what the narrator says.
 * `Initialize` ends at once if the goal is already reached; otherwise it waits until it may start,
 * then teaches. `OnTick` checks at intervals whether the goal is reached and, if not, puts the
 * navigation and button pointers on their current targets. A pointer is a child of its target, is
 * created when first needed and goes away with the tutorial.
 */
#include "tutorial/PointerGuidedNarratorTutorial.h"

#include "content/names/TemplateManager.h"
#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialUIPointer.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(PointerGuidedNarratorTutorial)

namespace {

constexpr double READY_INTERVAL = 0.1;

// The position is relative to the target, so a pointer that changes its parent needs no
// conversion; it is simply set anew on each call.
void PutBelow(SceneObject& pointer, SceneObject& target, Vec2 position, Vec2 scale) {
    if (pointer.GetParent() != &target)
        pointer.SetParent(&target, false);
    RectTransform& rect = pointer.GetRect();
    rect.SetAnchoredPosition(position);
    rect.SetScale(scale);
    pointer.SetActive(true);
}

void Dispose(SceneObject& pointer) {
    pointer.SetActive(false);
    pointer.Destroy();
}

}  // namespace

Routine PointerGuidedNarratorTutorial::Initialize() {
    if (CheckIsFinished()) {
        OnFinished(false);
        co_return;
    }
    while (!CheckCanInitialize())
        co_await WaitSeconds(READY_INTERVAL);
    PreInitialize();
    // Unlike the base class, this doesn't wait for the narrator's dialog to end; `OnTick` finishes
    // the tutorial once `CheckIsFinished` holds.
    co_await Teach();
}

bool PointerGuidedNarratorTutorial::IsRefreshDue() {
    const double now = Clock::Current().GetRealTime();
    // Real time keeps the refresh going while game time stands still. The time is stored only when
    // a refresh is due, so calls that come too early don't put the next one off.
    if (!initialized || !GameManager::IsReady() || now <= m_lastRefreshTime + REFRESH_INTERVAL)
        return false;
    m_lastRefreshTime = now;
    return true;
}

void PointerGuidedNarratorTutorial::OnTick(float) {
    if (!IsRefreshDue())
        return;
    if (CheckIsFinished())
        return OnFinished(true);
    RefreshNavPointer();
    RefreshButtonPointer();
}

TutorialUIPointer* PointerGuidedNarratorTutorial::CreatePointer(SceneObject& parent) {
    SceneObject* pointer =
        TemplateManager::instance().AddChildTemplate(&parent, TutorialManager::TOP_DOWN_POINTER_TEMPLATE);
    return pointer ? pointer->GetComponent<TutorialUIPointer>() : nullptr;
}

void PointerGuidedNarratorTutorial::RefreshNavPointer() {
    if (!config() || config()->navPointerDisabled)
        return;
    SceneObject* target = GetNavPointerTarget();
    // A covered target counts as none: the pointer is hidden but kept, and shows again when the
    // target is free.
    if (target && TutorialUIPointer::IsCovered(*target))
        target = nullptr;
    if (target && !navPointer)
        navPointer = CreatePointer(*target);
    if (navPointer && target) {
        PutBelow(navPointer->GetObject(), *target, {}, {1, 1});
        navPointer->SetPointingUpInstant(PointsUp());
    } else if (navPointer) {
        navPointer->GetObject().SetActive(false);
    }
    TutorialManager::instance().OnScrollTrigger();
}

void PointerGuidedNarratorTutorial::RefreshButtonPointer() {
    SceneObject* const target = GetButtonPointerTarget();
    // Without a target this pointer is destroyed, not just hidden like the navigation pointer, and
    // the next target gets a new one.
    if (!target || !config())
        return DestroyButtonPointer();
    if (!buttonPointer)
        buttonPointer = TemplateManager::instance().AddChildTemplate(target, config()->buttonPointerTemplateName);
    if (buttonPointer)
        PutBelow(*buttonPointer, *target, config()->buttonPointerOffset, config()->buttonPointerScale);
}

void PointerGuidedNarratorTutorial::DestroyNavPointers() {
    // Goes through the fields by address, so that the fields themselves are cleared and not
    // copies.
    for (Ref<TutorialUIPointer>* pointer : {&navPointer, &scrollNavPointer}) {
        if (*pointer)
            Dispose((*pointer)->GetObject());
        *pointer = nullptr;
    }
}

void PointerGuidedNarratorTutorial::DestroyButtonPointer() {
    if (buttonPointer)
        Dispose(*buttonPointer);
    buttonPointer = nullptr;
}

void PointerGuidedNarratorTutorial::OnDestroyed() {
    DestroyNavPointers();
    DestroyButtonPointer();
}

}  // namespace wendlow
