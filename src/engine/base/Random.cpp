#include "engine/base/Random.h"

#include <random>

namespace wendlow {

namespace {
std::mt19937_64& Engine() {
    static std::mt19937_64 engine{std::random_device{}()};
    return engine;
}
}  // namespace

void Random::Seed(uint64_t seed) {
    Engine().seed(seed);
}

uint64_t Random::Next() {
    return Engine()();
}

double Random::Value() {
    return static_cast<double>(Next() >> 11) * 0x1p-53;
}

int Random::Range(int minimum, int maximumExclusive) {
    if (maximumExclusive <= minimum)
        return minimum;
    const auto span = static_cast<int64_t>(maximumExclusive) - minimum;
    return static_cast<int>(minimum + static_cast<int64_t>(Value() * static_cast<double>(span)));
}

float Random::Range(float minimum, float maximum) {
    constexpr double STEPS = 0x1p53 - 1;
    return static_cast<float>(minimum +
                              (static_cast<double>(maximum) - minimum) * (static_cast<double>(Next() >> 11) / STEPS));
}

}  // namespace wendlow
