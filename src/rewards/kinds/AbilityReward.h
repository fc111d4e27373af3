#pragma once

#include "rewards/BaseReward.h"

namespace wendlow {

// Switches an ability on for a while.
class AbilityReward : public BaseReward, public ILimitedReward {
public:
    std::string abilityName;
    int duration = 0;  // seconds for each application
    bool showTotalAbilityEffectAmount = false;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode mode = GameMode::None) const override;
    std::string LocalizeAmount(int applicationCount) const override;
    std::string LocalizeName() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string Summarize() const override;

    int GetLimit() const override;
    int GetCurrentCount() const override { return 0; }
    bool IsWithinLimit(int applicationCount) const override;

    WENDLOW_DESCRIBE(AbilityReward, (BaseReward, ILimitedReward), (abilityName, duration, showTotalAbilityEffectAmount))
};

}  // namespace wendlow
