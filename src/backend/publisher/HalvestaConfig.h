#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// What the game offers to those who sign in with the publisher, and the publisher's addresses.
class HalvestaConfig : public Object {
public:
    std::string loginBonusItemName;
    int loginBonusRedDotPostCreatedAtPeriod = 0;  // seconds of account age; 0 for no dot
    std::string privacyUrl;
    std::string termsOfUseUrl;

    WENDLOW_DESCRIBE(HalvestaConfig, (),
                     (loginBonusItemName, loginBonusRedDotPostCreatedAtPeriod, privacyUrl, termsOfUseUrl))
};

}  // namespace wendlow
