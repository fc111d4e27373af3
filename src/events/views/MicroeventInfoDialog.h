#pragma once

#include "core/utilities/IntervalTimer.h"
#include "events/MicroeventManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class PagingView;
class ProgressBarBehaviour;
class ProgressionLeaderboardEntryCell;

// An action that scores.
class MicroeventScoringCell : public BaseBehaviour {
public:
    void Populate(const MicroeventScoringInfo& info);
    void OnEnabled() override;

private:
    WENDLOW_DESCRIBE(MicroeventScoringCell, (BaseBehaviour), (descText, descImage, pointsText, pointsIconImage))

    Routine ShowPicture();

    OptionalRef<Label> descText;
    OptionalRef<Image> descImage;
    OptionalRef<Label> pointsText;
    OptionalRef<Image> pointsIconImage;
};

// What the running micro-event is about and for how long it runs; the second page tells what scores.
class MicroeventInfoDialog : public BaseDialog {
public:
    static constexpr float REFRESH_INTERVAL = 1;

    void Populate();
    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnPressGoToRanking();
    void OnInfoClick();
    void OnScoreClick();

private:
    WENDLOW_DESCRIBE(MicroeventInfoDialog, (BaseDialog),
                     (pageScroller, infoButton, scoreButton, bannerImage, microeventsInfoText, timerText,
                      timerProgressBar, playerLeaderboardEntryCell, emptyLeaderboardEntryCell, rankingButton,
                      scoringCell, scoringContainer))

    void RefreshTimerText();
    void RefreshPlayer();
    void OnPageChangeStart();
    void OnPageChangeEnd(int page);

    Ref<PagingView> pageScroller;
    Ref<Button> infoButton;
    Ref<Button> scoreButton;
    OptionalRef<Image> bannerImage;
    OptionalRef<Label> microeventsInfoText;
    OptionalRef<Label> timerText;
    OptionalRef<ProgressBarBehaviour> timerProgressBar;
    Ref<ProgressionLeaderboardEntryCell> playerLeaderboardEntryCell;
    Ref<SceneObject> emptyLeaderboardEntryCell;  // for who isn't on the board
    Ref<Button> rankingButton;
    Ref<SceneObject> scoringCell;
    Ref<SceneObject> scoringContainer;
    IntervalTimer m_intervalTimer{REFRESH_INTERVAL};
};

}  // namespace wendlow
