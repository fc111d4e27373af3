#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/utilities/SegmentFunctionCalculator.h"
#include "engine/base/Object.h"

namespace wendlow {

class IInterpolation;

// The stretch of a function onto which a range of levels is mapped.
struct SegmentMapping {
    float start = 0;
    float end = 0;

    float GetMappedValue(float value, float startValue, float endValue) const {
        return start + (value - startValue) * (end - start) / (endValue - startValue);
    }

    WENDLOW_DESCRIBE(SegmentMapping, (), (start, end))
};

struct SegmentFunctionCalculator {
    SegmentFunctionCalculatorType functionType = SegmentFunctionCalculatorType::None;
    std::optional<SegmentMapping> segment;

    // The function's value at the point, as a share of its range over all points from the first to the last.
    float CalculatePointNormalizedCurveValueInRange(float point, float startPoint, float endPoint, float step) const;

    WENDLOW_DESCRIBE(SegmentFunctionCalculator, (), (functionType, segment))
};

class InvestmentTypeConfig : public Object {
public:
    float droneMoveTime = 0;  // at level 1
    // From there down to the least at the highest level; files name it so.
    std::optional<SegmentFunctionCalculator> droneMoveModifer;
    std::shared_ptr<IInterpolation> droneMoveModifierOverride;  // move time by level, where the curve gives none
    float minDroneMoveTime = 0;
    std::vector<int> purchaseLevelMilestones;    // ascending
    std::vector<std::string> templateFileNames;  // one per generator of the board; other types take the first

    // Empty past the end.
    std::string GetTemplateFileName(int index) const;
    // The lowest float without a curve.
    float GetDroneMoveTimeNormalizedCurveValueForLevel(int level, int minLevel, int maxLevel) const;
    // The lowest float without an override.
    float GetDroneMoveTimeFromInterpolation(int level) const;

    WENDLOW_DESCRIBE(InvestmentTypeConfig, (),
                     (droneMoveTime, droneMoveModifer, droneMoveModifierOverride, minDroneMoveTime,
                      purchaseLevelMilestones, templateFileNames))
};

}  // namespace wendlow
