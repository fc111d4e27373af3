#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

struct InvestmentRankConfig {
    int requiredLevel = 0;
    double costCoefficientOverride = -1;  // above 0: for the levels of this rank
    double speedMultiplier = 1;           // the multipliers of all ranks reached count
    double speedAdditive = 0;             // only the current rank's
    double capacityMultiplier = 1;
    double capacityAdditive = 0;
    double droneMoveTimeMultiplier = 1;
    int droneCountAdditive = 0;

    WENDLOW_DESCRIBE(InvestmentRankConfig, (),
                     (requiredLevel, costCoefficientOverride, speedMultiplier, speedAdditive, capacityMultiplier,
                      capacityAdditive, droneMoveTimeMultiplier, droneCountAdditive))
};

// The numbers of an investment. Level L costs cost x costCoefficient ^ (L - 1).
class InvestmentTemplateConfig : public Object {
public:
    static constexpr int HIGHEST_LEVEL = 100'000;  // the price of every level is worked out in advance

    double cost = 0;
    float costCoefficient = 0;
    double speed = 0;  // goods per second, times the level
    float speedCoefficient = 0;
    double capacity = 0;  // goods per cycle, times the level
    float capacityCoefficient = 0;
    int droneCount = 1;
    std::string resource = "Points";
    bool firstLevelFree = false;
    std::vector<InvestmentRankConfig> ranks;  // ascending; the last one's level is the highest

    int GetMaxLevel() const { return ranks.empty() ? 0 : std::clamp(ranks.back().requiredLevel, 0, HIGHEST_LEVEL); }

    WENDLOW_DESCRIBE(InvestmentTemplateConfig, (),
                     (cost, costCoefficient, speed, speedCoefficient, capacity, capacityCoefficient, droneCount,
                      resource, firstLevelFree, ranks))
};

}  // namespace wendlow
