#pragma once

#include <memory>

#include "economy/resources/ResourceCost.h"
#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IdleConfig : public Object {
public:
    int offlineDialogCooldown = 0;    // seconds; a shorter absence is paid without a dialog
    float offlineTimeMultiplier = 1;  // on the time away
    int offlineTimeCap = 604800;      // seconds; the longest absence that is paid
    // Where the offer to triple what was earned away names no price.
    std::shared_ptr<ResourceCost> tripleProductionResourceCost;

    WENDLOW_DESCRIBE(IdleConfig, (),
                     (offlineDialogCooldown, offlineTimeMultiplier, offlineTimeCap, tripleProductionResourceCost))
};

}  // namespace wendlow
