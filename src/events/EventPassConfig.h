#pragma once

#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// What the pass of a live event brings.
class EventPassConfig : public Object {
public:
    Prerequisites prereqs;
    int perkGachaCooldown = 0;             // seconds between two free boxes
    int perkAutomationRechargePeriod = 0;  // seconds, from the first use of a full set until it is full again
    int perkAutomationQuantity = 0;        // in a set
    int perkAutomationDuration = 0;        // seconds
    int perkChestsMaxStackSize = 0;

    WENDLOW_DESCRIBE(EventPassConfig, (),
                     (prereqs, perkGachaCooldown, perkAutomationRechargePeriod, perkAutomationQuantity,
                      perkAutomationDuration, perkChestsMaxStackSize))
};

}  // namespace wendlow
