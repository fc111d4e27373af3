/*
 * Shows the children of the content as pages side by side and brings one of them to rest in the
 * view. m_page is the page to go to, and m_changing holds from the start of a drag or an animated
 * change until the content has arrived. SetPage and OnEndDrag choose the page; OnLateTick then
 * moves the content there and raises onPageChangeEnd.
 */
#include <algorithm>
#include <cmath>

#include "engine/input/Input.h"
#include "engine/motion/Ease.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace wendlow {

WENDLOW_REGISTER(PagingView)

PagingView::PagingView() {
    horizontal = true;
    vertical = false;
}

void PagingView::OnCreated() {
    ScrollView::OnCreated();
    m_page = startPage;
    // The list is emptied first because AddBullet fills it again. Empty entries drop out, and the
    // bullets after them move up a page.
    for (const Ref<Toggle>& bullet : std::exchange(bullets, {}))
        if (bullet)
            AddBullet(*bullet);
}

int PagingView::GetPageCount() const {
    return content ? static_cast<int>(content->GetChildCount()) : 0;
}

void PagingView::AddPage(SceneObject& page) {
    page.SetParent(content, false);
    PlacePages();
}

void PagingView::OnEnabled() {
    // With keepPage the exchange doesn't run, and the page stays as it was.
    if (!keepPage && std::exchange(m_page, startPage) != startPage)
        m_changing = true;  // the next tick tells of it
    PlacePages();
    // PlacePages leaves the content alone during a change, so the jump is made here. It must come
    // second, as the position depends on the page size that PlacePages stores.
    if (content)
        MoveContent({GetPagePosition(m_page), 0});
    ShowBullets();
}

void PagingView::AddBullet(Toggle& bullet) {
    // The size before the bullet is appended is the index that it will get, and so its page.
    bullet.onChanged.Add([this, page = static_cast<int>(bullets.size())](bool on) {
        if (on)
            SetPage(page);
    });
    bullets.emplace_back(&bullet);
    ShowBullets();
}

// Where the content stands when this page shows: for pages 400 wide, page 2 is at -816.
float PagingView::GetPagePosition(int page) const {
    constexpr float GAP = 8;  // so that no page shows at the edge of the next
    return -static_cast<float>(page) * (m_pageSize.x + GAP);
}

void PagingView::PlacePages() {
    if (!content)
        return;
    m_pageSize = GetViewport().GetRect().GetSize();
    m_pageCount = GetPageCount();
    RectTransform& all = content->GetRect();
    all.SetAnchors({0, 0}, {0, 1});
    all.SetPivot({0, 0.5f});
    // From the left of the first page to the right of the last: three pages of 400 need 400 + 816
    // = 1216.
    all.SetSizeDelta({m_pageSize.x - GetPagePosition(std::max(0, m_pageCount - 1)), 0});
    for (int i = 0; i < m_pageCount; ++i) {
        RectTransform& page = content->GetChild(static_cast<size_t>(i)).GetRect();
        page.SetAnchors({0, 0}, {0, 1});
        page.SetSizeDelta({m_pageSize.x, 0});
        // The pivot's share of the width is added so that the left edges line up whatever pivot a
        // page has. Page 1, 400 wide with its pivot in the middle, goes to 200 + 408 = 608.
        page.SetAnchoredPosition({page.GetPivot().x * m_pageSize.x - GetPagePosition(i), 0});
    }
    // During a drag or an animation the content keeps its place, and the tick leads it to the new
    // goal.
    if (!m_changing)
        MoveContent({GetPagePosition(m_page), 0});
    ShowBullets();
}

void PagingView::ShowBullets() {
    for (size_t i = 0; i < bullets.size(); ++i)
        if (bullets[i]) {
            bullets[i]->GetObject().SetActive(static_cast<int>(i) < GetPageCount());
            bullets[i]->SetOn(static_cast<int>(i) == m_page, false);
        }
}

void PagingView::StartChange() {
    // A drag that catches a page still on its way belongs to the same change, so the start isn't
    // raised twice.
    if (std::exchange(m_changing, true))
        return;
    if (SceneObject* selected = Input::Current().GetSelected(); selected && selected->IsDescendantOf(GetObject()))
        Input::Current().Select(nullptr);
    onPageChangeStart.Raise();
}

void PagingView::SetPage(int page, bool animate) {
    page = std::clamp(page, 0, std::max(0, GetPageCount() - 1));
    // During a change even the same page goes on, so that a call without animation can end the
    // change at once.
    if (page == m_page && !m_changing)
        return;
    StartChange();
    m_page = page;
    ShowBullets();
    if (animate && IsActive())
        return;
    // Cleared before PlacePages, which otherwise wouldn't move the content.
    m_changing = false;
    PlacePages();
    onPageChangeEnd.Raise(m_page);
}

void PagingView::OnBeginDrag(PointerEvent& event) {
    ScrollView::OnBeginDrag(event);
    // Not so if the drag went to an outer view or there is no content.
    if (IsDragging())
        StartChange();
}

void PagingView::OnEndDrag(PointerEvent& event) {
    constexpr float FLICK = 300;  // units per second
    constexpr float TURN = 0.3f;  // of a page
    // Asked before the base class ends the drag.
    if (!IsDragging())
        return ScrollView::OnEndDrag(event);
    ScrollView::OnEndDrag(event);
    // In pages, above 0 towards the next one. On page 1 with a width of 400, content at -548 gives
    // (-408 + 548) / 400 = 0.35: rounding stays on the page, but TURN is passed, so page 2
    // follows. A finger that was already moving back prevents that.
    const float way =
        (GetPagePosition(m_page) - content->GetRect().GetAnchoredPosition().x) / std::max(1.f, m_pageSize.x);
    const float speed = -GetVelocity().x;
    int page = m_page + static_cast<int>(std::round(way));
    if (page == m_page && (std::abs(way) > TURN || std::abs(speed) > FLICK) && way * speed >= 0)
        page += way > 0 ? 1 : -1;
    m_page = std::clamp(page, 0, std::max(0, GetPageCount() - 1));
    ShowBullets();
}

void PagingView::OnLateTick(float deltaTime) {
    if (!content)
        return;
    if (m_pageCount != GetPageCount() || m_pageSize != GetViewport().GetRect().GetSize())
        PlacePages();
    // The base class only measures the drag here; after it, the movement below takes over from
    // coasting and starts with the speed of the finger.
    if (IsDragging() || !m_changing)
        return IsDragging() ? ScrollView::OnLateTick(deltaTime) : NoticeMove();
    constexpr float TIME = 0.1f;
    const float goal = GetPagePosition(m_page);
    Vec2 velocity = GetVelocity();
    float x = content->GetRect().GetAnchoredPosition().x;
    x = SmoothDamp(x, goal, velocity.x, TIME, Clock::Current().GetUnscaledDeltaTime());
    SetVelocity(velocity);
    const bool arrived = std::abs(goal - x) < 1;
    MoveContent({arrived ? goal : x, content->GetRect().GetAnchoredPosition().y});
    NoticeMove();
    if (!arrived)
        return;
    SetVelocity({});
    // Cleared before the event, so that a listener can start the next change from it.
    m_changing = false;
    onPageChangeEnd.Raise(m_page);
}

}  // namespace wendlow
