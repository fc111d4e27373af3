#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace wendlow {

// Amounts reach the end of the number range: there they stay finite.
inline double FiniteAmount(double amount) {
    constexpr double LARGEST = std::numeric_limits<double>::max();
    return std::isnan(amount) ? 0 : std::clamp(amount, -LARGEST, LARGEST);
}

}  // namespace wendlow
