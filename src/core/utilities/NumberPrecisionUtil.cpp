/*
 * Computes remainders by taking whole multiples of the divisor away, and answers a divisor of zero
 * with a log entry and the type's lowest value.
 */
#include "core/utilities/NumberPrecisionUtil.h"

#include "engine/base/Log.h"

namespace wendlow {

namespace {

template <class T>
T Remainder(T dividend, T divisor) {
    // Equal numbers give an exact 0 without any division.
    if (NumberPrecisionUtil::EqualsTo(dividend, divisor))
        return 0;
    return dividend < divisor ? dividend : dividend - std::floor(dividend / divisor) * divisor;
}

}  // namespace

double NumberPrecisionUtil::Mod(double dividend, double divisor) {
    if (!IsNonZero(divisor)) {
        Log::Error("Failed to get remainder;divisor cannot be equal than 0");
        return std::numeric_limits<double>::lowest();
    }
    // The signs go first, so -7 and 3 give 7 - 2 * 3 = 1.
    return Remainder(std::abs(dividend), std::abs(divisor));
}

float NumberPrecisionUtil::Mod(float dividend, float divisor) {
    if (!IsNonZero(divisor)) {
        Log::Error("Failed to get remainder;divisor cannot be less or equal than 0");
        return std::numeric_limits<float>::lowest();
    }
    return Remainder(dividend, divisor);
}

}  // namespace wendlow
