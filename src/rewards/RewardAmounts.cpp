#include "rewards/RewardAmounts.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>

#include "engine/base/Random.h"

namespace wendlow {

namespace {

template <class T, class Wide>
T Fit(Wide value) {
    return static_cast<T>(std::clamp<Wide>(value, std::numeric_limits<T>::lowest(), std::numeric_limits<T>::max()));
}

}  // namespace

int RewardAmounts::Multiply(int count, int times) {
    return Fit<int>(int64_t{count} * times);
}

double RewardAmounts::Multiply(double amount, int times) {
    return Fit<double>(amount * times);
}

int RewardAmounts::Add(int a, int b) {
    return Fit<int>(int64_t{a} + b);
}

double RewardAmounts::Add(double a, double b) {
    return Fit<double>(a + b);
}

double RewardAmounts::Draw(double minimum, double maximum) {
    return std::min(maximum, minimum + std::floor(Random::Value() * (maximum - minimum + 1)));
}

}  // namespace wendlow
