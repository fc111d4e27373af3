#pragma once

#include "engine/reflection/Describe.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// A named place on the board. The places come from the board's view file; code fills them.
class BaseLocator : public BaseBehaviour {
private:
    WENDLOW_DESCRIBE(BaseLocator, (BaseBehaviour), ())
};

enum class DroneDirection { Left, Right };
WENDLOW_DESCRIBE_ENUM(DroneDirection, Left, Right)

// A point of a drone's path. Only the collector cares for more than where it is.
class DroneLocator : public BaseLocator {
public:
    DroneDirection GetDroneDirection() const { return droneDirection; }
    DroneDirection GetDroneDirectionReturn() const { return droneDirectionReturn; }
    bool Stop() const { return stop; }
    int GeneratorIndex() const { return generatorIndex; }

private:
    WENDLOW_DESCRIBE(DroneLocator, (BaseLocator), (droneDirection, droneDirectionReturn, stop, generatorIndex))

    DroneDirection droneDirection = DroneDirection::Left;        // on the way out
    DroneDirection droneDirectionReturn = DroneDirection::Left;  // on the way home
    bool stop = false;                                           // the collector loads here
    int generatorIndex = -1;                                     // from this generator
};

}  // namespace wendlow
