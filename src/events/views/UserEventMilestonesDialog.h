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
    // The one that comes next, or the last one; false when there are none left.
    bool PopulateNext();

private:
    WENDLOW_DESCRIBE(UserEventMilestoneCell, (BaseBehaviour),
                     (descriptionText, progressBar, rewardIcon, rewardText, eventPassReward, eventPassRewardIcon,
                      eventPassRewardText, eventPassLock, checkmark, nextFrame))

    Ref<Label> descriptionText;
    Ref<ProgressBarBehaviour> progressBar;
    Ref<Image> rewardIcon;
    Ref<Label> rewardText;
    Ref<SceneObject> eventPassReward;
    Ref<Image> eventPassRewardIcon;
    Ref<Label> eventPassRewardText;
    Ref<SceneObject> eventPassLock;  // for those who don't have the pass
    Ref<SceneObject> checkmark;
    Ref<SceneObject> nextFrame;
};

// Within a live event: how far the player is, what comes next, and the way home.
class UserEventMilestonesDialog : public BaseDialog {
public:
    void Populate();
    void OnMainGameButtonClick();
    void OnEventPassButtonClick();
    Button* GetMainGameButton() const { return mainGameButton; }
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(UserEventMilestonesDialog, (BaseDialog),
                     (descriptionText, milestoneCell, milestoneContainer, mainGameButton, eventPassButton))

    void RefreshCells();

    Ref<Label> descriptionText;
    Ref<SceneObject> milestoneCell;
    Ref<SceneObject> milestoneContainer;
    Ref<Button> mainGameButton;
    Ref<Button> eventPassButton;
};

}  // namespace wendlow
