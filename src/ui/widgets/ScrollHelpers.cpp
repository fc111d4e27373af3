/*
 * Watches scroll views and bars and reacts to their movement. The move handler and the hiding bar
 * compare positions in OnTick, the former at intervals, the latter tick by tick; the limiter and
 * the indicator act on the view's onChanged event. Timers and the fade use real or unscaled time,
 * so they don't depend on the speed of game time.
 */
#include "ui/widgets/ScrollHelpers.h"

#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_REGISTER(ScrollRectMoveHandler)
WENDLOW_REGISTER(ScrollRectDragHandler)
WENDLOW_REGISTER(ScrollRectElasticityLimiter)
WENDLOW_REGISTER(ScrollbarIndicator)
WENDLOW_REGISTER(HideScrollbarWhenInactive)

void ScrollRectMoveHandler::OnStarted() {
    m_scrollRect = GetComponent<ScrollView>();
    m_lastPosition = m_scrollRect ? m_scrollRect->GetNormalizedPosition() : Vec2();
    m_lastUpdateTime = Clock::Current().GetRealTime();
}

void ScrollRectMoveHandler::OnTick(float) {
    const double now = Clock::Current().GetRealTime();
    if (!m_scrollRect || now <= m_lastUpdateTime + UPDATE_INTERVAL)
        return;
    // Movement is judged from one look to the next, so a slow drift below moveThreshold doesn't
    // add up and counts as rest.
    const Vec2 position = m_scrollRect->GetNormalizedPosition();
    const Vec2 move = position - m_lastPosition;
    const bool moves = std::abs(move.x) >= moveThreshold || std::abs(move.y) >= moveThreshold;
    m_lastUpdateTime = now;
    m_lastPosition = position;
    if (moves && !m_isMoving)
        BeginMove();
    else if (!moves && m_isMoving)
        EndMove();
}

// Without this, a move cut short by disabling would leave the animators off and its begin without
// an end.
void ScrollRectMoveHandler::OnDisabled() {
    if (m_isMoving)
        EndMove();
}

void ScrollRectMoveHandler::BeginMove() {
    m_isMoving = true;
    if (disableAnimatorsDuringMove) {
        for (Animator* animator : GetObject().GetComponentsInChildren<Animator>()) {
            // Animators that were already off aren't noted, so EndMove doesn't switch them on.
            if (!animator->IsSwitchedOn())
                continue;
            animator->SetEnabled(false);
            m_disabledAnimators.emplace_back(animator);
        }
    }
    onBeginMoveCallbacks.Raise();
}

void ScrollRectMoveHandler::EndMove() {
    m_isMoving = false;
    for (const Ref<Animator>& animator : std::exchange(m_disabledAnimators, {}))
        if (animator)
            animator->SetEnabled(true);
    onEndMoveCallbacks.Raise();
}

void ScrollRectElasticityLimiter::OnStarted() {
    if (!scrollRect)
        return;
    connections += scrollRect->onChanged.Subscribe([this](Vec2 position) {
        const Vec2 limited{std::clamp(position.x, -elasticLimit, 1 + elasticLimit),
                           std::clamp(position.y, -elasticLimit, 1 + elasticLimit)};
        // Setting the position may raise onChanged again; the limited position then equals its own
        // limit and the round ends.
        if (limited != position)
            scrollRect->SetNormalizedPosition(limited);
    });
}

void ScrollbarIndicator::OnStarted() {
    if (!scrollView)
        return;
    connections += scrollView->onChanged.Subscribe([this](Vec2) { ChangeIndicatorPosition(*scrollView); });
    ChangeIndicatorPosition(*scrollView);
}

void ScrollbarIndicator::ChangeIndicatorPosition(const ScrollView& scrollRect) {
    if (!scrollBar || !scrollIndicator)
        return;
    constexpr float FARTHEST = 0.98f;  // of the bar's half height
    const Rect bar = scrollBar->GetRect().GetLocalRect();
    // Maps 0, 0.5 and 1 to -0.98, 0 and 0.98. On a bar 400 high with its pivot in the middle, the
    // upper edge is at 200, so the marker goes from -196 to 196.
    const float share = std::clamp(scrollRect.GetVerticalPosition(), 0.f, 1.f) * 2 * FARTHEST - FARTHEST;
    RectTransform& marker = scrollIndicator->GetRect();
    marker.SetAnchoredPosition({marker.GetAnchoredPosition().x, (bar.y + bar.height) * share});
}

void HideScrollbarWhenInactive::OnStarted() {
    m_scrollbar = GetComponent<Scrollbar>();
    m_canvasGroup = GetComponent<CanvasGroup>();
    if (!m_scrollbar)
        Log::Error("\"" + GetObject().GetName() + "\" has no scroll bar.");
    if (!m_canvasGroup)
        Log::Error("\"" + GetObject().GetName() + "\" has no alpha group.");
    m_prevValue = m_scrollbar ? m_scrollbar->GetValue() : 0;
    if (m_canvasGroup)
        m_canvasGroup->SetAlpha(0);
}

void HideScrollbarWhenInactive::OnTick(float) {
    constexpr float EPSILON = 0.01f;
    if (!m_scrollbar || !m_canvasGroup)
        return;
    const float change = std::abs(m_scrollbar->GetValue() - m_prevValue);
    m_prevValue = m_scrollbar->GetValue();
    // A jump over the whole range, from 0 to 1, doesn't bring the bar up.
    if (change > EPSILON && change < 1) {
        Tween::CancelAll(GetObject());
        m_canvasGroup->SetAlpha(1);
        m_hiding = false;
        m_hideTimer = 0;
    }
    if (m_hiding)
        return;
    m_hideTimer += Clock::Current().GetUnscaledDeltaTime();
    if (m_hideTimer < HIDE_SCROLLBAR_DELAY)
        return;
    // Keeps the fade from starting anew at the next tick. After the last movement the bar stays
    // for 0.75 s and then fades for 0.5 s.
    m_hiding = true;
    Tween::CancelAll(GetObject());
    Tween::Fade(GetObject(), 0, TWEEN_TIME).SetRealTime();
}

}  // namespace wendlow
