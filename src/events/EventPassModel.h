#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/state/BaseModel.h"

namespace wendlow {

// An investment that the event pass automates for a while.
class EventPassAutomationModel : public BaseModel {
public:
    int64_t startedTimestamp = 0;
    std::string investmentName;

    WENDLOW_DESCRIBE(EventPassAutomationModel, (BaseModel), (startedTimestamp, investmentName))
};

// The perks of a live event's pass. Times of the server.
class EventPassModel : public BaseModel {
public:
    int64_t perkGachaLastUseTimestamp = 0;
    int64_t perkAutomationCooldownStartTimestamp = 0;
    int perkChestsStackSize = 0;
    int remainingAutomations = 0;
    bool isFreeGachaPullAvailable = false;
    std::vector<EventPassAutomationModel> activeAutomations;  // in the order of their start

    WENDLOW_DESCRIBE(EventPassModel, (BaseModel),
                     (perkGachaLastUseTimestamp, perkAutomationCooldownStartTimestamp, perkChestsStackSize,
                      remainingAutomations, isFreeGachaPullAvailable, activeAutomations))
};

}  // namespace wendlow
