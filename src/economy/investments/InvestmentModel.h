#pragma once

#include "core/state/BaseModel.h"

namespace wendlow {

// The saved state of one investment.
class InvestmentModel : public BaseModel {
public:
    int level = 0;  // 0: not bought
    double storage = 0;
    double progress = 0;  // seconds of the current production cycle
    bool automated = false;
    bool automationSuspended = false;  // while a quest takes its worker away

    WENDLOW_DESCRIBE(InvestmentModel, (BaseModel), (level, storage, progress, automated, automationSuspended))
};

}  // namespace wendlow
