#pragma once

#include <cstdint>

namespace wendlow {

// The one source of chance, so that a test can seed it.
class Random {
public:
    static void Seed(uint64_t seed);
    static uint64_t Next();
    static double Value();                                // from 0 up to, not including, 1
    static int Range(int minimum, int maximumExclusive);  // minimum when the range is empty
    static float Range(float minimum, float maximum);     // both ends included
};

}  // namespace wendlow
