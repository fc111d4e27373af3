#pragma once

#include <vector>

#include "core/state/BaseModel.h"

namespace wendlow {

// The saved state of one subscription. Times of the server.
class SubscriptionModel : public BaseModel {
public:
    bool isActive = false;
    bool isAutoRenewing = false;
    int64_t startTime = 0;
    std::vector<int64_t> collectionTimes;  // of each period's rewards; 0 while they wait
    DateTime expireDate;                   // 0: none
    DateTime cancelDate;                   // 0: not cancelled

    WENDLOW_DESCRIBE(SubscriptionModel, (BaseModel),
                     (isActive, isAutoRenewing, startTime, collectionTimes, expireDate, cancelDate))
};

}  // namespace wendlow
