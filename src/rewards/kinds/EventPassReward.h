#pragma once

#include "rewards/BaseReward.h"

namespace wendlow {

// The pass of the live event that runs; what its purchase grants.
class EventPassReward : public BaseReward {
public:
    std::string name;

    void Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
               int modifierIndex) override;
    const Sprite* GetIcon(GameMode gameMode = GameMode::None) const override;
    std::string LocalizeName() const override;

    WENDLOW_DESCRIBE(EventPassReward, (BaseReward), (name))
};

}  // namespace wendlow
