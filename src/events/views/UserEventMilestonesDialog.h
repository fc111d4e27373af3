#pragma once

#include "engine/base/Event.h"
#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class ProgressBarBehaviour;

// One milestone of a live event, with what it pays.
class UserEventMilestoneCell : public BaseBehaviour {
public:
    void Populate(const ITrophyConfig& trophy, int tier, int achievedTier);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneCell, (BaseBehaviour),
                     (descriptionText, progressBar, rewardIcon, rewardText, checkmark, nextFrame))

    Ref<Label> descriptionText;
    Ref<ProgressBarBehaviour> progressBar;
    Ref<Image> rewardIcon;
    Ref<Label> rewardText;
    Ref<SceneObject> checkmark;
    Ref<SceneObject> nextFrame;
};

// Within a live event: how far the player is, what comes next, and the way home.
class UserEventMilestonesDialog : public BaseDialog {
public:
    void Populate();
    void OnMainGameButtonClick();
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(UserEventMilestonesDialog, (BaseDialog),
                     (descriptionText, milestoneCell, milestoneContainer, mainGameButton))

    void RefreshCells();

    Ref<Label> descriptionText;
    Ref<SceneObject> milestoneCell;
    Ref<SceneObject> milestoneContainer;
    Ref<Button> mainGameButton;
};

}  // namespace wendlow
