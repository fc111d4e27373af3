#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/state/BaseModel.h"
#include "rewards/IReward.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

// Something that waits in the inbox to be claimed. Times of the server.
class InboxItemModel : public BaseModel, public ICellData {
public:
    std::shared_ptr<IReward> reward;
    std::vector<std::string> tags;  // where it came from and how it is handled
    std::string customName;
    std::string customDescription;
    std::string template_;  // of the chest that shows its rewards
    int awardTimestamp = 0;
    int claimTimestamp = 0;  // 0: not yet claimed
    int unclaimedFreeRewardsCount = 0;
    int unclaimedPremiumRewardsCount = 0;

    std::string GetId() const override { return {}; }

    WENDLOW_DESCRIBE(InboxItemModel, (BaseModel),
                     (reward, tags, customName, customDescription, template_, awardTimestamp, claimTimestamp,
                      unclaimedFreeRewardsCount, unclaimedPremiumRewardsCount))
};

using InboxItemModels = std::vector<std::shared_ptr<InboxItemModel>>;

}  // namespace wendlow
