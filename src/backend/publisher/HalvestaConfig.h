#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"
#include "rewards/kinds/FeatureRewards.h"

namespace wendlow {

// What the game offers to those who sign in with the publisher, and the publisher's addresses.
class HalvestaConfig : public Object {
public:
    std::vector<std::shared_ptr<InboxReward>> loginBonusInboxRewards;  // for a guest who signs in
    std::string loginBonusItemName;
    int loginBonusRedDotPostCreatedAtPeriod = 0;  // seconds of account age; 0 for no dot
    std::string privacyUrl;
    std::string termsOfUseUrl;

    WENDLOW_DESCRIBE(HalvestaConfig, (),
                     (loginBonusInboxRewards, loginBonusItemName, loginBonusRedDotPostCreatedAtPeriod, privacyUrl,
                      termsOfUseUrl))
};

}  // namespace wendlow
