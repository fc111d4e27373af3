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

namespace {

struct Part {
    Ref<SceneObject> object;
    float x;  // where it belongs
};

std::vector<Part> GetParts(const BaseDialogPage& page) {
    std::vector<Part> parts;
    for (SceneObject* object : page.GetMovingParts())
        parts.push_back({object, object->GetRect().GetLocalPosition().x});
    return parts;
}

void Place(const Part& part, float x, float alpha) {
    if (!part.object)
        return;
    RectTransform& rect = part.object->GetRect();
    rect.SetLocalPosition({part.x + x, rect.GetLocalPosition().y});
    Appearance(*part.object).SetAlpha(alpha);
}

// From one distance to the other; those who aren't in the middle can't be seen. Returns the time that it takes.
float Slide(const std::vector<Part>& parts, float from, float to) {
    float delay = 0;
    for (size_t i = 0; i < parts.size(); ++i) {
        delay = static_cast<float>(std::min<size_t>(i, LeaderboardPageScroller::MAX_ELEMENTS_TO_TWEEN_INDIVIDUALLY)) *
                LeaderboardPageScroller::ELEMENT_SCROLL_DELAY;
        Place(parts[i], from, from == 0 ? 1 : 0);
        constexpr float SECONDS = LeaderboardPageScroller::ELEMENT_SCROLL_TIME;
        Tween::Fade(*parts[i].object, to == 0 ? 1.0f : 0.0f, SECONDS).SetDelay(delay);
        Tween::MoveX(*parts[i].object, parts[i].x + to, SECONDS, MoveSpace::Local).SetDelay(delay);
    }
    return delay + LeaderboardPageScroller::ELEMENT_SCROLL_TIME;
}

}  // namespace

void LeaderboardPageScroller::SetPages(std::vector<Ref<BaseDialogPage>> newPages) {
    m_pages = std::move(newPages);
    m_currentPageIndex = 0;
    for (const Ref<BaseDialogPage>& page : m_pages)
        SetActive(page, page == m_pages.front());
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
    if (m_change.IsRunning() || page < 0 || page > GetLastPageIndex() || page == m_currentPageIndex)
        return;
    const Ref<BaseDialogPage> from = GetCurrentPage();
    const float direction = page > m_currentPageIndex ? -1.0f : 1.0f;
    m_currentPageIndex = page;
    RefreshToggles();
    canvasGroup->SetInteractable(false);  // what opens a dialog would cut the change off
    onSelectionChangeStartEvent.Raise();
    m_change = StartRoutine(Scroll(from, GetCurrentPage(), direction));
}

// Rows come into being some frames after their page; until then it can't be seen.
Routine LeaderboardPageScroller::Scroll(Ref<BaseDialogPage> from, Ref<BaseDialogPage> to, float direction) {
    constexpr int PATIENCE = 10;  // frames
    const float way = direction * GetRect().GetSize().x;
    const std::vector<Part> leaving = GetParts(*from);
    co_await WaitSeconds(Slide(leaving, 0, way));
    SetActive(from, false);
    for (const Part& part : leaving)
        Place(part, 0, 1);
    SetActive(to, true);
    const Appearance page(to->GetObject());
    page.SetAlpha(0);
    to->PrepareForTurn();
    for (int frame = 0; frame == 0 || (frame < PATIENCE && to->GetMovingParts().empty()); ++frame)
        co_await NextFrame();
    const float seconds = Slide(GetParts(*to), -way, 0);
    page.SetAlpha(1);
    co_await WaitSeconds(seconds);
    canvasGroup->SetInteractable(true);
    onSelectionChangeEndEvent.Raise(m_currentPageIndex);
}

}  // namespace wendlow
