/*
 * Makes a button pale and unresponsive for a short time, through its CanvasGroup. Enabling the
 * component starts the pause, taps meanwhile shift its end, and OnTick disables it when the time
 * is up, which restores the button. Begin adds the component where it is missing, whereas
 * BeginUnderFinger reaches just the buttons that have one.
 */
#include "ui/widgets/TapPause.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

WENDLOW_REGISTER(TapPause)

namespace {
// In seconds.
constexpr double PAUSE = 1;
constexpr double PAUSE_AFTER_TAP = 0.35;
constexpr double LONGEST_PAUSE = 1.5;

constexpr float PALE = 0.45f;

// A finger seldom taps twice at the very same point.
bool IsNear(const SceneObject& button, Vec2 screenPoint) {
    constexpr float SPREAD = 60;
    const Rect area = button.GetRect().GetWorldBounds();
    const Vec2 point = ScreenToWorld(button, screenPoint);
    return Rect{area.x - SPREAD, area.y - SPREAD, area.width + 2 * SPREAD, area.height + 2 * SPREAD}.Contains(point);
}

}  // namespace

void TapPause::Begin(SceneObject& button) {
    TapPause* pause = button.GetComponent<TapPause>();
    (pause ? *pause : button.AddComponent<TapPause>()).SetEnabled(true);
}

void TapPause::BeginUnderFinger(const SceneObject& shown) {
    const Vec2 finger = Input::Current().GetLastPressPosition();
    for (TapPause* price : shown.GetComponentsInChildren<TapPause>())
        if (IsNear(price->GetObject(), finger))
            price->SetEnabled(true);
}

void TapPause::OnCreated() {
    SetEnabled(false);
}

void TapPause::OnEnabled() {
    m_group = GetComponent<CanvasGroup>();
    if (!m_group)
        m_group = &GetObject().AddComponent<CanvasGroup>();
    m_group->SetAlpha(PALE);
    m_group->SetInteractable(false);
    const double start = Clock::Current().GetRealTime();
    m_end = start + PAUSE;
    m_press = Input::Current().pressEvent.Subscribe([this, start](const PointerEvent& event) {
        // Begun at 10, the pause ends at 11. A tap near the button at 10.2 changes nothing, as the
        // current end is the lower bound; one at 10.9 moves the end to 11.25, and another at 11.2
        // to the limit of 11.5. A 0 lies in the past, so the next tick ends the pause.
        m_end = IsNear(GetObject(), event.position)
                    ? std::clamp(event.pressTime + PAUSE_AFTER_TAP, m_end, start + LONGEST_PAUSE)
                    : 0;
    });
}

void TapPause::OnTick(float) {
    if (Clock::Current().GetRealTime() >= m_end)
        SetEnabled(false);
}

void TapPause::OnDisabled() {
    m_press.Disconnect();
    m_group->SetAlpha(1);
    m_group->SetInteractable(true);
}

}  // namespace wendlow
