/*
 * Names the choices of formula and declares the one static call that evaluates them; None stands
 * for no formula.
 */
#pragma once

#include "engine/reflection/Describe.h"

namespace wendlow {

enum class SegmentFunctionCalculatorType { None, OneMinusLnX, LnX, OneOverX };
WENDLOW_DESCRIBE_ENUM(SegmentFunctionCalculatorType, None, OneMinusLnX, LnX, OneOverX)

class SegmentFunctionCalculatorHelper {
public:
    static float GetFunctionValue(SegmentFunctionCalculatorType functionType, float point);
};

}  // namespace wendlow
