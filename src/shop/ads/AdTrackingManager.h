#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Reports what the player answered when the system asked whether ads may follow him.
class AdTrackingManager : public BaseManager<AdTrackingManager> {
public:
    Routine PreInitialize();
    void ReportAppTrackingResult(std::string_view result);
};

}  // namespace wendlow
