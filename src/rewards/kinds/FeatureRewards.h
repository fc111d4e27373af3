#pragma once

#include "economy/abilities/MicroboostConfig.h"
#include "messaging/inbox/InboxManager.h"
#include "rewards/BaseReward.h"

namespace wendlow {

// Rewards that switch something on in another feature, or leave it in the inbox.

// Waits in the inbox until the player takes it.
class InboxReward : public BaseReward, public ILimitedReward {
public:
    std::shared_ptr<IReward> reward;
    std::string customNameKey;
    std::string customDescriptionKey;
    InboxType inboxType = InboxType::Default;
    std::vector<std::string> tags;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    // One item for each application.
    virtual void Apply(int applicationCount, const RectTransform* dooberOriginTransform, bool addToTop);
    void SetIsInAppPurchase(bool value) override;

    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    RewardRarity GetRarity() const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    std::string LocalizeType() const override;
    std::string LocalizeInfo() const override;
    std::string LocalizeRarity() const override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;
    std::string LocalizeCustomName() const;
    std::string LocalizeCustomDescription() const;
    // Of the letter that brings the first reward. Empty without one, or when it is only called after its sender.
    static std::string LocalizeLetterName(const Rewards& rewards, std::string_view sender);

    int GetLimit() const override;
    int GetCurrentCount() const override;
    bool IsWithinLimit(int applicationCount) const override;

    WENDLOW_DESCRIBE(InboxReward, (BaseReward, ILimitedReward),
                     (reward, customNameKey, customDescriptionKey, inboxType, tags))
};

// Of a live event; knows which one it was.
class UserEventInboxReward : public InboxReward {
public:
    UserEventInboxReward();

    WENDLOW_DESCRIBE(UserEventInboxReward, (InboxReward), ())
};

// A boost of the porter, the seller or both.
class MicroboostReward : public BaseReward {
public:
    MicroboostReward() = default;
    MicroboostReward(MicroboostType type, MicroboostDuration duration)
        : microboostType(type), microboostDuration(duration) {}

    MicroboostType microboostType = MicroboostType::Collector;
    MicroboostDuration microboostDuration = MicroboostDuration::Small;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;

    WENDLOW_DESCRIBE(MicroboostReward, (BaseReward), (microboostType, microboostDuration))
};

// The second reward of every day, for a number of courses.
class DailyRewardBoostReward : public BaseReward {
public:
    std::string name;
    int duration = 0;  // in courses

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override { return name; }

    WENDLOW_DESCRIBE(DailyRewardBoostReward, (BaseReward), (name, duration))
};

}  // namespace wendlow
