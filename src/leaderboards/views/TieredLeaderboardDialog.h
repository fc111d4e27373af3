#pragma once

#include "core/utilities/IntervalTimer.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class LeaderboardModel;
class LeaderboardPage;
class LeaderboardPageScroller;
class TieredRewardsPage;
class UserEventScheduleConfig;

// The board of a live event with leagues: where the player stands, what the leagues win, and who is in the highest one.
class TieredLeaderboardDialog : public BaseDialog {
public:
    // The event that is played, or the last one.
    void Populate(const UserEventScheduleConfig* schedule);
    void OnRefreshButtonClick();
    void OnPreviousButtonClick();
    void OnNextButtonClick();
    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TieredLeaderboardDialog, (BaseDialog),
                     (prevButton, nextButton, refreshButton, tierIcon, eventIcon, tierNameText, positionText,
                      leaderboardPageScroller, eventLeaderboardPage, tieredRewardsPage, topTierLeaderboardPage))

    void PopulateBoard(LeaderboardPage& page, bool isTopTier);
    void OnPageChangeStart();
    void OnPageChangeEnd();
    void SetTieredLeaderboardDialogTitleText();
    void RefreshDialogTierDependentArt();
    void RefreshPosition();
    void RefreshButton();
    const LeaderboardModel* GetModel() const;
    LeaderboardPage* GetCurrentBoard() const;  // null on the page of the leagues

    Ref<Button> prevButton;
    Ref<Button> nextButton;
    Ref<Button> refreshButton;
    Ref<Image> tierIcon;
    OptionalRef<Image> eventIcon;  // on the page of the highest league
    Ref<Label> tierNameText;
    Ref<Label> positionText;
    Ref<LeaderboardPageScroller> leaderboardPageScroller;
    Ref<LeaderboardPage> eventLeaderboardPage;
    Ref<TieredRewardsPage> tieredRewardsPage;
    Ref<LeaderboardPage> topTierLeaderboardPage;

    const UserEventScheduleConfig* m_schedule = nullptr;
    std::string m_leaderboardName;
    int m_cachedTierIndex = -1;
    bool m_hasOwnBoard = false;  // beside that of the highest league
    IntervalTimer m_intervalTimer{1};
};

// Its older look.
class TieredLeaderboardDialogOld : public TieredLeaderboardDialog {
    WENDLOW_DESCRIBE(TieredLeaderboardDialogOld, (TieredLeaderboardDialog), ())
};

}  // namespace wendlow
