#pragma once

#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class TrophyTierCellData;
class UserEventScheduleConfig;
class UserModel;

// The milestones of one run of a live event, and how far the player is with them.
class UserEventMilestones {
public:
    explicit UserEventMilestones(const UserEventScheduleConfig& schedule);

    const TrophyConfigList& GetConfigs() const { return m_configs; }
    std::shared_ptr<TrophyTierCellData> GetTier(const std::shared_ptr<ITrophyConfig>& milestone, int tier) const;
    std::vector<std::shared_ptr<TrophyTierCellData>> GetTiers() const;
    // The one that comes next, or the last one when all are reached. Null where there are none.
    std::shared_ptr<TrophyTierCellData> GetNextTier() const;
    bool HasPass() const { return m_hasPass; }

private:
    int GetAchievedTier(const ITrophyConfig& milestone) const;

    TrophyConfigList m_configs;
    const UserModel* m_user = nullptr;
    bool m_hasPass = false;
    bool m_isCounted = false;  // objectives count in the event that runs, or else in the last one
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
    void Populate(const TrophyTierCellData& milestone, bool showsEventPass = true);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneGifts, (BaseBehaviour), (gift, eventPassGift))

    void Add(const SceneObject& cell, const Rewards& rewards, bool isReached, bool isLocked);

    Ref<SceneObject> gift;
    Ref<SceneObject> eventPassGift;
};

// What all milestones pay, the last one first.
class UserEventMilestoneRow : public BaseBehaviour {
public:
    void Populate(const UserEventMilestones& milestones);

private:
    WENDLOW_DESCRIBE(UserEventMilestoneRow, (BaseBehaviour), (milestoneGifts, showsEventPass))

    Ref<SceneObject> milestoneGifts;
    bool showsEventPass = true;
};

}  // namespace wendlow
