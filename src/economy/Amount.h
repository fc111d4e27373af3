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

// The whole part of a share. A share like 0.9 is stored a little too small, which must not cost a whole unit.
inline double TakeShare(double amount, float share) {
    return std::floor(FiniteAmount(amount * share * (1.0 + std::numeric_limits<float>::epsilon())));
}

}  // namespace wendlow
