#pragma once

#include <string>

#include "core/utilities/IntervalTimer.h"
#include "leaderboards/LeaderboardModel.h"
#include "leaderboards/ProgressionLeaderboardConfig.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class LeaderboardPage;
class PagingView;
class ProgressionLeaderboardTierCell;
class ProgressionLeaderboardTierCellLayout;

// A leaderboard. It says who is ahead of the player and what the next places win. The second page lists all prizes.
class BaseLeaderboardDialog : public BaseDialog {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    struct Options {
        std::string leaderboardName;
        int globalMaxResults = 0;
        ProgressionLeaderboardTierConfigs tiers;  // none: places win nothing
        const Sprite* scoreIcon = nullptr;
        std::string title;  // letters with prizes come under it
        std::string description;
        int64_t endTime = 0;  // of the server; 0: it goes on
        bool startsAtTop = false;
        bool isJustRead = false;
    };

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnRefreshClick();
    void OnPage1Click();
    void OnPage2Click();

protected:
    WENDLOW_DESCRIBE(BaseLeaderboardDialog, (BaseDialog),
                     (pageScroller, page1Button, page2Button, refreshButton, leaderboardPage, positionIcon,
                      positionText, chaseText, descriptionText, timerPanel, timerText, prizesPanel, currentTierPanel,
                      currentTierCell, nextTierPanel, nextTierCell, tierCellLayout))

    void Populate(Options options);
    // Of a row, as the player counts it.
    virtual double GetScore(const LeaderboardEntryModel& entry) const { return entry.score; }

private:
    void Refresh();
    void RefreshPosition();
    void RefreshChase();
    void RefreshTiers();
    void RefreshEveryInterval();
    void ShowPage(int page);  // -1: none, while it turns
    void ShowTier(ProgressionLeaderboardTierCell* cell, SceneObject* panel, int tier) const;

    Ref<PagingView> pageScroller;
    Ref<Button> page1Button;
    Ref<Button> page2Button;
    Ref<Button> refreshButton;
    Ref<LeaderboardPage> leaderboardPage;
    Ref<Image> positionIcon;
    Ref<Label> positionText;
    Ref<Label> chaseText;
    Ref<Label> descriptionText;
    Ref<SceneObject> timerPanel;
    Ref<Label> timerText;
    Ref<SceneObject> prizesPanel;
    Ref<SceneObject> currentTierPanel;
    Ref<ProgressionLeaderboardTierCell> currentTierCell;
    Ref<SceneObject> nextTierPanel;
    Ref<ProgressionLeaderboardTierCell> nextTierCell;
    Ref<ProgressionLeaderboardTierCellLayout> tierCellLayout;

    Options m_options;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
