#pragma once

#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"
#include "platform/backend/BackendClient.h"

namespace wendlow {

// How often and how patiently a failed backend call is tried again.
class PlayFabConfig : public Object {
public:
    int maxAttempts = 0;  // the first included
    // Seconds before the second attempt, the third, and so on; the last entry serves all later ones.
    std::vector<float> retryAttemptWaitPeriods;
    std::vector<PlayFabErrorCode> retryableErrorCodes;

    WENDLOW_DESCRIBE(PlayFabConfig, (), (maxAttempts, retryAttemptWaitPeriods, retryableErrorCodes))
};

}  // namespace wendlow
