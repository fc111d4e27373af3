#pragma once

#include "core/utilities/IntervalTimer.h"
#include "events/MicroeventManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class ProgressBarBehaviour;
class ProgressionLeaderboardEntryCell;

// An action that scores.
class MicroeventScoringCell : public BaseBehaviour {
public:
    void Populate(const MicroeventScoringInfo& info);

private:
    WENDLOW_DESCRIBE(MicroeventScoringCell, (BaseBehaviour), (descText, descImage, pointsText, pointsIconImage))

    OptionalRef<Label> descText;
    OptionalRef<Image> descImage;
    OptionalRef<Label> pointsText;
    OptionalRef<Image> pointsIconImage;
};

// What the running micro-event is about, for how long it runs, and what scores.
class MicroeventInfoDialog : public BaseDialog {
public:
    static constexpr float REFRESH_INTERVAL = 1;

    void Populate();
    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnPressGoToRanking();

private:
    WENDLOW_DESCRIBE(MicroeventInfoDialog, (BaseDialog),
                     (bannerImage, microeventsInfoText, timerText, timerProgressBar, playerLeaderboardEntryCell,
                      scoringCell, scoringContainer))

    void RefreshTimerText();
    void RefreshPlayer();

    OptionalRef<Image> bannerImage;
    OptionalRef<Label> microeventsInfoText;
    OptionalRef<Label> timerText;
    OptionalRef<ProgressBarBehaviour> timerProgressBar;
    Ref<ProgressionLeaderboardEntryCell> playerLeaderboardEntryCell;
    Ref<SceneObject> scoringCell;
    Ref<SceneObject> scoringContainer;
    IntervalTimer m_intervalTimer{REFRESH_INTERVAL};
};

}  // namespace wendlow
