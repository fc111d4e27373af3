#pragma once

#include <memory>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class IPrerequisite;

// Which walkers are sped up.
enum class MicroboostType { Collector, Seller, SellerCollector };
WENDLOW_DESCRIBE_ENUM(MicroboostType, Collector, Seller, SellerCollector)

enum class MicroboostDuration { Small, Medium, Large };
WENDLOW_DESCRIBE_ENUM(MicroboostDuration, Small, Medium, Large)

struct MicroboostTemplateConfig {
    // Seconds
    int smallBoostDurationTime = 0;
    int mediumBoostDurationTime = 0;
    int largeBoostDurationTime = 0;
    // Percent; what is left over goes to the large ones, and to those for both walkers.
    int probabilitySellerBoost = 0;
    int probabilityCollectorBoost = 0;
    int probabilitySmallBoost = 0;
    int probabilityMediumBoost = 0;
    // The next pick-up comes after a random time: at least this, and less than the maximum.
    int minSecondsUntilNextSpawn = 0;
    int maxSecondsUntilNextSpawn = 0;
    // Factors on the walking speed
    float defaultSpeed = 1;
    float boostedSpeed = 1;

    WENDLOW_DESCRIBE(MicroboostTemplateConfig, (),
                     (smallBoostDurationTime, mediumBoostDurationTime, largeBoostDurationTime, probabilitySellerBoost,
                      probabilityCollectorBoost, probabilitySmallBoost, probabilityMediumBoost,
                      minSecondsUntilNextSpawn, maxSecondsUntilNextSpawn, defaultSpeed, boostedSpeed))
};

class MicroboostConfig : public Object {
public:
    std::vector<std::shared_ptr<IPrerequisite>> prereqs;
    MicroboostTemplateConfig template_;

    WENDLOW_DESCRIBE(MicroboostConfig, (), (prereqs, template_))
};

}  // namespace wendlow
