#pragma once

#include <cmath>
#include <limits>

namespace wendlow {

// Comparisons and remainders of decimal numbers, for double and float alike.
class NumberPrecisionUtil {
public:
    template <class T>
    static T Floor(T value) {
        return std::floor(value);
    }
    template <class T>
    static T Abs(T value) {
        return std::abs(value);
    }
    template <class T>
    static bool IsNonZero(T value) {
        return std::abs(value) > std::numeric_limits<T>::denorm_min();
    }
    template <class T>
    static bool EqualsTo(T a, T b) {
        return std::abs(a - b) <= std::numeric_limits<T>::denorm_min();
    }
    // Of the magnitudes.
    static double Mod(double dividend, double divisor);
    // With the signs as they are.
    static float Mod(float dividend, float divisor);
};

}  // namespace wendlow
