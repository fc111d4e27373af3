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
    bool HasPass() const { return m_hasPass; }

private:
    TrophyConfigList m_configs;
    const UserModel* m_user = nullptr;
    bool m_hasPass = false;
};

// One thing that a milestone pays. A tap shows what it is.
class UserEventMilestoneGift : public BaseBehaviour {
public:
    void Populate(std::shared_ptr<IReward> reward, bool isReached, bool isLocked);
    void OnClick();

private:
    WENDLOW_DESCRIBE(UserEventMilestoneGift, (BaseBehaviour), (rewardIcon, rewardText, checkmark, lock))

    Ref<Image> rewardIcon;
    Ref<Label> rewardText;
    Ref<SceneObject> checkmark;
    OptionalRef<SceneObject> lock;
    std::shared_ptr<IReward> m_reward;
};

// What a milestone pays, and beside it what the event pass adds.
class UserEventMilestoneGifts : public BaseBehaviour {
public:
    void Populate(const UserEventMilestones& milestones, const ITrophyConfig& milestone, int tier);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneGifts, (BaseBehaviour), (gift, eventPassGift))

    void Add(const SceneObject& cell, const Rewards& rewards, bool isReached, bool isLocked);

    Ref<SceneObject> gift;
    Ref<SceneObject> eventPassGift;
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
    // The one that comes next. When none is left it says so, and the answer is false.
    bool PopulateNext(const UserEventMilestones& milestones);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneCell, (BaseBehaviour),
                     (cellNumberText, cellNumberBackground, nameText, descriptionText, progressBar, gifts, nextFrame,
                      overlayBackground, reachedColor, nextColor, laterColor, reachedTextColor))

    Ref<Label> cellNumberText;
    Ref<Image> cellNumberBackground;
    Ref<Label> nameText;
    Ref<Label> descriptionText;
    Ref<ProgressBarBehaviour> progressBar;
    Ref<UserEventMilestoneGifts> gifts;
    Ref<SceneObject> nextFrame;
    Ref<SceneObject> overlayBackground;  // over what comes later
    Color reachedColor;                  // of the number's background
    Color nextColor;
    Color laterColor;
    Color reachedTextColor;
};

}  // namespace wendlow
