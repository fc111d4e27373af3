#pragma once

#include "rewards/BaseReward.h"

namespace wendlow {

// Begins a subscription; what its purchase grants.
class SubscriptionReward : public BaseReward {
public:
    std::string name;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override { return name; }

    WENDLOW_DESCRIBE(SubscriptionReward, (BaseReward), (name))
};

}  // namespace wendlow
