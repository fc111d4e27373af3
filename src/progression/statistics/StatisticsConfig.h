#pragma once

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class StatisticsConfig : public Object {
public:
    double dailyResetTimeInSeconds = 0;  // after the studio's midnight; also the time of the monthly reset

    WENDLOW_DESCRIBE(StatisticsConfig, (), (dailyResetTimeInSeconds))
};

}  // namespace wendlow
