#include "leaderboards/views/LeaderboardPageScroller.h"

#include <cmath>

#include "engine/motion/Appearance.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"

namespace wendlow {

WENDLOW_REGISTER(LeaderboardPageScroller)

void LeaderboardPageScroller::SetPages(std::vector<Ref<BaseDialogPage>> newPages) {
    m_pages = std::move(newPages);
    m_currentPageIndex = 0;
    ShowCurrentPage();
    for (size_t i = 0; i < pageToggles.size(); ++i)
        SetActive(pageToggles[i], i < m_pages.size());
    RefreshToggles();
}

BaseDialogPage* LeaderboardPageScroller::GetCurrentPage() const {
    return m_pages.empty() ? nullptr : m_pages[static_cast<size_t>(m_currentPageIndex)].Get();
}

void LeaderboardPageScroller::RefreshToggles() {
    for (size_t i = 0; i < pageToggles.size(); ++i)
        pageToggles[i]->SetOn(static_cast<int>(i) == m_currentPageIndex, false);
}

void LeaderboardPageScroller::OnTick(float) {
    if (!swipeView)
        return;
    const float way = swipeView->IsDragging() ? swipeView->GetContent()->GetRect().GetAnchoredPosition().x : 0;
    const float swipe = std::exchange(m_swipe, way);
    if (!swipeView->IsDragging() && std::abs(swipe) > SWIPE_WAY)
        ChangePage(m_currentPageIndex + (swipe < 0 ? 1 : -1));
}

void LeaderboardPageScroller::ChangePage(int page) {
    if (m_isChanging || page < 0 || page > GetLastPageIndex() || page == m_currentPageIndex)
        return;
    const Ref<BaseDialogPage> from = GetCurrentPage();
    const float direction = page > m_currentPageIndex ? -1.0f : 1.0f;
    m_currentPageIndex = page;
    RefreshToggles();
    m_isChanging = true;
    canvasGroup->SetInteractable(false);  // what opens a dialog would cut the change off
    onSelectionChangeStartEvent.Raise();
    StartRoutine(Scroll(from, direction));
}

// Rows come into being some frames after their page; until then it can't be seen.
Routine LeaderboardPageScroller::Scroll(Ref<BaseDialogPage> from, float direction) {
    constexpr int PATIENCE = 10;  // frames
    const float way = direction * GetRect().GetSize().x;
    co_await WaitSeconds(Slide(*from, 0, way));
    RestParts();
    ShowCurrentPage();
    const Ref<BaseDialogPage> to = GetCurrentPage();
    const Appearance page(to->GetObject());
    page.SetAlpha(0);
    to->PrepareForTurn();
    for (int frame = 0; frame == 0 || (frame < PATIENCE && to->GetMovingParts().empty()); ++frame)
        co_await NextFrame();
    const float seconds = Slide(*to, -way, 0);
    page.SetAlpha(1);
    co_await WaitSeconds(seconds);
    FinishChange();
}

// From one distance to the other; those who aren't in the middle can't be seen. Returns the time that it takes.
float LeaderboardPageScroller::Slide(const BaseDialogPage& page, float from, float to) {
    float delay = 0;
    for (SceneObject* object : page.GetMovingParts()) {
        const Part& part = m_movingParts.emplace_back(object, object->GetRect().GetLocalPosition().x);
        delay = static_cast<float>(std::min<size_t>(m_movingParts.size() - 1, MAX_ELEMENTS_TO_TWEEN_INDIVIDUALLY)) *
                ELEMENT_SCROLL_DELAY;
        part.Place(from, from == 0 ? 1 : 0);
        Tween::Fade(*object, to == 0 ? 1.0f : 0.0f, ELEMENT_SCROLL_TIME).SetDelay(delay);
        Tween::MoveX(*object, part.x + to, ELEMENT_SCROLL_TIME, MoveSpace::Local).SetDelay(delay);
    }
    return delay + ELEMENT_SCROLL_TIME;
}

void LeaderboardPageScroller::Part::Place(float distance, float alpha) const {
    if (!object)
        return;
    RectTransform& rect = object->GetRect();
    rect.SetLocalPosition({x + distance, rect.GetLocalPosition().y});
    Appearance(*object).SetAlpha(alpha);
}

void LeaderboardPageScroller::RestParts() {
    for (const Part& part : std::exchange(m_movingParts, {})) {
        if (part.object)
            Tween::CancelAll(*part.object);
        part.Place(0, 1);
    }
}

void LeaderboardPageScroller::ShowCurrentPage() {
    for (const Ref<BaseDialogPage>& page : m_pages)
        SetActive(page, page == GetCurrentPage());
}

void LeaderboardPageScroller::FinishChange() {
    RestParts();
    m_isChanging = false;
    canvasGroup->SetInteractable(true);
    onSelectionChangeEndEvent.Raise(m_currentPageIndex);
}

// A dialog above this one has cut a change off.
void LeaderboardPageScroller::OnEnabled() {
    if (!m_isChanging)
        return;
    ShowCurrentPage();
    GetCurrentPage()->PrepareForTurn();
    Appearance(GetCurrentPage()->GetObject()).SetAlpha(1);
    FinishChange();
}

}  // namespace wendlow
