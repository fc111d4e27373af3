#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "engine/base/Object.h"
#include "rewards/IReward.h"

namespace wendlow {

// What most kinds of rewards have in common. Kinds override what differs.
class BaseReward : public Object, public IReward {
public:
    std::string localizationKey;  // of the reward's texts, in place of the class name
    std::string messageKey;       // shown after the grant
    bool isInAppPurchase = false;
    std::string icon;
    std::string template_;

    std::string GetId() const override { return {}; }
    int CompareTo(const IReward*) const override { return 0; }
    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    bool IsIndeterminatedReward() const override { return false; }
    void SetIsInAppPurchase(bool value) override { isInAppPurchase = value; }

    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    SceneObject* GetTemplate() const override;
    RewardRarity GetRarity() const override { return RewardRarity::None; }
    bool IsNew() const override { return false; }
    int GetAmount() const override { return 0; }

    std::string LocalizeAmount(int) const override { return {}; }
    std::string LocalizeName() const override { return {}; }
    std::string LocalizeType() const override { return {}; }
    std::string LocalizeInfo() const override { return {}; }
    std::string LocalizeRarity() const override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int) const override { return {}; }
    std::string Localize(int applicationCount) const final;
    std::string Summarize() const override;

    virtual void DisplayMessage() const;

    WENDLOW_DESCRIBE(BaseReward, (IReward), (localizationKey, messageKey, isInAppPurchase, icon, template_))

protected:
    // Says which field keeps the reward from being applied.
    void WarnFieldNotSet(std::string_view field) const;
};

// A reward whose outcome is decided when it is applied.
class BaseIndeterminateReward : public BaseReward {
public:
    // What the last application granted; empty without a value before the first one.
    const std::optional<Rewards>& GetAppliedRewards() const { return m_rewards; }

    bool IsIndeterminatedReward() const final { return true; }
    std::string Summarize() const override;
    void DisplayMessage() const override;

    WENDLOW_DESCRIBE(BaseIndeterminateReward, (BaseReward), ())

protected:
    std::optional<Rewards> m_rewards;
};

// Runs code in place of a grant. Only made by code.
class ActionReward : public BaseReward {
public:
    void SetRewardAction(std::function<void()> action) { m_rewardAction = std::move(action); }
    void Apply(int, bool, const RectTransform*, int) override;

    WENDLOW_DESCRIBE(ActionReward, (BaseReward), ())

private:
    std::function<void()> m_rewardAction;
};

}  // namespace wendlow
