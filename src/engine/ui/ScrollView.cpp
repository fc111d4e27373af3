/*
 * Scrolls a content object inside a viewport by finger, wheel, scroll bars or code. A drag moves
 * the content directly, while the wheel and a released drag leave a way or a velocity that
 * OnLateTick works off. GetOverflow is the common measure of how far a position lies past the
 * ends. Each tick with content ends in NoticeMove, which updates the bars and tells listeners when
 * the normalized position has changed.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/Ease.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"

namespace wendlow {

WENDLOW_REGISTER(ScrollView)

namespace {

// Lets Coast treat both axes with the same code.
constexpr float Vec2::*AXES[] = {&Vec2::x, &Vec2::y};

// The farther a content is pulled past its end, the less it follows.
float Rubber(float overflow, float viewSize) {
    if (viewSize <= 0)
        return 0;
    return (1 - 1 / (std::abs(overflow) * 0.55f / viewSize + 1)) * viewSize * (overflow < 0 ? -1.f : 1.f);
}

}  // namespace

void ScrollView::OnCreated() {
    if (!changeMethod.empty())
        onChanged.Wire([this](Vec2) { NamedMethods::Call(GetObject(), changeMethod); });
    if (!GetComponent<Graphic>())
        GetObject().AddComponent<TouchArea>();
    if (clip && !GetViewport().GetComponent<Mask>())
        GetViewport().AddComponent<Mask>();
    if (verticalBar)
        verticalBar->onChanged.Add([this](float value) {
            // UpdateBars sets the flag while it writes to a bar. Without it, the content's own
            // movement would come back as a request to scroll.
            if (!m_barMoves)
                SetVerticalPosition(value);
        });
    if (horizontalBar)
        horizontalBar->onChanged.Add([this](float value) {
            if (!m_barMoves)
                SetHorizontalPosition(value);
        });
}

SceneObject& ScrollView::GetViewport() const {
    return viewport ? *viewport : GetObject();
}

// In the coordinates of the viewport, where y grows upwards. The corners can change places on the
// way, hence the minimum and the absolute size. Needs a content.
Rect ScrollView::GetContentBounds() const {
    const Rect world = content->GetRect().GetWorldBounds();
    const RectTransform& view = GetViewport().GetRect();
    const Vec2 a = view.WorldToLocal(world.Position()), b = view.WorldToLocal({world.Right(), world.Top()});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

Vec2 ScrollView::GetHiddenSize() const {
    return content ? GetContentBounds().Size() - GetViewport().GetRect().GetSize() : Vec2();
}

// What to add so that the content stands within its ends again. Content smaller than the view rests at its upper left.
Vec2 ScrollView::GetOverflow(Vec2 move) const {
    Rect bounds = GetContentBounds();
    bounds.x += move.x;
    bounds.y += move.y;
    const Rect view = GetViewport().GetRect().GetLocalRect();
    Vec2 overflow;
    if (horizontal && (bounds.x > view.x || bounds.width <= view.width))
        overflow.x = view.x - bounds.x;
    else if (horizontal && bounds.Right() < view.Right())
        overflow.x = view.Right() - bounds.Right();
    if (vertical && (bounds.Top() < view.Top() || bounds.height <= view.height))
        overflow.y = view.Top() - bounds.Top();
    else if (vertical && bounds.y > view.y)
        overflow.y = view.y - bounds.y;
    return overflow;
}

// x runs from 0 at the left to 1 at the right, y from 0 at the bottom to 1 at the top. Past the
// ends the values leave this range. Where nothing is hidden, the answer is the upper left, without
// a division by zero.
Vec2 ScrollView::GetNormalizedPosition() const {
    if (!content)
        return {0, 1};
    const Rect bounds = GetContentBounds();
    const Rect view = GetViewport().GetRect().GetLocalRect();
    const Vec2 hidden = bounds.Size() - view.Size();
    return {hidden.x > 0.01f ? (view.x - bounds.x) / hidden.x : 0,
            hidden.y > 0.01f ? (view.y - bounds.y) / hidden.y : 1};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!content)
        return;
    // Brings sizes up to date first; children added just now would otherwise not count in the
    // bounds.
    Layout::Update();
    const Rect bounds = GetContentBounds();
    const Rect view = GetViewport().GetRect().GetLocalRect();
    const Vec2 hidden = bounds.Size() - view.Size();
    Vec2 move;
    // GetNormalizedPosition turned around: with 600 hidden, y = 0.25 puts the lower edge of the
    // content 150 below that of the view. An axis with nothing hidden stays where it is.
    if (hidden.x > 0)
        move.x = view.x - position.x * hidden.x - bounds.x;
    if (hidden.y > 0)
        move.y = view.y - position.y * hidden.y - bounds.y;
    MoveContent(content->GetRect().GetAnchoredPosition() + move);
    StopMovement();
}

void ScrollView::MoveContent(Vec2 position) {
    content->GetRect().SetAnchoredPosition(position);
}

// Moves no farther than needed: in a view from 0 to 400, a child from 350 to 450 moves by -50, and
// one that is fully inside stays. Needs a content.
void ScrollView::Reveal(const SceneObject& child) {
    Layout::Update();
    const Rect world = child.GetRect().GetWorldBounds();
    const RectTransform& view = GetViewport().GetRect();
    const Vec2 low = view.WorldToLocal(world.Position()), high = view.WorldToLocal({world.Right(), world.Top()});
    const Rect area = view.GetLocalRect();
    Vec2 move;
    if (horizontal)
        move.x = low.x < area.x ? area.x - low.x : std::min(0.f, area.Right() - high.x);
    if (vertical)
        move.y = high.y > area.Top() ? area.Top() - high.y : std::max(0.f, area.y - low.y);
    // The overflow is taken for the planned move, so that the content doesn't end up past its
    // ends.
    MoveContent(content->GetRect().GetAnchoredPosition() + move + GetOverflow(move));
    StopMovement();
}

void ScrollView::Center(const SceneObject& child) {
    Layout::Update();
    const RectTransform& view = GetViewport().GetRect();
    Vec2 move = view.GetLocalRect().Center() - view.WorldToLocal(child.GetRect().GetWorldPosition());
    move = {horizontal ? move.x : 0, vertical ? move.y : 0};
    // Children near an end can't reach the middle: at the left end, a move of 120 to the right is
    // taken back by an overflow of -120.
    MoveContent(content->GetRect().GetAnchoredPosition() + move + GetOverflow(move));
    StopMovement();
}

Vec2 ScrollView::PointInViewport(const PointerEvent& event) const {
    const SceneObject& view = GetViewport();
    return view.GetRect().WorldToLocal(ScreenToWorld(view, event.position));
}

// A finger that stops a moving list doesn't mean what happens to lie under it.
void ScrollView::OnPotentialDrag(PointerEvent& event) {
    constexpr float FAST = 200;
    // The speed has to be read before StopMovement.
    if (m_velocity.Length() > FAST)
        event.Use();
    StopMovement();
}

void ScrollView::OnBeginDrag(PointerEvent& event) {
    m_outer = nullptr;
    const Vec2 way = event.position - event.pressPosition;
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    // A drag mainly along an axis that this view doesn't scroll goes to the next ScrollView above,
    // which may pass it on in the same way. If there is none, this view takes it. The search
    // starts at the parent so that it doesn't find this view itself.
    if (SceneObject* parent = GetObject().GetParent(); parent && !(sideways ? horizontal : vertical))
        m_outer = parent->GetComponentInParent<ScrollView>();
    if (m_outer)
        return m_outer->OnBeginDrag(event);
    if (!content)
        return;
    m_dragging = true;
    m_dragPoint = PointInViewport(event);
    // m_lastContent starts here too, so that the first velocity measured doesn't include earlier
    // movement.
    m_dragContent = m_lastContent = content->GetRect().GetAnchoredPosition();
}

void ScrollView::OnDrag(PointerEvent& event) {
    if (m_outer)
        return m_outer->OnDrag(event);
    if (!m_dragging || !content || !IsActive())
        return;
    const Vec2 position = content->GetRect().GetAnchoredPosition();
    const Vec2 way = PointInViewport(event) - m_dragPoint;
    // Reckoned from the start of the drag, not from the last event; otherwise the rubber effect
    // would be applied again to a position that already contains it.
    Vec2 target{horizontal ? m_dragContent.x + way.x : position.x, vertical ? m_dragContent.y + way.y : position.y};
    const Vec2 overflow = GetOverflow(target - position);
    // First to the end exactly, then back out by the damped part. A pull of 100 past the left end
    // in a view of 500 leaves the content about 49.5 beyond it.
    target += overflow;
    if (elastic) {
        const Vec2 view = GetViewport().GetRect().GetSize();
        target = target - Vec2{Rubber(overflow.x, view.x), Rubber(overflow.y, view.y)};
    }
    MoveContent(target);
}

void ScrollView::OnEndDrag(PointerEvent& event) {
    if (m_outer)
        return m_outer->OnEndDrag(event);
    m_dragging = false;
}

void ScrollView::OnScroll(PointerEvent& event) {
    if (!content)
        return;
    m_velocity = {};
    // The wheel moves a view sideways if that is the only way it scrolls.
    m_wheelWay +=
        {horizontal && !vertical ? event.delta.y * sensitivity : 0, vertical ? -event.delta.y * sensitivity : 0};
    // Cuts the way off at the end: with 40 units left, a turn worth 100 adds only 40.
    m_wheelWay += GetOverflow(m_wheelWay);
}

// Fast at first, so that the content follows the wheel at once.
void ScrollView::Glide(float deltaTime) {
    constexpr float GLIDE_TIME = 0.06f;
    // The exponential makes the pace independent of the frame rate; at 60 frames per second a step
    // is about 24% of the rest. The last bit is taken whole, so that the way becomes exactly zero
    // and OnLateTick can go back to coasting.
    const Vec2 step = m_wheelWay.Length() < 1 ? m_wheelWay : m_wheelWay * (1 - std::exp(-deltaTime / GLIDE_TIME));
    m_wheelWay -= step;
    MoveContent(content->GetRect().GetAnchoredPosition() + step);
}

void ScrollView::Coast(float deltaTime) {
    const Vec2 overflow = GetOverflow();
    Vec2 position = content->GetRect().GetAnchoredPosition();
    const Vec2 before = position;
    for (const auto axis : AXES) {
        float& speed = m_velocity.*axis;
        // Past an end, the spring takes over the current speed. This also brings content back that
        // has become smaller.
        if (elastic && std::abs(overflow.*axis) > 0.01f) {
            const float end = position.*axis + overflow.*axis;
            position.*axis = SmoothDamp(position.*axis, end, speed, elasticity, deltaTime);
            if (std::abs(end - position.*axis) < 0.5f) {
                position.*axis = end;
                speed = 0;
            }
        } else if (inertia) {
            // `deceleration` is the share of the speed that is left after one second: at 0.1, 1000
            // units per second become 100, whatever the frame rate.
            speed *= std::pow(deceleration, deltaTime);
            if (std::abs(speed) < 1)
                speed = 0;
            position.*axis += speed * deltaTime;
        } else {
            speed = 0;
        }
    }
    // Without elasticity the content stops hard at its ends, even in the middle of a step.
    if (!elastic)
        position += GetOverflow(position - before);
    if (position != before)
        MoveContent(position);
}

void ScrollView::OnLateTick(float) {
    // Unscaled, so that scrolling doesn't depend on the speed of game time. A step of zero is left
    // out because the velocity is divided by it.
    const float deltaTime = Clock::Current().GetUnscaledDeltaTime();
    if (!content || deltaTime <= 0)
        return;
    const Vec2 position = content->GetRect().GetAnchoredPosition();
    if (m_wheelWay != Vec2())
        Glide(deltaTime);
    else if (!m_dragging)
        Coast(deltaTime);
    else if (inertia)
        m_velocity = Lerp(m_velocity, (position - m_lastContent) / deltaTime, std::min(1.f, deltaTime * 10));
    NoticeMove();
}

void ScrollView::NoticeMove() {
    // The next tick measures the drag velocity from here, so this must come after the velocity was
    // taken.
    m_lastContent = content->GetRect().GetAnchoredPosition();
    UpdateBars();
    const Vec2 normalized = GetNormalizedPosition();
    if ((normalized - m_lastNormalized).Length() < 1e-5f)
        return;
    // Stored before the event, so that a listener that causes another NoticeMove doesn't get the
    // same position again.
    m_lastNormalized = normalized;
    onChanged.Raise(normalized);
}

void ScrollView::UpdateBars() {
    if (!verticalBar && !horizontalBar)
        return;
    const Vec2 view = GetViewport().GetRect().GetSize();
    const Vec2 hidden = GetHiddenSize();
    const Vec2 normalized = GetNormalizedPosition();
    const auto update = [this](Scrollbar* bar, float size, float beyond, float value) {
        if (!bar)
            return;
        m_barMoves = true;
        // The visible share: a view of 400 with 600 hidden gives 0.4.
        bar->SetHandleSize(beyond > 0 ? size / (size + beyond) : 1);
        // Content pulled past its end has a value outside 0 to 1.
        bar->SetValue(std::clamp(value, 0.f, 1.f));
        m_barMoves = false;
    };
    update(verticalBar, view.y, hidden.y, normalized.y);
    update(horizontalBar, view.x, hidden.x, normalized.x);
}

void ScrollView::OnDisabled() {
    // The end of the drag may not reach a disabled view, which would then still count as dragged
    // when it is enabled again.
    m_dragging = false;
    StopMovement();
}

}  // namespace wendlow
