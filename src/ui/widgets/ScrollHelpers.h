#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

namespace wendlow {

class Animator;

// Notices when the scroll view of its object begins and ends to move. Meanwhile the animations inside stand still, so
// that long lists scroll smoothly.
class ScrollRectMoveHandler : public Component {
public:
    static constexpr double UPDATE_INTERVAL = 0.1;  // seconds of real time between two looks
    Event<> onBeginMoveCallbacks;
    Event<> onEndMoveCallbacks;

    void OnStarted() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override;

protected:
    WENDLOW_DESCRIBE(ScrollRectMoveHandler, (Component), (moveThreshold, disableAnimatorsDuringMove))
    explicit ScrollRectMoveHandler(float threshold) : moveThreshold(threshold) {}

    float moveThreshold = 0.005f;  // in normalized positions
    bool disableAnimatorsDuringMove = true;

public:
    ScrollRectMoveHandler() = default;

private:
    void BeginMove();
    void EndMove();

    Ref<ScrollView> m_scrollRect;
    Vec2 m_lastPosition;
    double m_lastUpdateTime = 0;
    bool m_isMoving = false;
    std::vector<Ref<Animator>> m_disabledAnimators;
};

// The same for views where the slightest move counts.
class ScrollRectDragHandler : public ScrollRectMoveHandler {
public:
    ScrollRectDragHandler() : ScrollRectMoveHandler(0.0005f) {}

private:
    WENDLOW_DESCRIBE(ScrollRectDragHandler, (ScrollRectMoveHandler), ())
};

// Keeps a scroll view from being pulled far past its ends.
class ScrollRectElasticityLimiter : public Component {
public:
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(ScrollRectElasticityLimiter, (Component), (scrollRect, elasticLimit))

    Ref<ScrollView> scrollRect;
    float elasticLimit = 0.05f;  // in normalized positions
};

// A marker that travels along a bar with the position of a scroll view.
class ScrollbarIndicator : public Component {
public:
    void ChangeIndicatorPosition(const ScrollView& scrollRect);
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(ScrollbarIndicator, (Component), (scrollView, scrollBar, scrollIndicator))

    Ref<ScrollView> scrollView;
    Ref<SceneObject> scrollBar;
    Ref<SceneObject> scrollIndicator;
};

// Shows a scroll bar only while it moves.
class HideScrollbarWhenInactive : public Component {
public:
    static constexpr float TWEEN_TIME = 0.5f;
    static constexpr float HIDE_SCROLLBAR_DELAY = 0.75f;

    void OnStarted() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(HideScrollbarWhenInactive, (Component), ())

    Ref<Scrollbar> m_scrollbar;
    Ref<CanvasGroup> m_canvasGroup;
    float m_prevValue = 0;
    float m_hideTimer = HIDE_SCROLLBAR_DELAY;
    bool m_hiding = true;
};

}  // namespace wendlow
