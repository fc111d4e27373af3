#pragma once

#include <algorithm>
#include <array>

namespace wendlow {

// The amounts through which a button leads: 1, 5, 50, 100, 500, as many as possible, and again 1.
class AmountStepper {
public:
    // After as many as possible, 1 comes so many times.
    explicit AmountStepper(size_t ones = 1) : m_steps(AMOUNTS.size() + ones) {}

    // `getMaximum` is asked only when it is chosen.
    template <class GetMaximum>
    int GetAmount(GetMaximum getMaximum) const {
        return IsAtMaximum() ? std::max(getMaximum(), 1) : m_step < AMOUNTS.size() ? AMOUNTS[m_step] : 1;
    }
    bool IsAtMaximum() const { return m_step == AMOUNTS.size(); }
    void Step() { m_step = (m_step + 1) % m_steps; }
    void Reset() { m_step = 0; }

private:
    static constexpr std::array AMOUNTS{1, 5, 50, 100, 500};

    size_t m_steps;
    size_t m_step = 0;
};

}  // namespace wendlow
