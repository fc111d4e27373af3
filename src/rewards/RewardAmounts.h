#pragma once

namespace wendlow {

// How much rewards give. Results stay within the range of their type.
class RewardAmounts {
public:
    static int Multiply(int count, int times);
    static double Multiply(double amount, int times);
    static int Add(int a, int b);
    static double Add(double a, double b);
    // A whole number; both ends are possible.
    static double Draw(double minimum, double maximum);
};

}  // namespace wendlow
