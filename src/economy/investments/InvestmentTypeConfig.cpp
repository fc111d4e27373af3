#include "economy/investments/InvestmentTypeConfig.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/utilities/LinearInterpolation.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SegmentMapping)
WENDLOW_REGISTER(SegmentFunctionCalculator)
WENDLOW_REGISTER(InvestmentTypeConfig)

float SegmentFunctionCalculator::CalculatePointNormalizedCurveValueInRange(float point, float startPoint,
                                                                           float endPoint, float step) const {
    if (!segment)
        return 1;
    const auto valueAt = [&](float p) {
        return SegmentFunctionCalculatorHelper::GetFunctionValue(functionType,
                                                                 segment->GetMappedValue(p, startPoint, endPoint));
    };
    float low = std::numeric_limits<float>::max();
    float high = std::numeric_limits<float>::lowest();
    for (float p = startPoint; p < endPoint + step; p += step) {
        const float value = valueAt(p);
        low = std::min(low, value);
        high = std::max(high, value);
    }
    const float range = high - low;
    if (range == 0 || std::isnan(range))
        return 1;
    return (valueAt(point) - low) / range;
}

std::string InvestmentTypeConfig::GetTemplateFileName(int index) const {
    return index >= 0 && index < static_cast<int>(templateFileNames.size()) ? templateFileNames[index] : std::string();
}

float InvestmentTypeConfig::GetDroneMoveTimeNormalizedCurveValueForLevel(int level, int minLevel, int maxLevel) const {
    return droneMoveModifer ? droneMoveModifer->CalculatePointNormalizedCurveValueInRange(float(level), float(minLevel),
                                                                                          float(maxLevel), 1)
                            : std::numeric_limits<float>::lowest();
}

float InvestmentTypeConfig::GetDroneMoveTimeFromInterpolation(int level) const {
    return droneMoveModifierOverride ? droneMoveModifierOverride->Interpolate(float(level))
                                     : std::numeric_limits<float>::lowest();
}

}  // namespace wendlow
