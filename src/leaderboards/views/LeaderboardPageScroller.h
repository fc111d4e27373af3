#pragma once

#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class CanvasGroup;
class ScrollView;
class Toggle;

// Leads from one page of the leaderboard to the next: the rows of the one slide out one after the other, and those of
// the other in.
class LeaderboardPageScroller : public BaseBehaviour {
public:
    static constexpr float ELEMENT_SCROLL_TIME = 0.2f;
    static constexpr float ELEMENT_SCROLL_DELAY = 0.05f;
    static constexpr int MAX_ELEMENTS_TO_TWEEN_INDIVIDUALLY = 8;
    static constexpr float SWIPE_WAY = 60;

    Event<> onSelectionChangeStartEvent;
    Event<int> onSelectionChangeEndEvent;  // with the page

    // From left to right; the first one is shown.
    void SetPages(std::vector<Ref<BaseDialogPage>> newPages);
    int GetCurrentPageIndex() const { return m_currentPageIndex; }
    int GetLastPageIndex() const { return static_cast<int>(m_pages.size()) - 1; }
    BaseDialogPage* GetCurrentPage() const;
    void ChangePage(int page);
    void OnNextButtonClicked() { ChangePage(m_currentPageIndex + 1); }
    void OnPreviousButtonClicked() { ChangePage(m_currentPageIndex - 1); }

    void OnEnabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(LeaderboardPageScroller, (BaseBehaviour), (canvasGroup, pageToggles, swipeView))

    struct Part {
        Ref<SceneObject> object;
        float x;  // where it belongs

        void Place(float distance, float alpha) const;
    };

    Routine Scroll(Ref<BaseDialogPage> from, float direction);
    float Slide(const BaseDialogPage& page, float from, float to);
    void RestParts();
    void ShowCurrentPage();
    void FinishChange();
    void RefreshToggles();

    Ref<CanvasGroup> canvasGroup;
    std::vector<Ref<Toggle>> pageToggles;
    OptionalRef<ScrollView> swipeView;  // holds the pages; pulled aside it turns them
    std::vector<Ref<BaseDialogPage>> m_pages;
    int m_currentPageIndex = 0;
    float m_swipe = 0;
    bool m_isChanging = false;
    std::vector<Part> m_movingParts;  // until the change is over
};

}  // namespace wendlow
