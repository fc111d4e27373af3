/*
 * Evaluates one of three formulas, picked by the enum, and keeps no state.
 */
#include "core/utilities/SegmentFunctionCalculator.h"

#include <cmath>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(SegmentFunctionCalculatorType)

float SegmentFunctionCalculatorHelper::GetFunctionValue(SegmentFunctionCalculatorType functionType, float point) {
    switch (functionType) {
        case SegmentFunctionCalculatorType::OneOverX:
            return 1 / point;
        case SegmentFunctionCalculatorType::LnX:
            // A point of 0 gives minus infinity, and a negative one NaN.
            return std::log(point);
        case SegmentFunctionCalculatorType::OneMinusLnX:
            return 1 - std::log(point);
        default:
            // None ends up here, too. The 0 alone doesn't show a failure, since LnX also gives 0
            // at point 1.
            Log::Error("Cannot calculate function type " + std::string(EnumName(functionType)) +
                       "; unsupported SegmentFunctionCalculatorType");
            return 0;
    }
}

}  // namespace wendlow
