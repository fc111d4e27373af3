#pragma once

#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class ProgressBarBehaviour;
class UserEventScheduleConfig;
class UserModel;

// The milestones of one run of a live event, and how far the player is with them.
class UserEventMilestones {
public:
    explicit UserEventMilestones(const UserEventScheduleConfig& schedule);

    const TrophyConfigList& GetConfigs() const { return m_configs; }
    int GetAchievedTier(const ITrophyConfig& milestone) const;
    bool HasPass() const;
    bool HasBeenThere() const { return m_user != nullptr; }

private:
    TrophyConfigList m_configs;
    const UserModel* m_user = nullptr;
};

// What a milestone pays, and beside it what the event pass adds.
class UserEventMilestoneGifts : public BaseBehaviour {
public:
    void Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone, int tier);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneGifts, (BaseBehaviour),
                     (rewardIcon, rewardText, eventPassReward, eventPassRewardIcon, eventPassRewardText, eventPassLock,
                      eventPassCheckmark, checkmark))

    Ref<Image> rewardIcon;
    Ref<Label> rewardText;
    Ref<SceneObject> eventPassReward;
    Ref<Image> eventPassRewardIcon;
    Ref<Label> eventPassRewardText;
    Ref<SceneObject> eventPassLock;  // for those who don't have the pass
    Ref<SceneObject> eventPassCheckmark;
    Ref<SceneObject> checkmark;
};

// What all milestones pay, the first one first.
class UserEventMilestoneRow : public BaseBehaviour {
public:
    void Populate(const UserEventMilestones& milestones);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneRow, (BaseBehaviour), (milestoneGifts))

    Ref<SceneObject> milestoneGifts;
};

// One milestone, what it asks for and what it pays.
class UserEventMilestoneCell : public BaseBehaviour {
public:
    void Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone, int tier);
    // The one that comes next, or the last one; false when there are none left.
    bool PopulateNext(const UserEventMilestones& milestones);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneCell, (BaseBehaviour), (descriptionText, progressBar, gifts, nextFrame))

    Ref<Label> descriptionText;
    Ref<ProgressBarBehaviour> progressBar;
    Ref<UserEventMilestoneGifts> gifts;
    Ref<SceneObject> nextFrame;
};

}  // namespace wendlow
