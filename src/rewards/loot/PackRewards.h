#pragma once

#include "rewards/BaseReward.h"

namespace wendlow {

// Stand-in: a loot crate that can be configured but gives nothing yet.
class PackRewards : public BaseIndeterminateReward {
public:
    void Apply(int, bool, const RectTransform*, int) override { m_rewards.emplace(); }

    WENDLOW_DESCRIBE(PackRewards, (BaseIndeterminateReward), ())
};

}  // namespace wendlow
